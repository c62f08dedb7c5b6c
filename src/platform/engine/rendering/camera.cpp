/*
 * Converts points between screen, viewport and world, and has the enabled cameras take their
 * pictures. The conversions rest on UnitsPerPixel, the size of a pixel at a given distance.
 * Cameras join a roster on the current device when enabled and leave it when disabled; the
 * roster's hook calls TakePicture on its members at the Gui moment of the frame.
 */
#include "engine/rendering/camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/device/device.h"
#include "engine/objects/roster.h"
#include "engine/rendering/camera_effects.h"

namespace engine {
namespace {

types::Vector2 ScreenSize() { return Device::Current().settings().screenSize; }

}  // namespace

struct Camera::Enabled : Roster<Camera> {
  explicit Enabled(Device& device)
      : hook(device.frame().On(Moment::Gui, [this] { CallAll(&Camera::TakePicture); })) {}
  static Enabled& Current() { return Device::Current().Part<Enabled>(); }

  Hook hook;
};

Camera* Camera::Main() {
  const std::vector<Camera*>& cameras = Enabled::Current().members();
  const auto main = std::ranges::find_if(cameras, [](const Camera* camera) {
    // A destroyed camera can still be in the roster, hence the check.
    return !camera->IsDestroyed() && camera->object().tag() == "MainCamera";
  });
  return main == cameras.end() ? nullptr : *main;
}

std::vector<Camera*> Camera::All() {
  // A copy, so that callers may enable or disable cameras while walking through it.
  std::vector<Camera*> cameras = Enabled::Current().members();
  std::erase_if(cameras, [](const Camera* camera) { return camera->IsDestroyed(); });
  return cameras;
}

int Camera::PixelWidth() const { return types::RoundToInt(ScreenSize().x); }

types::Vector3 Camera::ScreenToWorldPoint(const types::Vector3& point) const {
  const types::Vector2 aside =
      (types::Vector2{point.x, point.y} - ScreenSize() * 0.5f) * UnitsPerPixel(point.z);
  return object().position() + object().rotation() * types::Vector3{aside.x, aside.y, point.z};
}

types::Ray Camera::ScreenPointToRay(const types::Vector2& pixel) const {
  // Sideways units for each unit forward. In orthographic view it is 0, which makes all rays
  // parallel.
  const types::Vector2 slope = (pixel - ScreenSize() * 0.5f) * (orthographic_ ? 0 : UnitsPerPixel(1));
  return {ScreenToWorldPoint({pixel.x, pixel.y, nearClipPlane_}),
          object().TransformDirection({slope.x, slope.y, 1}).Normalized()};
}

types::Vector3 Camera::WorldToScreenPoint(const types::Vector3& point) const {
  const types::Vector3 local = object().rotation().Inverse() * (point - object().position());
  const types::Vector2 middle = ScreenSize() * 0.5f;
  const float unitsPerPixel = UnitsPerPixel(local.z);
  // In perspective a point level with the camera has pixels of size 0, and the divisions below
  // would fail.
  if (unitsPerPixel == 0) return {middle.x, middle.y, local.z};
  return {middle.x + local.x / unitsPerPixel, middle.y + local.y / unitsPerPixel, local.z};
}

types::Vector3 Camera::WorldToViewportPoint(const types::Vector3& point) const {
  const types::Vector3 pixel = WorldToScreenPoint(point);
  return {pixel.x / ScreenSize().x, pixel.y / ScreenSize().y, pixel.z};
}

void Camera::OnEnabled() { Enabled::Current().Join(*this); }

void Camera::OnDisabled() { Enabled::Current().Leave(*this); }

float Camera::UnitsPerPixel(float distance) const {
  if (orthographic_) return 1;
  // The visible height at that distance, shared among the rows of pixels. At 60 degrees, distance
  // 10 and 1000 rows it is 2 * 10 * 0.577 / 1000, about 0.0115. Pixels are square, so it serves
  // for the width too.
  return 2 * distance * std::tan(fieldOfView_ / 2 * std::numbers::pi_v<float> / 180) / ScreenSize().y;
}

void Camera::TakePicture() {
  picture_ = {};
  // By position: an effect may add components.
  for (std::size_t i = 0; i < object().components().size(); ++i) {
    auto* effect = dynamic_cast<ImageEffect*>(object().components()[i]);
    // Each effect reads a copy of the picture so far and writes the next into the original;
    // without the copy it would overwrite its own source.
    if (effect && effect->enabled() && !effect->IsDestroyed()) effect->OnPicture(Picture(picture_), picture_);
  }
}

}  // namespace engine
