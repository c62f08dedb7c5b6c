#pragma once

#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/camera_effects.h"
#include "engine/rendering/camera_rig.h"
#include "inject/service.h"
#include "presentation/camera_holders.h"

namespace Game::Models::Camera::Impl {

// The views of the player's cameras fill it when they come into the scene.
class PlayerCameraHolder final : public Implements<IPlayerCameraHolder> {
 public:
  // Finds the clouds that the camera draws, too.
  void SetCamera(engine::Camera* camera);
  void SetBrain(engine::CameraBrain* brain) { brain_ = brain; }
  void SetProjectilePlace(engine::SceneObject* place) { projectilePlace_ = place; }
  void SetBlur(engine::BlurEffect* blur) { blurEffect_ = blur; }

  engine::Camera* GetCamera() const override { return camera_.Get(); }
  // Null where the camera draws no clouds.
  engine::CloudsEffect* GetCloudCamera() const { return clouds_.Get(); }
  // From the camera; of any length.
  types::Vector3 GetPlayerCameraDirection(const types::Vector3& target) const;
  engine::SceneObject* GetProjectilePlace() const override { return projectilePlace_.Get(); }
  void SetCameraBlueEnabled(bool enabled) override { blurEffect_->enabled(enabled); }
  // The camera never rolls.
  void Update() override;
  engine::VirtualCamera* GameVirtualCamera() const override { return gameVirtualCamera_.Get(); }
  void GameVirtualCamera(engine::VirtualCamera* camera) override { gameVirtualCamera_ = camera; }

 private:
  engine::Handle<engine::Camera> camera_;
  engine::Handle<engine::SceneObject> projectilePlace_;
  engine::Handle<engine::BlurEffect> blurEffect_;
  engine::Handle<engine::CameraBrain> brain_;
  engine::Handle<engine::CloudsEffect> clouds_;
  engine::Handle<engine::VirtualCamera> gameVirtualCamera_;
};

class UiCameraHolder final : public Implements<IUiCameraHolder> {
 public:
  INJECT(UiCameraHolder(engine::Handle<engine::Camera> camera)) : camera_(std::move(camera)) {}

  engine::Camera* GetCamera() const override { return camera_.Get(); }

 private:
  engine::Handle<engine::Camera> camera_;
};

}  // namespace Game::Models::Camera::Impl
