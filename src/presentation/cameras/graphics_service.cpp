/*
 * Applies the graphics settings: shadows and anti-aliasing go to the global quality settings, the
 * view distance to the virtual camera that follows the player.
 */
#include "presentation/graphics_service.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/lighting.h"
#include "inject/container.h"
#include "presentation/cameras/registration.h"
#include "presentation/cameras/scene_cameras.h"

namespace Game::Models::Graphics::Impl {
namespace {

class GraphicsService final : public Implements<IGraphicsService> {
 public:
  INJECT(GraphicsService(Camera::Impl::PlayerCameraHolder& playerCameraHolder))
      : playerCameraHolder_(playerCameraHolder) {}

  void ShadowEnabled(bool enabled) override {
    engine::QualitySettings::Current().shadows(enabled ? engine::Shadows::HardAndSoft
                                                       : engine::Shadows::None);
  }
  void AntiAliasing(Db::InGameSettings::EAntiAliasingType type) override {
    // The number behind the enumerator is passed on as it is, so the enum's values must be ones
    // the engine takes.
    engine::QualitySettings::Current().antiAliasing(static_cast<int>(type));
  }
  void ViewDistance(float distance) override {
    // The camera is asked for on each call. While there is none the distance is dropped, not
    // remembered, so it must be set again later.
    if (engine::VirtualCamera* camera = playerCameraHolder_.GameVirtualCamera())
      camera->farClipPlane(distance);
  }

 private:
  Camera::Impl::PlayerCameraHolder& playerCameraHolder_;
};

}  // namespace
}  // namespace Game::Models::Graphics::Impl

void Modules::Presentation::Cameras::BindGraphics(inject::Container& container) {
  container.BindInterfaces<Game::Models::Graphics::Impl::GraphicsService>().Single();
}
