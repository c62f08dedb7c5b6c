#pragma once

#include <cstdint>

namespace Game::Utils {

// Draws that depend on an index alone, so that a meadow or a sky looks the same each time it is made, and the
// game's own source of chance is left alone.
class IndexRandom {
 public:
  explicit IndexRandom(int index) : state_(Hash(static_cast<std::uint32_t>(index) + 62)) { Next(); }

  // In [0, 1).
  float NextFloat() { return static_cast<float>(Next() >> 9) / (1 << 23); }
  // In [0, bound).
  int NextInt(int bound) {
    return static_cast<int>(std::uint64_t{Next()} * static_cast<std::uint64_t>(bound) >> 32);
  }

 private:
  static std::uint32_t Hash(std::uint32_t n) {
    n = (n ^ 61) ^ (n >> 16);
    n *= 9;
    n ^= n >> 4;
    n *= 0x27D4EB2D;
    return n ^ (n >> 15);
  }

  // A step of xorshift; gives the state before it.
  std::uint32_t Next() {
    const std::uint32_t drawn = state_;
    state_ ^= state_ << 13;
    state_ ^= state_ >> 17;
    state_ ^= state_ << 5;
    return drawn;
  }

  std::uint32_t state_;
};

}  // namespace Game::Utils
