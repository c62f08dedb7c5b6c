#pragma once

#include "core/db/enums/objects.h"
#include "core/loop/hooks.h"
#include "presentation/objects/interactable_view.h"
#include "presentation/transform_memory_pool.h"

namespace Game::Utils::Pools {

using ::Ecs::Views::Linkable::Impl::InteractableView;

// The views of one kind of object. Some lie ready from the start of the game to its reset.
struct IObjectPool : Implements<inject::IMemoryPool<engine::Handle<InteractableView>>,
                                ::MvUtils::Interfaces::IStartable, ::Ecs::Interfaces::IResetable> {
  virtual ::Db::EObjectType Type() const = 0;
};

namespace Impl {

class ObjectPool final : public Extends<TransformMemoryPool<InteractableView>, IObjectPool> {
 public:
  INJECT(ObjectPool(::Db::EObjectType type)) : type_(type) {}

  ::Db::EObjectType Type() const override { return type_; }
  void Start() override { Resize(ReadyViews); }
  void Reset() override { Resize(0); }

 private:
  static constexpr int ReadyViews = 10;

  void OnSpawned(const engine::Handle<InteractableView>& view) override { view->SetDespawn(Despawner()); }

  ::Db::EObjectType type_;
};

}  // namespace Impl
}  // namespace Game::Utils::Pools
