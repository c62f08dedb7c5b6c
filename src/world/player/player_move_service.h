#pragma once

#include "types/maths.h"

class GameEntity;

namespace Game::Models::Player {

// The parts that one physics step of the player is made of. All of them are ways, not speeds.
struct IPlayerMoveService {
  virtual ~IPlayerMoveService() = default;
  // Turns an input, whose z is forward, to where the player looks, and scales it.
  virtual types::Vector3 GetPlayerVelocity(const GameEntity& player, float speed,
                                           const types::Vector3& velocity) const = 0;
  // Advances the jump, which must be under way. x: how far a full input pushes him on; y: the way up.
  virtual types::Vector2 GetPlayerJumpForce(GameEntity& player) = 0;
  // Advances the fall, and gives the way up. On the ground that is about -1, which holds him to slopes and
  // steps.
  virtual float GetPlayerGravityForce(GameEntity& player) = 0;
  // Ends a jump whose last move met something above or below.
  virtual void CheckJumpAction(GameEntity& player) = 0;
};

}  // namespace Game::Models::Player
