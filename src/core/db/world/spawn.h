#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/db/items/objects.h"
#include "core/values/location_type.h"
#include "types/field_limits.h"
#include "types/maths.h"

// What locations are filled with.
namespace Db::Spawn {

// How many objects of each sort, where, and after how long a new one comes.
struct ObjectSpawnSettingsVo {
  int LootObjects = 30;
  int EnvironmentObjects = 15;
  int InterestPointObjects = 2;
  int OasisObjects = 2;
  types::Rect SpawnZone;
  float MinLootDelay = 0;
  float MaxLootDelay = 0;
  float MinEnvironmentDelay = 0;
  float MaxEnvironmentDelay = 0;
  float MinInterestPointDelay = 0;
  float MaxInterestPointDelay = 0;
  float MinOasisPointDelay = 0;
  float MaxOasisPointDelay = 0;

  RECORD(ObjectSpawnSettingsVo, (LootObjects), (EnvironmentObjects), (InterestPointObjects), (OasisObjects),
         (SpawnZone), (MinLootDelay), (MaxLootDelay), (MinEnvironmentDelay), (MaxEnvironmentDelay),
         (MinInterestPointDelay), (MaxInterestPointDelay), (MinOasisPointDelay), (MaxOasisPointDelay))
};

struct LootChanceVo : Objects::Vo::ObjectVo {
  LootChanceVo() = default;
  explicit LootChanceVo(float weight) : weight_(weight) {}

  float Weight() const { return weight_; }

 private:
  float weight_ = 0;

  RECORD_EXTENDS(LootChanceVo, Objects::Vo::ObjectVo, (weight_, types::StoredName{"Weight"}))
};

struct EnvironmentObjectChanceVo {
  EnvironmentObjectChanceVo() = default;
  EnvironmentObjectChanceVo(std::string prefabName, float weight)
      : PrefabName(std::move(prefabName)), weight_(weight) {}

  float Weight() const { return weight_; }

  std::string PrefabName;

 private:
  float weight_ = 0;

  RECORD(EnvironmentObjectChanceVo, (PrefabName, types::Required{}), (weight_, types::StoredName{"Weight"}))
};

// The game itself does not use this.
struct IObjectSpawnSettingsBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  virtual const ObjectSpawnSettingsVo& SpawnSettings() const = 0;
  virtual const std::vector<LootChanceVo>& GetLootChances() const = 0;
  virtual const std::vector<EnvironmentObjectChanceVo>& GetEnvironmentChances() const = 0;
  virtual const std::vector<EnvironmentObjectChanceVo>& GetInterestPointChances() const = 0;
  virtual const std::vector<EnvironmentObjectChanceVo>& GetOasisesChances() const = 0;
};

}  // namespace Db::Spawn

// Oases: places of their own within a location.
namespace Db::Oasis {

struct SpawnPointVo {
  types::Vector3 Position;
  types::Quaternion Rotation;
  std::vector<Spawn::LootChanceVo> LootChances;

  RECORD(SpawnPointVo, (Position), (Rotation), (LootChances))
};

struct OasisVo {
  std::string Name;
  std::string Description;
  types::Rect rect;
  std::vector<SpawnPointVo> SpawnPoints;
  float NoiseCoeff = 0;

  // The area in whole numbers; halves go to the even neighbour.
  types::RectInt Rect() const;

  RECORD(OasisVo, (Name, types::Required{}), (Description, types::NotInJson{}), (rect, types::NotInJson{}),
         (SpawnPoints), (NoiseCoeff))
};

// The game itself does not use this.
struct IOasisBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // Names in the order in which the oases appear.
  virtual const std::vector<std::string>& OasisSpawnQueue() const = 0;
  // The tutorial's oasis is found as well; an ArgumentError where none has the name.
  virtual const OasisVo& GetOasisByName(std::string_view name) const = 0;
  // Null when there is none.
  virtual const OasisVo* GetTutorialOasis() const = 0;
  virtual const std::vector<OasisVo>& GetOases() const = 0;
};

struct OasisSpawnEnemyVo {
  ::Game::Models::Location::ELocationType locationType{};
  int startEnemyCount = 0;
  // At the same time.
  int maxSpawnedEnemy = 0;
  // In all.
  int enemyCount = 0;
  float minSpawnDelay = 0;
  float maxSpawnDelay = 0;

  RECORD(OasisSpawnEnemyVo, (locationType, types::Required{}), (startEnemyCount, types::Within{0, 200}),
         (maxSpawnedEnemy, types::Within{0, 200}), (enemyCount), (minSpawnDelay), (maxSpawnDelay))
};

struct IOasisSpawnEnemyBase {
  virtual ~IOasisSpawnEnemyBase() = default;
  // Null for a location without enemies.
  virtual const OasisSpawnEnemyVo* Get(::Game::Models::Location::ELocationType type) const = 0;
};

}  // namespace Db::Oasis
