#pragma once

#include "types/maths.h"

class GameEntity;

namespace Game::Models::Ai {

// Answers questions about an initialised enemy and its target, and changes nothing.
struct IAiService {
  virtual ~IAiService() = default;

  // It has a target that stands on the ground and is not the dead player.
  virtual bool IsTargetAvailable(const GameEntity& attacker) const = 0;
  // Seen from above, its target is at most so many degrees off its facing. False without a target.
  virtual bool IsTargetInAttackAngle(const GameEntity& attacker, float maxAngle) const = 0;
  // Null when it has none, or that entity is gone or in the player's hands.
  virtual GameEntity* TryGetTarget(const GameEntity& attacker) const = 0;
  // The reach of the longer of its two attacks.
  virtual float GetPotentialMaxAttackDistance(const GameEntity& attacker) const = 0;
  // The same, but while one attack cools down the reach of the other; while both do, that of the second.
  virtual float GetCurrentMaxAttackDistance(const GameEntity& attacker) const = 0;
  // Within its detection circle, or on it.
  virtual bool IsTargetInRadius(const GameEntity& attacker, const GameEntity& target) const = 0;
  // It finds a target with the aggressive circle, which lies ahead of it, and keeps it with the passive one.
  virtual float GetDetectionRadius(const GameEntity& attacker) const = 0;
  virtual types::Vector3 GetDetectionRadiusCenter(const GameEntity& attacker) const = 0;
};

}  // namespace Game::Models::Ai
