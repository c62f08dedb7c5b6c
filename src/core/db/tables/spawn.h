/*
 * Tables of what locations are filled with: objects and their chances, oases, and the enemies of
 * oases. RECORD lists the fields that content fills, and callers read them through the interfaces
 * as const references or pointers into the table. The object and oasis tables are patchable, each
 * under its own RemoteConfigParameter, while the enemy table is a plain data asset.
 */
#pragma once

#include <optional>

#include "core/db/tables/patchable_table.h"
#include "core/db/world/spawn.h"

namespace Db::Spawn::Impls {

struct ObjectSpawnSettingsBase final
    : SettingsPatch::APatchableTable<ObjectSpawnSettingsBase, RemoteConfigParameter::ObjectSpawn,
                                     IObjectSpawnSettingsBase> {
  std::optional<ObjectSpawnSettingsVo> settings;
  std::vector<LootChanceVo> LootChances;
  std::vector<EnvironmentObjectChanceVo> EnvironmentObjectChance;
  std::vector<EnvironmentObjectChanceVo> InterestPointObjectChance;
  std::vector<EnvironmentObjectChanceVo> OasisChance;

  // Throws std::bad_optional_access while settings is empty, rather than handing out the defaults
  // of ObjectSpawnSettingsVo.
  const ObjectSpawnSettingsVo& SpawnSettings() const override { return settings.value(); }
  const std::vector<LootChanceVo>& GetLootChances() const override { return LootChances; }
  const std::vector<EnvironmentObjectChanceVo>& GetEnvironmentChances() const override {
    return EnvironmentObjectChance;
  }
  const std::vector<EnvironmentObjectChanceVo>& GetInterestPointChances() const override {
    return InterestPointObjectChance;
  }
  const std::vector<EnvironmentObjectChanceVo>& GetOasisesChances() const override { return OasisChance; }

  // The method already takes the name SpawnSettings, so the field is called settings and
  // StoredName keeps the name used in content. The prefab lists give "PrefabName" to Patched,
  // which must match the field of EnvironmentObjectChanceVo.
  RECORD(ObjectSpawnSettingsBase,
         (settings, SettingsPatch::Patched{}, types::StoredName{"SpawnSettings"}, types::Required{}),
         (LootChances, SettingsPatch::Patched{"type"}),
         (EnvironmentObjectChance, SettingsPatch::Patched{"PrefabName"}),
         (InterestPointObjectChance, SettingsPatch::Patched{"PrefabName"}),
         (OasisChance, SettingsPatch::Patched{"PrefabName"}))
};

}  // namespace Db::Spawn::Impls

namespace Db::Oasis::Impls {

struct OasisBaseScriptable final
    : SettingsPatch::APatchableTable<OasisBaseScriptable, RemoteConfigParameter::Oasises, IOasisBase> {
  std::optional<OasisVo> tutorialOasis;
  std::vector<OasisVo> Oasises;
  std::vector<std::string> oasisSpawnQueue;

  const std::vector<std::string>& OasisSpawnQueue() const override { return oasisSpawnQueue; }
  const OasisVo& GetOasisByName(std::string_view name) const override;
  // Points into the optional itself, so the pointer must not outlive the table or a reset of
  // tutorialOasis.
  const OasisVo* GetTutorialOasis() const override { return tutorialOasis ? &*tutorialOasis : nullptr; }
  const std::vector<OasisVo>& GetOases() const override { return Oasises; }

  // Only Oasises is marked as patched, by the Name of its entries; the tutorial's oasis and the
  // queue carry no such mark.
  RECORD(OasisBaseScriptable, (tutorialOasis), (Oasises, SettingsPatch::Patched{"Name"}), (oasisSpawnQueue))
};

struct OasisSpawnEnemyBase final : Extends<engine::DataAsset, IOasisSpawnEnemyBase> {
  std::vector<OasisSpawnEnemyVo> locations;

  const OasisSpawnEnemyVo* Get(::Game::Models::Location::ELocationType type) const override;

  RECORD(OasisSpawnEnemyBase, (locations))
};

}  // namespace Db::Oasis::Impls
