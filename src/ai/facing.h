#pragma once

#include "types/maths.h"

namespace Game::Models::Ai {

inline types::Vector3 Horizontal(const types::Vector3& vector) { return {vector.x, 0, vector.z}; }

// Between two directions as seen from above: 0 to 180 degrees, and 0 where one of them is upright or zero.
inline float HorizontalAngle(const types::Vector3& from, const types::Vector3& to) {
  return types::Angle(Horizontal(from), Horizontal(to));
}

}  // namespace Game::Models::Ai
