#pragma once

#include "types/interfaces.h"

namespace engine {
class Camera;
}

namespace Game::Models::Camera {

struct ICameraHolder {
  virtual ~ICameraHolder() = default;
  // Null while there is none.
  virtual engine::Camera* GetCamera() const = 0;
};

// Through which the player looks at the world.
struct IPlayerCameraHolder : Implements<ICameraHolder> {};

}  // namespace Game::Models::Camera
