#pragma once

#include <cmath>

#include "types/maths.h"

namespace Game::Utils {

// Compares degrees on the circle: 300 lies between -60 and 70, and stays 300. What lies outside gives the
// nearer limit, or the upper one when they are equally near.
inline float ClampAngle(float angle, float min, float max) {
  const float toMin = types::DeltaAngle(angle, min);
  const float toMax = types::DeltaAngle(angle, max);
  if (toMin <= 0 && toMax >= 0) return angle;
  return std::abs(toMin) < std::abs(toMax) ? min : max;
}

}  // namespace Game::Utils
