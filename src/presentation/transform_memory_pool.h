#pragma once

#include <concepts>
#include <functional>
#include <memory>

#include "engine/objects/scene_object.h"
#include "inject/memory_pool.h"

namespace Game::Utils::Pools {

// Where pooled objects wait while they are not in use: active, but far below the world.
inline constexpr types::Vector3 DefaultPosition{0, -5000, 0};

inline void Park(engine::SceneObject& object) { object.SetPose(DefaultPosition, {}); }

// A component that returns itself to its pool.
template <class T>
struct IDespawnable {
  virtual ~IDespawnable() = default;
  virtual void SetDespawn(std::function<void(T&)> despawn) = 0;
};

// A pool of scene objects, each held by one of its components.
template <std::derived_from<engine::Component> T>
class TransformMemoryPool : public inject::MemoryPool<engine::Handle<T>> {
 public:
  TransformMemoryPool() = default;
  TransformMemoryPool(const TransformMemoryPool&) = delete;
  TransformMemoryPool& operator=(const TransformMemoryPool&) = delete;

 protected:
  void OnCreated(const engine::Handle<T>& item) override {
    if (const auto despawnable = item.template As<IDespawnable<T>>()) despawnable->SetDespawn(Despawner());
    Park(item->object());
  }
  void OnDespawned(const engine::Handle<T>& item) override { Park(item->object()); }
  void OnDestroyed(const engine::Handle<T>& item) override { engine::Destroy(item->object()); }

  // For an item to keep: returns it to this pool, or destroys it when it has outlived the pool.
  std::function<void(T&)> Despawner() {
    return [this, lifetime = std::weak_ptr<void>(lifetime_)](T& item) {
      if (lifetime.expired())
        engine::Destroy(item.object());
      else
        this->Despawn(&item);
    };
  }

 private:
  std::shared_ptr<void> lifetime_ = std::make_shared<char>();
};

}  // namespace Game::Utils::Pools
