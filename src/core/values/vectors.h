#pragma once

#include "types/maths.h"
#include "types/numbers.h"

namespace Game::Utils {

// Between the ground, seen from above as x and y, and the world. Halves are rounded to the even neighbour.
inline namespace VectorExtensions {

inline types::Vector3Int ToVector3Int(const types::Vector3& vector) {
  return {types::RoundToInt(vector.x), types::RoundToInt(vector.y), types::RoundToInt(vector.z)};
}
inline types::Vector3Int To3D(const types::Vector2Int& vector) { return {vector.x, 0, vector.y}; }
inline types::Vector3 To3D(const types::Vector2& vector) { return {vector.x, 0, vector.y}; }
inline types::Vector2 To2D(const types::Vector3& vector) { return {vector.x, vector.z}; }
inline types::Vector3 NoY(const types::Vector3& vector) { return {vector.x, 0, vector.z}; }

}  // namespace VectorExtensions

inline namespace RectExtensions {

inline types::RectInt ToRectInt(const types::Rect& rect) {
  return {types::RoundToInt(rect.x), types::RoundToInt(rect.y), types::RoundToInt(rect.width),
          types::RoundToInt(rect.height)};
}

}  // namespace RectExtensions
}  // namespace Game::Utils
