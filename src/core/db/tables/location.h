/*
 * Holds the tables of locations, loot and houses. Resource settings sit inside their location's
 * row, so finding them takes two keys, the location type and the object type.
 */
#pragma once

#include "core/db/world/location.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"

namespace Db::Location::Impls {

struct LocationSettingsBase final : Extends<engine::DataAsset, ILocationSettingsBase> {
  std::vector<LocationVo> values;

  const LocationVo& GetSettings(::Game::Models::Location::ELocationType type) const override;
  const LocationResourceVo& GetResourceSettings(::Game::Models::Location::ELocationType type,
                                                EObjectType objectType) const override;

  RECORD(LocationSettingsBase, (values))
};

struct LootBase final : Extends<engine::DataAsset, ILootBase> {
  std::vector<LootVo> lootVos;

  // Returned by value: the caller owns the copies, and changes to them do not reach the table.
  std::vector<LootVo> GetAllByType(::Game::Models::Location::EResourceType type) const override;

  RECORD(LootBase, (lootVos))
};

struct HouseSettingsBase final : Extends<engine::DataAsset, IHouseSettingsBase> {
  std::vector<HouseVo> values;

  // A reference into values, which must outlive its use.
  const HouseVo& GetValues(::Game::Models::Location::EHouseType type) const override;

  RECORD(HouseSettingsBase, (values))
};

}  // namespace Db::Location::Impls
