/*
 * Holds the player's camera, moves it through its brain on each update and keeps it level.
 */
#include "presentation/cameras/scene_cameras.h"

#include "engine/objects/scene_object.h"

namespace Game::Models::Camera::Impl {

void PlayerCameraHolder::SetCamera(engine::Camera* camera) {
  camera_ = camera;
  clouds_ = camera ? camera->object().GetInParents<engine::CloudsEffect>() : nullptr;
}

types::Vector3 PlayerCameraHolder::GetPlayerCameraDirection(const types::Vector3& target) const {
  return target - camera_->object().position();
}

void PlayerCameraHolder::Update() {
  if (!brain_) return;
  brain_->ManualUpdate();
  engine::SceneObject& camera = camera_->object();
  // Read after ManualUpdate, which may tilt the camera: angles of 10, 90 and 5 become 10, 90 and
  // 0.
  const types::Vector3 angles = camera.rotation().ToEuler();
  camera.rotation(types::Quaternion::FromEuler({angles.x, angles.y, 0}));
}

}  // namespace Game::Models::Camera::Impl
