#pragma once

#include <array>

#include "engine/debug/gizmos.h"
#include "types/maths.h"

// Rectangles of the ground plane: their x is the world's x, their y the world's z.
namespace GrassSystem {
inline namespace RectExtensions {

// Edges that touch count.
inline bool IsIntersect(const types::Rect& a, const types::Rect& b) {
  return a.x <= b.x + b.width && a.y <= b.y + b.height && a.x + a.width >= b.x && a.y + a.height >= b.y;
}

// Lower left, upper left, lower right, upper right.
inline std::array<types::Rect, 4> Quarters(const types::Rect& rect) {
  const float width = rect.width / 2;
  const float height = rect.height / 2;
  return {{{rect.x, rect.y, width, height},
           {rect.x, rect.y + height, width, height},
           {rect.x + width, rect.y, width, height},
           {rect.x + width, rect.y + height, width, height}}};
}

inline void DrawGizmo(engine::Gizmos& gizmos, const types::Rect& rect) {
  gizmos.DrawWireBox({rect.x + rect.width / 2, 0, rect.y + rect.height / 2}, {rect.width, 0, rect.height});
}

}  // namespace RectExtensions
}  // namespace GrassSystem
