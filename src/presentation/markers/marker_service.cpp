/*
 * Turns a point of the world into a place for its marker on the HUD, and fits a marker's rectangle
 * onto the canvas. A world point passes through the player's camera to a pixel, is drawn in if it
 * lies far off or thrown across the centre if it lies behind, and then goes through the HUD's
 * camera. The other two methods take points in the resulting coordinates and measure them against
 * the same room, so they agree on where the edge runs. Cameras, canvas and screen size are read at
 * each call; nothing is cached.
 */
#include "presentation/marker_service.h"

#include <algorithm>
#include <cmath>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "inject/container.h"
#include "presentation/camera_holders.h"
#include "presentation/canvas_holder.h"
#include "presentation/markers/registration.h"

namespace Game::Models::Marker::Impl {
namespace {

using types::Rect;
using types::Vector2;
using types::Vector3;

class MarkerService final : public Implements<IMarkerService> {
 public:
  INJECT(MarkerService(Camera::IUiCameraHolder& uiCamera, Camera::IPlayerCameraHolder& playerCamera,
                       Canvas::ICanvasHolder& canvas))
      : uiCamera_(uiCamera), playerCamera_(playerCamera), canvas_(canvas) {}

  ScreenPositionResult GetMarkerScreenPosition(const Vector3& worldPoint) const override {
    const engine::Camera* const camera = playerCamera_.GetCamera();
    if (!camera) return {{}, true};

    const Vector3 eye = camera->object().position();
    const Vector3 direction = (worldPoint - eye).Normalized();
    // A point one unit away on the same line of sight falls on the same pixel, so the distance to
    // the target drops out.
    const Vector3 projected = camera->WorldToScreenPoint(eye + direction);
    const Rect screen = GetScreenRect();
    Vector2 pixel = KeepInRange({projected.x, projected.y}, screen);

    const bool isFront = types::Dot(camera->object().forward(), direction) >= 0;
    if (!isFront) {
      // What lies behind the camera is projected onto the wrong side.
      const Vector2 centre{screen.width / 2, screen.height / 2};
      // Throws the pixel across the centre, half a screen diagonal away. On a screen of 800 by
      // 600, pixel (500, 300) becomes (400, 300) + (-1, 0) * 500 = (-100, 300), beyond the left
      // edge.
      pixel = centre + (centre - pixel).Normalized() * centre.Length();
    }
    const Vector3 onHud = uiCamera_.GetCamera()->ScreenToWorldPoint({pixel.x, pixel.y, 0});
    return {{onHud.x, onHud.y}, isFront};
  }

  bool IsScreenOverlayPoint(const Rect& marker, const Vector3& point) const override {
    const Rect room = RoomFor(marker);
    // Strict comparisons: a point that ClampScreenPoint has moved to the edge does not pass.
    return room.x < point.x && point.x < room.x + room.width && room.y < point.y &&
           point.y < room.y + room.height;
  }

  Vector3 ClampScreenPoint(const Rect& marker, const Vector3& point) const override {
    const Rect room = RoomFor(marker);
    return {types::Clamp(point.x, room.x, room.x + room.width),
            types::Clamp(point.y, room.y, room.y + room.height), point.z};
  }

 private:
  static Rect GetScreenRect() {
    const Vector2 size = engine::Device::Current().settings().screenSize;
    return {0, 0, size.x, size.y};
  }

  // Draws a far pixel towards the screen's corner (0, 0), until it is at most one screen away from that.
  static Vector2 KeepInRange(const Vector2& pixel, const Rect& screen) {
    // On a screen of 2000 by 1000, pixel (4000, 500) is max(2, 0.5) = 2 screens away and becomes
    // (2000, 250).
    const float screensAway = std::max(std::abs(pixel.x) / screen.width, std::abs(pixel.y) / screen.height);
    return screensAway < 1 ? pixel : Vector2{pixel.x / screensAway, pixel.y / screensAway};
  }

  // Where the marker's pivot may stand, in pixels: the canvas fills the screen, but has units of its own.
  Rect RoomFor(const Rect& marker) const {
    const Rect canvas = canvas_.GetRect();
    // The widths alone give the scale for both axes. A canvas without width gets 1, which avoids a
    // division by zero.
    const float scale = canvas.width > 0 ? GetScreenRect().width / canvas.width : 1;
    // A canvas from -400 with width 800 and a marker from -50 with width 100 leave the pivot -350
    // to 350; at scale 2 that is -700 to 700.
    return {(canvas.x - marker.x) * scale, (canvas.y - marker.y) * scale,
            (canvas.width - marker.width) * scale, (canvas.height - marker.height) * scale};
  }

  Camera::IUiCameraHolder& uiCamera_;
  Camera::IPlayerCameraHolder& playerCamera_;
  Canvas::ICanvasHolder& canvas_;
};

}  // namespace
}  // namespace Game::Models::Marker::Impl

void Modules::Presentation::Markers::BindService(inject::Container& container) {
  container.BindInterfaces<Game::Models::Marker::Impl::MarkerService>().Single();
}
