#pragma once

#include "types/maths.h"

// Points of the HUD lie in the world of its camera, at z = 0. A marker's rectangle is given around its pivot.
namespace Game::Models::Marker {

struct ScreenPositionResult {
  types::Vector2 Value;
  bool IsTargetFront = false;
};

struct IMarkerService {
  virtual ~IMarkerService() = default;
  // Where the player sees the point. One behind him lies beyond the edge to which he has to turn; without a
  // camera all are in front, at the origin.
  virtual ScreenPositionResult GetMarkerScreenPosition(const types::Vector3& worldPoint) const = 0;
  // Whether a marker there would lie wholly on the canvas, without touching its edge.
  virtual bool IsScreenOverlayPoint(const types::Rect& marker, const types::Vector3& point) const = 0;
  // The nearest point at which the marker fits on the canvas.
  virtual types::Vector3 ClampScreenPoint(const types::Rect& marker, const types::Vector3& point) const = 0;
};

}  // namespace Game::Models::Marker
