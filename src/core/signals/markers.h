#pragma once

#include "core/uid.h"
#include "types/maths.h"

// The game itself does not use this; its markers are entities.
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
