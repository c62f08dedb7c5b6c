#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/particles/particle_system.h"
#include "presentation/transform_memory_pool.h"
#include "rx/subscription.h"

namespace Game::Services::Particles {

// The dust and splinters of a piece that falls apart. Returns to its pool when the last of them has gone.
class ConstructionDestroyEffectView final
    : public Extends<engine::Component, Utils::Pools::IDespawnable<ConstructionDestroyEffectView>> {
 public:
  // From the surface of that mesh where the object is now, beginning in the next frame.
  void Play(const std::shared_ptr<engine::Mesh>& mesh, const engine::SceneObject& meshTransform);

  void SetDespawn(std::function<void(ConstructionDestroyEffectView&)> despawn) override {
    despawn_ = std::move(despawn);
  }
  void OnDestroyCertain() override { waiting_.Dispose(); }

  RECORD(ConstructionDestroyEffectView, (particleSystems_))

 private:
  void Begin();
  void ReturnWhenOver();

  std::vector<engine::Handle<engine::ParticleSystem>> particleSystems_;
  std::function<void(ConstructionDestroyEffectView&)> despawn_;
  // For the next frame, then for the end.
  rx::SerialSubscription waiting_;
};

struct IConstructionDestroyEffectViewPool
    : Implements<inject::IMemoryPool<engine::Handle<ConstructionDestroyEffectView>>> {};

}  // namespace Game::Services::Particles
