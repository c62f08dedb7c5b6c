#pragma once

#include "engine/objects/component.h"
#include "presentation/location_view_holder.h"
#include "types/interfaces.h"
#include "world/location_places.h"

namespace Ecs::Views::Linkable::Impl::Location {

// Stands on the root of a location's scene and lists its places.
class LocationView final : public Extends<engine::Component, ILocationViewHolder> {
 public:
  Uid LocationUid() const override { return locationUid_; }
  void LocationUid(Uid uid) override { locationUid_ = uid; }
  const std::string& LocationName() const override { return locationName_; }
  ::Game::Models::Location::ELocationType LocationType() const override { return locationType_; }
  const RespawnPlaces& PlayerRespawnPointViews() const override { return playerRespawnPointViews_; }

  RECORD(LocationView, (locationName_), (locationType_), (playerRespawnPointViews_))

 private:
  Uid locationUid_;
  std::string locationName_;
  ::Game::Models::Location::ELocationType locationType_{};
  RespawnPlaces playerRespawnPointViews_;
};

}  // namespace Ecs::Views::Linkable::Impl::Location
