#pragma once

// The game itself does not use this.

#include <vector>

#include "engine/objects/component.h"
#include "presentation/transform_memory_pool.h"

namespace engine {
class ParticleSystem;
}

namespace Game::Models::Buffs::View {

// Shows a buff on a character with the particle systems on and below its object.
class ABuffView : public engine::Component {
 public:
  using Effects = std::vector<engine::Handle<engine::ParticleSystem>>;

  // At the parent's own place.
  void SetParent(engine::SceneObject& transform);
  // Switching off takes the particles away at once.
  void SetActivated(bool activated) { SetActivated(buffEffects_, activated, true); }
  static void SetActivated(const Effects& effects, bool activated, bool clear);

  void OnCreated() override;

 protected:
  ABuffView() = default;

 private:
  Effects buffEffects_;
};

struct IBuffViewPool : Implements<inject::IMemoryPool<engine::Handle<ABuffView>>> {};

// Its views play while they are out.
class ABuffViewPool : public Extends<::Game::Utils::Pools::TransformMemoryPool<ABuffView>, IBuffViewPool> {
 protected:
  void OnSpawned(const engine::Handle<ABuffView>& view) override;
  void OnDespawned(const engine::Handle<ABuffView>& view) override;
};

namespace Impl {

class BurnBuffView final : public ABuffView {};
struct IBurnBuffViewPool : Implements<IBuffViewPool> {};
class BurnBuffViewPool final : public Extends<ABuffViewPool, IBurnBuffViewPool> {};

class SlowBuffView final : public ABuffView {};
struct ISlowBuffViewPool : Implements<IBuffViewPool> {};
class SlowBuffViewPool final : public Extends<ABuffViewPool, ISlowBuffViewPool> {};

}  // namespace Impl
}  // namespace Game::Models::Buffs::View
