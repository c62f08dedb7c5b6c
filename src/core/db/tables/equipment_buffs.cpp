/*
 * Turns the JSON text of each entry into buff objects once, then serves them by object type.
 */
#include "core/db/tables/equipment_buffs.h"

#include "core/db/find.h"
#include "io/tagged_json.h"

namespace Db::Equipment {

const Vo::EquipmentBuffs& EquipmentBuffVo::Buffs() const {
  if (!cachedBuffs_) {
    cachedBuffs_ =
        io::FromTaggedJson<Vo::AEquipmentBuff, Vo::DamageProtectionEquipmentBuff, Vo::StealthEquipmentBuff,
                           Vo::StaminaRegEquipmentBuff, Vo::IncreaseCapacityEquipmentBuff,
                           Vo::NoJacketEquipmentBuff>(buffsJson->text, buffsJson->name());
  }
  return *cachedBuffs_;
}

const Vo::EquipmentBuffs* Impls::EquipmentBuffsSettingsBase::TryGet(EObjectType type) const {
  const EquipmentBuffVo* found = Find(settings, &EquipmentBuffVo::objectType, type);
  return found ? &found->Buffs() : nullptr;
}

void Impls::EquipmentBuffsSettingsBase::OnLoaded() {
  // The results are dropped on purpose: the calls fill the caches, so that a text that cannot be
  // read fails here and not in the middle of play.
  for (const EquipmentBuffVo& entry : settings) entry.Buffs();
}

}  // namespace Db::Equipment
