#pragma once

#include <optional>

#include "core/signals/analytics_attributes.h"
#include "core/uid.h"
#include "core/values/construction_place.h"
#include "core/values/objects.h"
#include "types/operation.h"

namespace Game::Models::Placement {

// How an attempt to place something ended. When it failed, the rest tells nothing.
struct DoPlacementResponse {
  ::Db::EObjectType ObjectType{};
  int PlaceX = 0;
  int PlaceY = 0;
  int PlaceZ = 0;
  bool Success = false;

  static const DoPlacementResponse Fail;

  DoPlacementResponse() = default;
  DoPlacementResponse(::Db::EObjectType objectType, const ::Db::Constructions::ConstructionPlace& place)
      : ObjectType(objectType), PlaceX(place.x), PlaceY(place.y), PlaceZ(place.z), Success(true) {}

  RECORD(DoPlacementResponse, (ObjectType), (PlaceX), (PlaceY), (PlaceZ), (Success))
  RECORD_ATTRIBUTES(Libs::Analytics::ISignalAnalytic{}, Libs::Analytics::SendIfAttribute{"Success"})
};

inline const DoPlacementResponse DoPlacementResponse::Fail;

// Knows what the player is placing, and places it where its preview stands.
struct IPlacementService {
  virtual ~IPlacementService() = default;

  // The kind of new construction to place; None when there is none.
  virtual ::Db::EObjectType PlacementObject() const = 0;
  // The construction that is being moved.
  virtual std::optional<Uid> ChangePlaceObjectUid() const = 0;
  virtual bool CanPlace() const = 0;

  virtual void BeginPlacementItem(::Db::EObjectType objectType) = 0;
  virtual void BeginPlacementItemById(Uid uid) = 0;
  virtual DoPlacementResponse DoPlacement() = 0;
  virtual void EndPlacement() = 0;

  OPERATIONS(IPlacementService, (BeginPlacementItem), (BeginPlacementItemById),
             (DoPlacement, Libs::Analytics::AnalyticAttribute{},
              Libs::Analytics::OverrideAttribute{"place_object"},
              Libs::Analytics::IgnoreAttribute{Libs::Analytics::OwnAnalytics}),
             (EndPlacement))
};

}  // namespace Game::Models::Placement
