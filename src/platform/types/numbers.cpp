/*
 * Rounds in double first and leaves range and NaN to Truncate, which the three conversions to int
 * share.
 */
#include "types/numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace types {

int Truncate(double number) {
  if (std::isnan(number)) return 0;
  return static_cast<int>(Clamp<double>(number, INT32_MIN, INT32_MAX));
}

int RoundToInt(double number) { return Truncate(std::nearbyint(number)); }
int FloorToInt(double number) { return Truncate(std::floor(number)); }
int CeilToInt(double number) { return Truncate(std::ceil(number)); }
float Round(float number) { return std::nearbyint(number); }

bool Approximately(float left, float right) {
  const float larger = std::max(std::abs(left), std::abs(right));
  // Near zero the relative part shrinks to nothing; the denormal floor keeps 0 and 0 equal under
  // the strict comparison.
  return std::abs(left - right) < std::max(1e-6f * larger, 8 * std::numeric_limits<float>::denorm_min());
}

float Lerp(float from, float to, float factor) { return from + (to - from) * Clamp01(factor); }

}  // namespace types
