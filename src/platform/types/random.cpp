#include "types/random.h"

#include <cmath>
#include <numbers>

#include "types/maths.h"

namespace types {

// SplitMix64: every seed, zero included, gives a good sequence, and the same one on every machine.
std::uint64_t Random::NextSeed() {
  std::uint64_t mixed = state_ += 0x9e3779b97f4a7c15;
  mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
  mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
  return mixed ^ (mixed >> 31);
}

float Random::Value() {
  constexpr std::uint32_t most = (1u << 24) - 1;  // as many steps as a float can tell apart
  return static_cast<float>(NextSeed() >> 40) / most;
}

int Random::Range(int min, int max) {
  if (min >= max) return min;
  const auto span = static_cast<std::uint64_t>(static_cast<std::int64_t>(max) - min);
  return static_cast<int>(min + static_cast<std::int64_t>(NextSeed() % span));
}

float Random::Range(float min, float max) {
  return static_cast<float>(min + (static_cast<double>(max) - min) * Value());
}

Vector2 Random::InsideUnitCircle() {
  const float angle = 2 * std::numbers::pi_v<float> * Value();
  const float radius = std::sqrt(Value());
  return {radius * std::cos(angle), radius * std::sin(angle)};
}

}  // namespace types
