/*
 * Keeps the current device's enabled cameras in one list: a camera joins at the end when it is
 * enabled and leaves when it is disabled, so the search for the main one meets the earliest
 * enabled first.
 */
#include "engine/camera.h"

#include <algorithm>
#include <vector>

#include "engine/device.h"
#include "engine/scene_object.h"

namespace engine {

namespace {

// The enabled ones of a device.
struct Cameras {
  explicit Cameras(Device&) {}
  std::vector<Camera*> all;
};

std::vector<Camera*>& AllCameras() { return Device::Current().Part<Cameras>().all; }

}  // namespace

Camera* Camera::Main() {
  const std::vector<Camera*>& cameras = AllCameras();
  const auto main = std::ranges::find_if(cameras, [](const Camera* camera) {
    return !camera->IsDestroyed() && camera->object().tag() == "MainCamera";
  });
  return main == cameras.end() ? nullptr : *main;
}

void Camera::OnEnabled() { AllCameras().push_back(this); }

void Camera::OnDisabled() { std::erase(AllCameras(), this); }

}  // namespace engine
