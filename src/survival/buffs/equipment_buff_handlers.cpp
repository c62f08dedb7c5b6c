/*
 * Offers each buff record of an object type to each handler for removal; a type without records
 * changes nothing.
 */
#include "survival/buffs/equipment_buff_handler.h"

#include "core/db/equipment_buffs.h"

namespace Ecs::Buff::Services {

void EndEquipmentBuffs(const Db::Equipment::IEquipmentBuffsSettingsBase& table,
                       const std::vector<IEquipmentBuffHandler*>& handlers, Db::EObjectType type) {
  const Db::Equipment::Vo::EquipmentBuffs* const buffs = table.TryGet(type);
  if (!buffs) return;
  for (IEquipmentBuffHandler* handler : handlers) {
    for (const auto& buff : *buffs) handler->TryRemove(*buff);
  }
}

}  // namespace Ecs::Buff::Services
