#pragma once

#include "core/loop/hooks.h"
#include "core/loop/time_provider.h"
#include "world/player/player_move_service.h"

class GameContext;
class InputContext;

namespace Ecs::Game::Systems::Player {

// One of the two ways in which a physics step moves the player: on land or in water. The steps raise no
// events; they write in place and call his view themselves.
class APlayerStepSystem : public Implements<Interfaces::IFixedSystem> {
 public:
  void Fixed() final;

 protected:
  using IPlayerMoveService = ::Game::Models::Player::IPlayerMoveService;
  using ITimeProvider = MvUtils::TimeProvider::ITimeProvider;

  enum class Element { Land, Water };

  APlayerStepSystem(Element element, GameContext& game, InputContext& input, IPlayerMoveService& moveService,
                    ITimeProvider& time)
      : moveService_(moveService), time_(time), element_(element), game_(game), input_(input) {}

  virtual void Step(GameEntity& player, const types::Vector3& input) = 0;

  // The way that the input asks for at that speed. It stays on the player as his Velocity until the frame
  // ends, for noise and footsteps.
  types::Vector3 Steer(GameEntity& player, float speed, const types::Vector3& input) const;
  // When it returns, his view has moved and has written back where he is and what he touches.
  static void Move(GameEntity& player, const types::Vector3& displacement);

  IPlayerMoveService& moveService_;
  ITimeProvider& time_;

 private:
  Element element_;
  GameContext& game_;
  InputContext& input_;
};

}  // namespace Ecs::Game::Systems::Player
