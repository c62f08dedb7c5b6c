// The views of the player's camera and of the virtual camera that leads it.

#include "game_model/generated/follow_target_component.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/game_player_listener.h"
#include "inject/container.h"
#include "presentation/cameras/registration.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/linking/object_view.h"

namespace Ecs::Views::Linkable::Impl::Camera {

using ::Game::Models::Camera::Impl::PlayerCameraHolder;

class CameraView final : public ObjectView {
 public:
  void Inject(inject::Container& container) override { container.Fill(cameraHolder_); }

  void Link(ecs::Entity* entity, ecs::AnyContext& context) override {
    blurEffect_->enabled(false);
    cameraHolder_->SetCamera(camera_.Get());
    cameraHolder_->SetBrain(brain_.Get());
    cameraHolder_->SetProjectilePlace(projectilePlace_.Get());
    cameraHolder_->SetBlur(blurEffect_.Get());
    ObjectView::Link(entity, context);
  }

  void OnRotation(GameEntity* entity, types::Quaternion rotation) override {
    object().rotation(rotation);
    entity->ReplaceLookDirection(camera_->object().forward());
  }

  RECORD(CameraView, (camera_), (brain_), (blurEffect_), (projectilePlace_))

 private:
  engine::Handle<engine::Camera> camera_;
  engine::Handle<engine::CameraBrain> brain_;
  engine::Handle<engine::BlurEffect> blurEffect_;
  engine::Handle<engine::SceneObject> projectilePlace_;
  PlayerCameraHolder* cameraHolder_ = nullptr;
};

// Hears of the player once, in the frame in which he is made, and must be linked by the end of that frame.
class VirtualCameraView final : public ObjectView, public IGamePlayerListener {
 public:
  engine::Handle<engine::VirtualCamera> followVirtualCamera;

  void Inject(inject::Container& container) override { container.Fill(cameraHolder_); }

  // The rig alone moves it, so it does not follow its entity.
  void Link(ecs::Entity* entity, ecs::AnyContext& /*context*/) override {
    dynamic_cast<GameEntity&>(*entity).AddGamePlayerListener(this);
    cameraHolder_->GameVirtualCamera(followVirtualCamera.Get());
  }

  void OnPlayer(GameEntity* player) override {
    followVirtualCamera->follow(player->followTarget().Value);
    followVirtualCamera->lookAt(player->followTarget().Value);
  }

  RECORD(VirtualCameraView, (followVirtualCamera))

 private:
  PlayerCameraHolder* cameraHolder_ = nullptr;
};

}  // namespace Ecs::Views::Linkable::Impl::Camera

void Modules::Presentation::Cameras::RegisterViews() {
  engine::RegisterComponent<Ecs::Views::Linkable::Impl::Camera::CameraView>();
  engine::RegisterComponent<Ecs::Views::Linkable::Impl::Camera::VirtualCameraView>();
}
