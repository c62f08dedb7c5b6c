#pragma once

#include <cstdint>
#include <optional>

#include "engine/objects/object.h"
#include "types/maths.h"

namespace engine {
class SceneObject;
}

namespace Ecs::Utils {

// Where an interaction or a shot struck an object.
struct InteractedInfo {
  types::Vector3 HitPoint;
  types::Vector3 HitNormal;
  // From where the ray began.
  float Distance = 0;
  // Of the view that was struck; -1 when the struck collider belongs to none.
  std::int32_t ObjectHash = 0;
  // Set by shots only.
  engine::Handle<engine::SceneObject> Transform;
};

// One shot, or one pellet of it.
struct ShotInfo {
  // In the player camera's space: z is 1, x and y are the spread.
  types::Vector3 ShotDirection;
  // Before hitboxes and critical strikes.
  float ShotDamage = 0;
  // What the shot struck.
  std::optional<::Ecs::Utils::InteractedInfo> InteractedInfo;
};

}  // namespace Ecs::Utils
