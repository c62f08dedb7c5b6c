#pragma once

#include <string>
#include <vector>

#include "core/uid.h"
#include "core/values/location_type.h"
#include "quests/note_model.h"
#include "world/location_places.h"

namespace Ecs::Views::Linkable::Impl::Location {

// Its local position is a way point of the location.
class WayPointView final : public engine::Component {
 public:
  void OnGizmos() override;
};

// The location that is loaded, and its places in the order in which its scene lists them.
struct ILocationViewHolder {
  template <class T>
  using Places = std::vector<engine::Handle<T>>;

  virtual ~ILocationViewHolder() = default;
  // Of the location's entity; set when that is created.
  virtual Uid LocationUid() const = 0;
  virtual void LocationUid(Uid uid) = 0;
  virtual const std::string& LocationName() const = 0;
  virtual ::Game::Models::Location::ELocationType LocationType() const = 0;
  virtual const Places<::Game::Models::Note::INoteModel>& NoteModels() const = 0;
  virtual const Places<WayPointView>& WayPointViews() const = 0;
  virtual const Places<::Game::Location::Spawn::EnemySpawnPointPlace>& EnemySpawnPointViews() const = 0;
  virtual const Places<::Game::Location::Spawn::PlayerRespawnPlace>& PlayerRespawnPointViews() const = 0;
  virtual const Places<::Game::Location::LootPlace>& LootPlaces() const = 0;
  virtual const std::vector<::Game::Location::DoorPlace>& DoorPlaces() const = 0;
  virtual const std::vector<::Game::Location::SimpleDropContainerPlace>& SimpleContainerPlaces() const = 0;
  // A new game shuffles the places within each house.
  virtual std::vector<::Game::Location::HouseWithContainers>& HousesWithContainers() = 0;
  virtual const Places<::Game::Location::LocationResourcePlace>& LocationResourcePlaces() const = 0;
  virtual const Places<ILinkable>& WaterViews() const = 0;
};

}  // namespace Ecs::Views::Linkable::Impl::Location
