#pragma once

#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "types/maths.h"

namespace engine {

// Where a camera may be led: along with one object, and turned to one.
class VirtualCamera final : public Component {
 public:
  void follow(Handle<SceneObject> target) { follow_ = std::move(target); }
  void lookAt(Handle<SceneObject> target) { lookAt_ = std::move(target); }
  float farClipPlane() const { return farClipPlane_; }
  void farClipPlane(float distance) { farClipPlane_ = distance; }

  // Goes to where its targets want it, as far as nothing solid is in the way.
  void Place();

  void OnEnabled() override;
  void OnDisabled() override;

  RECORD(VirtualCamera, (follow_), (lookAt_), (offset_), (obstacles_), (farClipPlane_))

 private:
  types::Vector3 FreePlace(const types::Vector3& wanted) const;

  Handle<SceneObject> follow_;
  Handle<SceneObject> lookAt_;
  // From the followed object, in its space.
  types::Vector3 offset_;
  // The layers of what it stops before.
  std::vector<std::string> obstacles_;
  float farClipPlane_ = 1000;
};

// Leads the camera on its object to the virtual camera that was enabled last.
class CameraBrain final : public Component {
 public:
  // Only this moves the camera.
  void ManualUpdate();
};

}  // namespace engine
