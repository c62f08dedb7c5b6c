#pragma once

#include <vector>

#include "core/db/items/receipts.h"
#include "core/values/containers.h"
#include "core/values/location_type.h"
#include "core/values/objects.h"
#include "core/values/place_kinds.h"
#include "types/field_limits.h"
#include "types/record.h"

// What the places of a location come to hold.
namespace Db::Location {

// Something that can be harvested, and grows again.
struct LocationResourceVo {
  EObjectType objectType = EObjectType::None;
  // Both ends included.
  int minDurability = 0;
  int maxDurability = 0;
  // Seconds from its depletion until it may come back.
  float respawnTime = 0;
  std::vector<Receipts::ItemVo> outcomeItems;

  RECORD(LocationResourceVo, (objectType, types::Required{}), (minDurability), (maxDurability), (respawnTime),
         (outcomeItems))
};

struct LocationVo {
  ::Game::Models::Location::ELocationType locationType{};
  // How many loot places get loot in a new game; 0 stands for all.
  int freeLootCount = 0;
  // The game itself does not read these two.
  int regularContainersCount = 0;
  int specialContainersCount = 0;
  std::vector<LocationResourceVo> locationResources;

  RECORD(LocationVo, (locationType, types::Required{}), (freeLootCount), (regularContainersCount),
         (specialContainersCount), (locationResources))
};

// What may lie on a loot place of that kind.
struct LootVo {
  ::Game::Models::Location::EResourceType resourceType{};
  EObjectType objectType = EObjectType::None;
  float chanceToFind = 0;

  float Weight() const { return chanceToFind; }

  RECORD(LootVo, (resourceType, types::Required{}), (objectType, types::Required{}), (chanceToFind))
};

struct HouseVo {
  ::Game::Models::Location::EHouseType houseType{};
  // Both ends included.
  int minContainersCount = 0;
  int maxContainersCount = 0;
  // How many kinds of container one house holds at most.
  int maxUniqueContainerID = 0;
  // In percent: that a further container is of the house's own kind.
  float chanceOfMainContainerID = 0;

  RECORD(HouseVo, (houseType, types::Required{}), (minContainersCount, types::Within{0, 100}),
         (maxContainersCount, types::Within{0, 100}), (maxUniqueContainerID), (chanceOfMainContainerID))
};

// What is not in the table is an error.
struct ILocationSettingsBase {
  virtual ~ILocationSettingsBase() = default;
  virtual const LocationVo& GetSettings(::Game::Models::Location::ELocationType type) const = 0;
  // Looks through all records of the location.
  virtual const LocationResourceVo& GetResourceSettings(::Game::Models::Location::ELocationType type,
                                                        EObjectType objectType) const = 0;
};

struct ILootBase {
  virtual ~ILootBase() = default;
  // In the order of the table; may be empty.
  virtual std::vector<LootVo> GetAllByType(::Game::Models::Location::EResourceType type) const = 0;
};

struct IHouseSettingsBase {
  virtual ~IHouseSettingsBase() = default;
  // An error for a kind of house that is not in the table.
  virtual const HouseVo& GetValues(::Game::Models::Location::EHouseType type) const = 0;
};

}  // namespace Db::Location

inline namespace ContainerIdExtensions {

// The kind of container that is called like the house.
Game::Models::Location::EContainerID AsContainerID(Game::Models::Location::EHouseType houseType);

}  // namespace ContainerIdExtensions
