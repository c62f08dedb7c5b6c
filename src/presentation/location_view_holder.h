#pragma once

#include <string>
#include <vector>

#include "core/uid.h"
#include "core/values/location_type.h"
#include "engine/objects/object.h"

namespace Game::Location::Spawn {
class PlayerRespawnPlace;
}

namespace Ecs::Views::Linkable::Impl::Location {

// The location that is loaded.
struct ILocationViewHolder {
  using RespawnPlaces = std::vector<engine::Handle<::Game::Location::Spawn::PlayerRespawnPlace>>;

  virtual ~ILocationViewHolder() = default;
  // Of the location's entity; set when that is created.
  virtual Uid LocationUid() const = 0;
  virtual void LocationUid(Uid uid) = 0;
  virtual const std::string& LocationName() const = 0;
  virtual ::Game::Models::Location::ELocationType LocationType() const = 0;
  virtual const RespawnPlaces& PlayerRespawnPointViews() const = 0;
};

}  // namespace Ecs::Views::Linkable::Impl::Location
