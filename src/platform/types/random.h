#pragma once

#include <cstdint>
#include <random>

#include "types/maths.h"

namespace types {

// A seeded source of random draws. A device owns the one that everything else draws from, or takes its seeds from.
class Random {
 public:
  explicit Random(std::uint64_t seed) : engine_(seed) {}

  void Seed(std::uint64_t seed) { engine_.seed(seed); }
  // A seed for a generator of its own.
  std::uint64_t NextSeed() { return engine_(); }

  // In [0, 1], both ends included.
  float Value();
  // In [min, max), or min where the bounds are equal or crossed.
  int Range(int min, int max);
  // In [min, max], both ends included.
  float Range(float min, float max);
  Vector2 InsideUnitCircle();

 private:
  std::mt19937_64 engine_;
};

}  // namespace types
