#pragma once

class BuffContext;
class ContainerContext;
class ContainerItemContext;

namespace Db::Equipment {
struct IEquipmentBuffsSettingsBase;
}

namespace Ecs::Buff::Services {

// The inventory's capacity as a saved game must hold it: with the slots that the stacks in the equipment
// give, whether or not their buffs have started, and with no others that are only lent. The start of a loaded
// game takes them off again, and the buffs bring them back. There must be an inventory.
int InventoryCapacityToSave(const ContainerContext& containers, const ContainerItemContext& items,
                            const BuffContext& buffs,
                            const Db::Equipment::IEquipmentBuffsSettingsBase& table);

}  // namespace Ecs::Buff::Services
