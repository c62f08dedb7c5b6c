#pragma once

#include "engine/objects/component.h"
#include "types/maths.h"

namespace engine {

// Looks from its object's position along the object's forward axis.
class Camera final : public Component {
 public:
  // The first enabled camera whose object is tagged "MainCamera", in the order in which they were enabled;
  // null when there is none.
  static Camera* Main();

  // Shows everything at the same size, one unit to the pixel, as canvases are laid out.
  bool orthographic() const { return orthographic_; }
  // From top to bottom of the picture, in degrees.
  float fieldOfView() const { return fieldOfView_; }
  float farClipPlane() const { return farClipPlane_; }
  void farClipPlane(float distance) { farClipPlane_ = distance; }

  // What a pixel shows so many units (z) before the camera.
  types::Vector3 ScreenToWorldPoint(const types::Vector3& point) const;

  void OnEnabled() override;
  void OnDisabled() override;

  RECORD(Camera, (orthographic_), (fieldOfView_), (farClipPlane_))

 private:
  bool orthographic_ = false;
  float fieldOfView_ = 60;
  float farClipPlane_ = 1000;
};

}  // namespace engine
