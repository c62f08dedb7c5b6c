#pragma once

#include "core/values/objects.h"
#include "engine/objects/component.h"

namespace Ecs::Views::Linkable::Impl::Player::EquipItem {

// Stands on the mesh of one wearable item on the player's character.
class EquipmentModel final : public engine::Component {
 public:
  ::Db::EObjectType objectType = ::Db::EObjectType::None;

  RECORD(EquipmentModel, (objectType))
};

}  // namespace Ecs::Views::Linkable::Impl::Player::EquipItem
