#pragma once

#include "core/values/presentation.h"
#include "engine/objects/object.h"

namespace Ecs::Views::Linkable::Impl {
class FxView;
}

namespace Game::Utils::Pools {

// The pools of the short effects. A kind without a pool is a KeyNotFoundError: ask HasItem first.
struct IFxRepository {
  virtual ~IFxRepository() = default;
  virtual bool HasItem(::Db::Fx::Impl::FxType type) const = 0;
  // It plays already, and comes back by itself; the caller only puts it in its place.
  virtual engine::Handle<::Ecs::Views::Linkable::Impl::FxView> GetItem(::Db::Fx::Impl::FxType type) = 0;
  virtual void Despawn(::Ecs::Views::Linkable::Impl::FxView& view, ::Db::Fx::Impl::FxType type) = 0;
};

}  // namespace Game::Utils::Pools
