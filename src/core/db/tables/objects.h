/*
 * Holds the settings of objects, consumables and stations in one patchable table, and the
 * templates of objects in tables that take no patches. The object type is the key throughout.
 */
#pragma once

#include "core/db/items/objects.h"
#include "core/db/tables/patchable_table.h"

namespace Db::Objects::Impls {

// One class serves three contracts, each with its own list. A patch is matched list by list, so a
// consumable record in it leaves the objectSettings record of the same type untouched.
struct ObjectsSettingBase final
    : SettingsPatch::APatchableTable<ObjectsSettingBase, RemoteConfigParameter::Objects, IObjectsSettingBase,
                                     IConsumableObjectsBase, IStationsSettingBase> {
  std::vector<Vo::ObjectSettingVo> objectSettings;
  std::vector<Vo::ConsumableObjectVo> consumableSettings;
  std::vector<Vo::StationSettingVo> stationSettings;

  const Vo::ObjectSettingVo& GetObject(EObjectType type) const override;
  std::vector<const Vo::ObjectSettingVo*> GetObjectsByPredicate(
      const std::function<bool(const Vo::ObjectSettingVo&)>& predicate) const override;
  const Vo::ConsumableObjectVo& GetConsumable(EObjectType type) const override;
  const Vo::StationSettingVo& GetStationSetting(EObjectType type) const override;

  RECORD(ObjectsSettingBase, (objectSettings, SettingsPatch::Patched{"type"}),
         (consumableSettings, SettingsPatch::Patched{"type"}),
         (stationSettings, SettingsPatch::Patched{"type"}))
};

// Not final, since LootReplacementBase builds on it.
struct ObjectBase : Extends<engine::DataAsset, IObjectBase> {
  std::vector<Vo::ObjectData> objects;

  const std::vector<Vo::ObjectData>& Objects() const override { return objects; }
  bool Contains(EObjectType type) const override;
  const engine::Template& Get(EObjectType type) const override;
  void OnLoaded() override;

  RECORD(ObjectBase, (objects))
};

// Adds no fields: it has the same lookup, random pick and load check as ObjectBase, but its own
// list and a contract of its own.
struct LootReplacementBase final : Extends<ObjectBase, ILootReplacementBase> {
  RECORD_EXTENDS(LootReplacementBase, ObjectBase)
};

}  // namespace Db::Objects::Impls
