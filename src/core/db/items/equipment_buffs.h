#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/values/objects.h"
#include "types/field_limits.h"
#include "types/record.h"

// What worn and held things do for the player.
namespace Db::Equipment::Vo {

struct AEquipmentBuff {
  virtual ~AEquipmentBuff() = default;

  // Two that share a name act as one.
  std::string name;

  RECORD(AEquipmentBuff, (name))
};

struct DamageProtectionEquipmentBuff final : AEquipmentBuff {
  float armorDelta = 0;

  RECORD_EXTENDS(DamageProtectionEquipmentBuff, AEquipmentBuff, (armorDelta))
};

struct StealthEquipmentBuff final : AEquipmentBuff {
  float delta = 0;

  RECORD_EXTENDS(StealthEquipmentBuff, AEquipmentBuff, (delta))
};

struct StaminaRegEquipmentBuff final : AEquipmentBuff {
  float delta = 0;

  RECORD_EXTENDS(StaminaRegEquipmentBuff, AEquipmentBuff, (delta))
};

struct IncreaseCapacityEquipmentBuff final : AEquipmentBuff {
  int additionalSlots = 0;

  RECORD_EXTENDS(IncreaseCapacityEquipmentBuff, AEquipmentBuff, (additionalSlots, types::Within{0, 100}))
};

struct NoJacketEquipmentBuff final : AEquipmentBuff {
  RECORD_EXTENDS(NoJacketEquipmentBuff, AEquipmentBuff)
};

using EquipmentBuffs = std::vector<std::shared_ptr<AEquipmentBuff>>;

}  // namespace Db::Equipment::Vo

namespace Db::Equipment {

struct IEquipmentBuffsSettingsBase {
  virtual ~IEquipmentBuffsSettingsBase() = default;
  // Null for a kind without buffs, else the same list at every call.
  virtual const Vo::EquipmentBuffs* TryGet(EObjectType type) const = 0;
};

}  // namespace Db::Equipment
