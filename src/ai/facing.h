#pragma once

#include "core/values/vectors.h"
#include "types/maths.h"

namespace Game::Models::Ai {

// Between two directions as seen from above: 0 to 180 degrees, and 0 where one of them is upright or zero.
inline float HorizontalAngle(const types::Vector3& from, const types::Vector3& to) {
  return types::Angle(::Game::Utils::NoY(from), ::Game::Utils::NoY(to));
}

}  // namespace Game::Models::Ai
