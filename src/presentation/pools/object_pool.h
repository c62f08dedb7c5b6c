/*
 * Keeps a stock of views for one type of object and, at each spawn, gives the view the means to
 * return to its pool, so that whoever ends its use need not know the pool.
 */
#pragma once

#include "core/values/objects.h"
#include "presentation/objects/interactable_view.h"
#include "presentation/pools/stocked_pool.h"

namespace Game::Utils::Pools {

using ::Ecs::Views::Linkable::Impl::InteractableView;
using IObjectPool = IStockedPool<InteractableView, ::Db::EObjectType>;

namespace Impl {

// The views of one kind of object.
class ObjectPool final : public StockedPool<InteractableView, ::Db::EObjectType> {
 public:
  INJECT(ObjectPool(::Db::EObjectType type)) : StockedPool(type) {}

 private:
  void OnSpawned(const engine::Handle<InteractableView>& view) override { view->SetDespawn(Despawner()); }
};

}  // namespace Impl
}  // namespace Game::Utils::Pools
