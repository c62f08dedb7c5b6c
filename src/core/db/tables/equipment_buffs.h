/*
 * Pairs an object type with a JSON text of its buffs, and keeps the parsed result beside the text.
 */
#pragma once

#include <optional>

#include "core/db/items/equipment_buffs.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"

namespace Db::Equipment {

struct EquipmentBuffVo {
  EObjectType objectType = EObjectType::None;
  std::shared_ptr<engine::TextAsset> buffsJson;

  // Read from the text at the first call.
  const Vo::EquipmentBuffs& Buffs() const;

  RECORD(EquipmentBuffVo, (objectType, types::Required{}), (buffsJson, types::Required{}))

 private:
  // Mutable because the const Buffs() fills it. It is not part of the record, and once filled it
  // does not follow a later change of buffsJson.
  mutable std::optional<Vo::EquipmentBuffs> cachedBuffs_;
};

namespace Impls {

struct EquipmentBuffsSettingsBase final : Extends<engine::DataAsset, IEquipmentBuffsSettingsBase> {
  std::vector<EquipmentBuffVo> settings;

  // Null means that the type has no entry; otherwise the pointer leads into the entry's cache.
  const Vo::EquipmentBuffs* TryGet(EObjectType type) const override;
  void OnLoaded() override;

  RECORD(EquipmentBuffsSettingsBase, (settings))
};

}  // namespace Impls
}  // namespace Db::Equipment
