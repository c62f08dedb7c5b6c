#pragma once

#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/picture.h"
#include "types/maths.h"

namespace engine {

// Looks from its object's position along the object's forward axis, and fills the screen. Points of the
// screen count pixels from its lower left corner, points of the viewport from (0, 0) there to (1, 1); the z
// of both is how far before the camera they lie. The object's scale has no effect.
class Camera final : public Component {
 public:
  // The first enabled camera whose object is tagged "MainCamera", in the order in which they were enabled;
  // null when there is none.
  static Camera* Main();
  // The enabled ones, in that order.
  static std::vector<Camera*> All();

  // Shows everything at the same size, one unit to the pixel, as canvases are laid out.
  bool orthographic() const { return orthographic_; }
  // From top to bottom of the picture, in degrees.
  float fieldOfView() const { return fieldOfView_; }
  // The picture of a camera with more depth lies in front.
  float depth() const { return depth_; }
  float nearClipPlane() const { return nearClipPlane_; }
  float farClipPlane() const { return farClipPlane_; }
  void farClipPlane(float distance) { farClipPlane_ = distance; }

  int PixelWidth() const;

  types::Vector3 ScreenToWorldPoint(const types::Vector3& point) const;
  // From the near plane through what the pixel shows; the direction is of length 1.
  types::Ray ScreenPointToRay(const types::Vector2& pixel) const;
  // In perspective, what lies behind the camera comes out mirrored through the middle of the screen, and what
  // lies level with it in the middle.
  types::Vector3 WorldToScreenPoint(const types::Vector3& point) const;
  types::Vector3 WorldToViewportPoint(const types::Vector3& point) const;

  // The last one that it took, after the image effects on its object. It takes one in each frame, after the
  // late ticks.
  const Picture& picture() const { return picture_; }

  void OnEnabled() override;
  void OnDisabled() override;

  RECORD(Camera, (orthographic_), (fieldOfView_), (depth_), (nearClipPlane_), (farClipPlane_))

 private:
  struct Enabled;

  // The width of a pixel so far before the camera.
  float UnitsPerPixel(float distance) const;
  void TakePicture();

  bool orthographic_ = false;
  float fieldOfView_ = 60;
  float depth_ = 0;
  float nearClipPlane_ = 0.3f;
  float farClipPlane_ = 1000;
  Picture picture_;
};

}  // namespace engine
