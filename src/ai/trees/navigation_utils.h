#pragma once

// The game itself does not use this.

#include "types/maths.h"

namespace Game::Models::Ai::Utils::NavigationUtils {

inline constexpr float FleeRadius = 10;
inline constexpr float FleeRadiusSqr = FleeRadius * FleeRadius;

// The target, or the point on the way to it that is FleeRadius from the position.
inline types::Vector3 CalculateDesiredPosition(const types::Vector3& position, const types::Vector3& target) {
  const types::Vector3 way = target - position;
  return way.SquaredLength() > FleeRadiusSqr ? position + way.Normalized() * FleeRadius : target;
}

}  // namespace Game::Models::Ai::Utils::NavigationUtils
