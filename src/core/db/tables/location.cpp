/*
 * Searches the location, loot and house tables by type and maps house types to container ids.
 * Single lookups return references into the tables, while the loot search builds a new list.
 */
#include "core/db/tables/location.h"

#include <iterator>

#include "core/db/find.h"

using namespace Game::Models::Location;

namespace Db::Location::Impls {

const LocationVo& LocationSettingsBase::GetSettings(ELocationType type) const {
  return Get(values, &LocationVo::locationType, type, "[LocationSettingsBase] no value for ELocationType ");
}

const LocationResourceVo& LocationSettingsBase::GetResourceSettings(ELocationType type,
                                                                    EObjectType objectType) const {
  for (const LocationVo& location : values) {
    // The search goes on past a location that lacks the object, so if two rows have the same
    // location type, the second can still supply it.
    if (location.locationType != type) continue;
    if (const auto* found = Find(location.locationResources, &LocationResourceVo::objectType, objectType))
      return *found;
  }
  // Reached both for an unknown location and for a known one without this resource.
  throw types::Error(types::Format("[LocationSettingsBase] no value for ELocationType.{0}EObjectType.{1}",
                                   type, objectType));
}

std::vector<LootVo> LootBase::GetAllByType(EResourceType type) const {
  std::vector<LootVo> found;
  // Copies the matching rows in table order. No match gives an empty vector, not an error.
  std::ranges::copy_if(lootVos, std::back_inserter(found),
                       [type](const LootVo& loot) { return loot.resourceType == type; });
  return found;
}

const HouseVo& HouseSettingsBase::GetValues(EHouseType type) const {
  return Get(values, &HouseVo::houseType, type, "[HouseSettingsBase] no value for houseType ");
}

}  // namespace Db::Location::Impls

// Maps by name, so the two enums need not share their numbering. A house type outside these five
// throws, so a new one needs a case here.
EContainerID ContainerIdExtensions::AsContainerID(EHouseType houseType) {
  switch (houseType) {
    case EHouseType::Resource:
      return EContainerID::Resource;
    case EHouseType::Food:
      return EContainerID::Food;
    case EHouseType::Medicine:
      return EContainerID::Medicine;
    case EHouseType::Clothing:
      return EContainerID::Clothing;
    case EHouseType::Weapon:
      return EContainerID::Weapon;
  }
  throw types::ArgumentError(types::Format("[ContainerIdExtensions] No EContainerID for {0}", houseType));
}
