#include "engine/rendering/camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace engine {

namespace {

// The enabled ones of a device.
struct Cameras {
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

types::Vector3 Camera::ScreenToWorldPoint(const types::Vector3& point) const {
  const types::Vector2 screen = Device::Current().settings().screenSize;
  const float height = 2 * point.z * std::tan(fieldOfView_ / 2 * std::numbers::pi_v<float> / 180);
  const float unitsPerPixel = orthographic_ ? 1 : height / screen.y;
  return object().TransformPoint(
      {(point.x - screen.x / 2) * unitsPerPixel, (point.y - screen.y / 2) * unitsPerPixel, point.z});
}

void Camera::OnEnabled() { AllCameras().push_back(this); }

void Camera::OnDisabled() { std::erase(AllCameras(), this); }

}  // namespace engine
