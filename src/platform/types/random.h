#pragma once

#include <cstdint>

namespace types {

struct Vector2;

// A seeded source of random draws. A device owns the one that everything else draws from, or takes its seeds
// from.
class Random {
 public:
  explicit Random(std::uint64_t seed) : state_(seed) {}

  void Seed(std::uint64_t seed) { state_ = seed; }
  // A seed for a generator of its own.
  std::uint64_t NextSeed();

  // In [0, 1], both ends included.
  float Value();
  // In [min, max), or min where the bounds are equal or crossed.
  int Range(int min, int max);
  // In [min, max], both ends included.
  float Range(float min, float max);
  Vector2 InsideUnitCircle();

 private:
  std::uint64_t state_;
};

}  // namespace types
