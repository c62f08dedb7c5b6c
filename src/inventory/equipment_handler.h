#pragma once

#include <vector>

#include "core/values/objects.h"
#include "engine/objects/object.h"

namespace Ecs::Views::Linkable::Impl::Player::EquipItem {
class EquipmentModel;
}

namespace Game::Models::Equipment {

// Shows on the player's character what it wears.
struct IEquipmentHandler {
  using Models = std::vector<engine::Handle<::Ecs::Views::Linkable::Impl::Player::EquipItem::EquipmentModel>>;

  virtual ~IEquipmentHandler() = default;
  // Both switch the first model of that kind, if there is one.
  virtual void EnableModel(::Db::EObjectType objectType) = 0;
  virtual void DisableModel(::Db::EObjectType objectType) = 0;
  // Hides them all.
  virtual void SetModels(Models models) = 0;
};

}  // namespace Game::Models::Equipment
