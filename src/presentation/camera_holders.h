#pragma once

#include "engine/objects/object.h"
#include "types/interfaces.h"

namespace engine {
class Camera;
class SceneObject;
class VirtualCamera;
}  // namespace engine

namespace Game::Models::Camera {

struct ICameraHolder {
  virtual ~ICameraHolder() = default;
  // Null while there is none.
  virtual engine::Camera* GetCamera() const = 0;
};

// Through which the player looks at the world.
struct IPlayerCameraHolder : Implements<ICameraHolder> {
  // Where shots and throws begin. Null while there is no camera.
  virtual engine::SceneObject* GetProjectilePlace() const = 0;
  // Blurs the world behind a screen.
  virtual void SetCameraBlueEnabled(bool enabled) = 0;
  // Once a frame, when everything has moved.
  virtual void Update() = 0;
  // The one that follows the player, or null.
  virtual engine::VirtualCamera* GameVirtualCamera() const = 0;
  virtual void GameVirtualCamera(engine::VirtualCamera* camera) = 0;
};

// Through which the player sees the canvas.
struct IUiCameraHolder : Implements<ICameraHolder> {};

}  // namespace Game::Models::Camera
