/*
 * Holds what a location's scene says about its places and hands it out through
 * ILocationViewHolder. The public fields are the recorded data, and the getters return references
 * to them, not copies, so what a caller holds is good only while the view lives. The location's
 * uid is the exception: it is not recorded and has to be set by a call.
 */
#pragma once

#include "core/db/world/spawn.h"
#include "engine/objects/component.h"
#include "presentation/location_view_holder.h"
#include "types/field_limits.h"
#include "types/interfaces.h"

namespace Ecs::Views::Linkable::Impl::Location {

// Stands on the root of a location's scene and lists its places.
class LocationView final : public Extends<engine::Component, ILocationViewHolder> {
 public:
  std::string locationName;
  ::Game::Models::Location::ELocationType locationType{};
  Places<::Game::Models::Note::INoteModel> noteModels;
  Places<WayPointView> wayPointViews;
  Places<::Game::Location::Spawn::EnemySpawnPointPlace> enemySpawnPointViews;
  Places<::Game::Location::Spawn::PlayerRespawnPlace> playerRespawnPointViews;
  Places<::Game::Location::LootPlace> lootPlaces;
  // No two doors may share an index, as DistinctBy in the record demands: 0, 1, 2 will do, 0, 1, 1
  // will not. The simple containers are held to the same rule in a list of their own, so a door
  // and a container may both have index 1.
  std::vector<::Game::Location::DoorPlace> doorPlaces;
  std::vector<::Game::Location::SimpleDropContainerPlace> simpleContainerPlaces;
  std::vector<::Game::Location::HouseWithContainers> housesWithContainers;
  Places<::Game::Location::LocationResourcePlace> locationResourcePlaces;
  Places<ILinkable> waterViews;

  // Gives the default value until the setter below has been called.
  Uid LocationUid() const override { return locationUid_; }
  void LocationUid(Uid uid) override { locationUid_ = uid; }
  const std::string& LocationName() const override { return locationName; }
  ::Game::Models::Location::ELocationType LocationType() const override { return locationType; }
  const Places<::Game::Models::Note::INoteModel>& NoteModels() const override { return noteModels; }
  const Places<WayPointView>& WayPointViews() const override { return wayPointViews; }
  const Places<::Game::Location::Spawn::EnemySpawnPointPlace>& EnemySpawnPointViews() const override {
    return enemySpawnPointViews;
  }
  const Places<::Game::Location::Spawn::PlayerRespawnPlace>& PlayerRespawnPointViews() const override {
    return playerRespawnPointViews;
  }
  const Places<::Game::Location::LootPlace>& LootPlaces() const override { return lootPlaces; }
  const std::vector<::Game::Location::DoorPlace>& DoorPlaces() const override { return doorPlaces; }
  const std::vector<::Game::Location::SimpleDropContainerPlace>& SimpleContainerPlaces() const override {
    return simpleContainerPlaces;
  }
  // The one list that is handed out for change: what a caller does to it alters this view's own
  // houses. It can't be had from a const view.
  std::vector<::Game::Location::HouseWithContainers>& HousesWithContainers() override {
    return housesWithContainers;
  }
  const Places<::Game::Location::LocationResourcePlace>& LocationResourcePlaces() const override {
    return locationResourcePlaces;
  }
  const Places<ILinkable>& WaterViews() const override { return waterViews; }

  RECORD(LocationView, (locationName), (locationType), (noteModels), (wayPointViews), (enemySpawnPointViews),
         (playerRespawnPointViews), (lootPlaces), (doorPlaces, types::DistinctBy{"index"}),
         (simpleContainerPlaces, types::DistinctBy{"index"}), (housesWithContainers),
         (locationResourcePlaces), (waterViews))

 private:
  // Left out of the record, so it does not come with the scene's data.
  Uid locationUid_;
};

// A point at which one of these may be found.
class SpawnPointView final : public engine::Component {
 public:
  std::vector<::Db::Spawn::LootChanceVo> LootChances;

  RECORD(SpawnPointView, (LootChances))
};

}  // namespace Ecs::Views::Linkable::Impl::Location
