#pragma once

#include "engine/physics/colliders.h"
#include "engine/physics/collision_flags.h"

namespace engine {

constexpr bool Has(CollisionFlags flags, CollisionFlags flag) {
  return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

// A capsule that walks: it is stopped by the solid colliders on the layers that its own meets, apart from
// those on and below its object. It has no gravity and no velocity, and moves only when told to. Setting the
// position of its object puts it there without a look at the way.
class CharacterController final : public CapsuleCollider {
 public:
  static constexpr bool OnePerObject = true;
  // The metres that it keeps from everything, so it stands this much above the ground.
  static constexpr float Skin = 0.01f;

  // The highest step that it climbs, in metres.
  float stepOffset = 0.3f;
  // The steepest slope that it walks up and stands on, in degrees.
  float slopeLimit = 45;

  // Goes as far as it can: first out of what has moved into it, then up, sideways and down. It slides along
  // walls and down steep slopes, and stays put on what it can stand on. Only a move upwards can report Above,
  // only one downwards Below. A controller that is disabled stays where it is; a displacement that is not
  // finite is an ArgumentError.
  CollisionFlags Move(const types::Vector3& displacement);
  // Whether the last move reported Below.
  bool isGrounded() const { return isGrounded_; }

  RECORD(CharacterController, (center_), (radius_), (height_), (stepOffset), (slopeLimit))

 private:
  bool isGrounded_ = false;
};

}  // namespace engine
