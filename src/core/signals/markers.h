#pragma once

#include "core/uid.h"
#include "types/maths.h"

// Markers on the map. The first two are fired as shared objects.
namespace Game::Signals {

struct SignalMarkerAdd {
  types::Color Color;
  types::Vector3 WorldPosition;
  ::Uid Uid;
};

struct SignalMarkerRemove {
  ::Uid Uid;
};

struct SignalMarkerUpdate {
  ::Uid Uid;
  types::Vector3 WorldPosition;
  int Followers = 0;
};

}  // namespace Game::Signals
