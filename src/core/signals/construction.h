#pragma once

#include "core/uid.h"
#include "core/values/construction_place.h"
#include "core/values/objects.h"
#include "types/maths.h"

namespace Game::Signals {

struct SignalPlaceObject {
  ::Db::EObjectType ObjectType{};
  ::Db::Constructions::ConstructionPlace Place;
};

}  // namespace Game::Signals

// The health of the construction that the player looks at.
namespace Game::Signals::Construction {

struct SignalShowConstructionInfo {
  ::Uid Uid;
  float Health = 0;
  float MaxHealth = 0;
  types::Vector3 ScreenPosition;
};

struct SignalHideConstructionInfo {};

}  // namespace Game::Signals::Construction
