#pragma once

#include <string_view>

#include "core/values/enemies.h"
#include "core/values/objects.h"
#include "engine/objects/object.h"
#include "types/maths.h"

namespace Ecs::Views::Linkable {
class ILinkable;
namespace Impl {
class InteractableView;
namespace Ai {
class AAiView;
class AModelView;
}  // namespace Ai
}  // namespace Impl
}  // namespace Ecs::Views::Linkable

// The ways to the pools of views. What is taken from one comes back by itself, with its DestroyObject.
namespace Game::Utils::Pools {

struct IItemRepository {
  virtual ~IItemRepository() = default;
  virtual bool HasItem(::Db::EObjectType type) const = 0;
  // A KeyNotFoundError for a type without a pool.
  virtual engine::Handle<::Ecs::Views::Linkable::Impl::InteractableView> GetItem(::Db::EObjectType type) = 0;
};

struct IAiRepository {
  virtual ~IAiRepository() = default;
  virtual bool HasItem(::Db::Ai::EEnemyType type) const = 0;
  // A KeyNotFoundError for a type without a pool.
  virtual engine::Handle<::Ecs::Views::Linkable::Impl::Ai::AAiView> GetItem(::Db::Ai::EEnemyType type) = 0;
};

}  // namespace Game::Utils::Pools

namespace Game::Services::Enemies {

struct IModelViewService {
  virtual ~IModelViewService() = default;
  // One of the type's looks, which comes back with its Dispose. Empty for a type without any.
  virtual engine::Handle<::Ecs::Views::Linkable::Impl::Ai::AModelView> Spawn(::Db::Ai::EEnemyType type) = 0;
};

}  // namespace Game::Services::Enemies

namespace Game::Services::Pool {

// Pools by the names of their templates. Their views do not come back.
struct IPrefabPoolService {
  virtual ~IPrefabPoolService() = default;
  // Empty for a name without a pool.
  virtual engine::Handle<::Ecs::Views::Linkable::ILinkable> Spawn(std::string_view name,
                                                                  const types::Vector3& position,
                                                                  const types::Quaternion& rotation) = 0;
};

}  // namespace Game::Services::Pool
