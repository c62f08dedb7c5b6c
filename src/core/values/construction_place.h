/*
 * Holds whole-number cell coordinates for building grids, with the arithmetic to move between
 * cells and a hash that lets them serve as keys. The operators work on each axis by itself and
 * return a new place. Equality and the hash both cover x, y and z, so equal cells share a hash; a
 * further field would have to respect that.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "types/record.h"

namespace Db::Constructions {

// A cell of a building's grid, in the building's own space: x and z count half metres, y half storeys.
struct ConstructionPlace {
  // The cell {6, 2, -6} lies at 6 * 0.5 = 3 m, 2 * 1.5 = 3 m and -6 * 0.5 = -3 m.
  std::int32_t x = 0;
  std::int32_t y = 0;
  std::int32_t z = 0;

  // Of a cell, in metres.
  static constexpr float WIDTH = 0.5f;
  static constexpr float LENGTH = 0.5f;
  static constexpr float HEIGHT = 1.5f;
  // Stands for 1 / HEIGHT where positions snap to cells, and is a little less.
  static constexpr float HEIGHT_MULTIPLIER = 0.6666f;

  // Only declared here and defined below the struct, because a type is incomplete inside its own
  // body and cannot yet have constexpr values of itself.
  static const ConstructionPlace Zero, One, Up, Down, Forward, Back, Right, Left;

  // "x: 6, y: 0, z: -6"
  std::string ToString() const { return types::FieldsText(*this); }

  friend constexpr bool operator==(const ConstructionPlace&, const ConstructionPlace&) = default;
  friend constexpr ConstructionPlace operator+(const ConstructionPlace& a, const ConstructionPlace& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
  }
  friend constexpr ConstructionPlace operator-(const ConstructionPlace& a, const ConstructionPlace& b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
  }
  friend constexpr ConstructionPlace operator-(const ConstructionPlace& a) { return {-a.x, -a.y, -a.z}; }
  friend constexpr ConstructionPlace operator*(const ConstructionPlace& a, std::int32_t factor) {
    return {a.x * factor, a.y * factor, a.z * factor};
  }
  friend constexpr ConstructionPlace operator*(std::int32_t factor, const ConstructionPlace& a) {
    return a * factor;
  }
  // Cuts toward zero: -3 / 2 gives -1 and not -2, so cells on both sides of 0 fall together. The
  // divisor must not be 0.
  friend constexpr ConstructionPlace operator/(const ConstructionPlace& a, std::int32_t divisor) {
    return {a.x / divisor, a.y / divisor, a.z / divisor};
  }

  RECORD(ConstructionPlace, (x), (y), (z))
};

inline constexpr ConstructionPlace ConstructionPlace::Zero{0, 0, 0};
inline constexpr ConstructionPlace ConstructionPlace::One{1, 1, 1};
inline constexpr ConstructionPlace ConstructionPlace::Up{0, 1, 0};
inline constexpr ConstructionPlace ConstructionPlace::Down{0, -1, 0};
inline constexpr ConstructionPlace ConstructionPlace::Forward{0, 0, 1};
inline constexpr ConstructionPlace ConstructionPlace::Back{0, 0, -1};
inline constexpr ConstructionPlace ConstructionPlace::Right{1, 0, 0};
inline constexpr ConstructionPlace ConstructionPlace::Left{-1, 0, 0};

}  // namespace Db::Constructions

template <>
struct std::hash<Db::Constructions::ConstructionPlace> {
  std::size_t operator()(const Db::Constructions::ConstructionPlace& place) const noexcept {
    // Unsigned, because the products may overflow: unsigned numbers wrap around, while signed
    // overflow is undefined.
    const auto x = static_cast<std::uint32_t>(place.x);
    const auto y = static_cast<std::uint32_t>(place.y);
    // The multiplications make the order of the axes count. For {1, 2, 3}: 397 ^ 2 = 399, 399 *
    // 397 = 158403, and 158403 ^ 3 = 158400.
    return ((x * 397 ^ y) * 397) ^ static_cast<std::uint32_t>(place.z);
  }
};
