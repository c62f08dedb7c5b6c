#pragma once

#include <vector>

#include "core/values/objects.h"

namespace Db::Equipment {
struct IEquipmentBuffsSettingsBase;
namespace Vo {
struct AEquipmentBuff;
}
}  // namespace Db::Equipment

namespace Ecs::Buff::Services {

// Gives the player one kind of the buffs of what he wears or holds, and passes over records of other kinds.
struct IEquipmentBuffHandler {
  virtual ~IEquipmentBuffHandler() = default;
  // Unless a buff of the record's name is live.
  virtual void TryApply(const Db::Equipment::Vo::AEquipmentBuff& buff) = 0;
  virtual void TryRemove(const Db::Equipment::Vo::AEquipmentBuff& buff) = 0;
};

// Asks for the end of all buffs that an item of this kind gives. Losing Equipped does that by itself, but
// only for a stack that lives on: whoever sees a worn stack destroyed calls this.
void EndEquipmentBuffs(const Db::Equipment::IEquipmentBuffsSettingsBase& table,
                       const std::vector<IEquipmentBuffHandler*>& handlers, Db::EObjectType type);

}  // namespace Ecs::Buff::Services
