#pragma once

#include "types/maths.h"

// Find what the player looks at. Both are asked once a frame, with the pose of his camera.
namespace Game::Services::Detect {

struct IDetectInteractableService {
  virtual ~IDetectInteractableService() = default;
  // How far the look reaches from the camera, in metres.
  virtual float RayCastDistance() const = 0;
  virtual void RayCastDistance(float distance) = 0;
  // Whether an interactable object is in sight. Offers it to the interacting filters, and takes back the one
  // that was in sight before.
  virtual bool Detect(const types::Vector3& position, const types::Vector3& lookDirection) = 0;
};

struct IDetectTargetService {
  virtual ~IDetectTargetService() = default;
  // Whether the weapon in the player's hands points at something. What can be hurt becomes his Target.
  virtual bool Detect(const types::Vector3& position, const types::Vector3& lookDirection) = 0;
  virtual void RemoveFocusing() = 0;
};

}  // namespace Game::Services::Detect
