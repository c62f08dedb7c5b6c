#pragma once

#include <vector>

#include "actions/player_state.h"
#include "ecs/reactive_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"

// Deals with the objects of one kind that were interacted with in this frame, unless the player builds or
// swims.
class AInteractedSystem : public ecs::AReactiveSystemWithPool<GameEntity> {
 protected:
  explicit AInteractedSystem(GameContext& game)
      : AReactiveSystemWithPool(game, GameMatcher::Interacted().Added()), game_(game) {}

  virtual bool Matches(const GameEntity& object) const = 0;

  GameContext& game_;

 private:
  bool Filter(GameEntity* object) final {
    return object->isInteracted() && !object->isDestroyed() &&
           Ecs::Utils::IsInMode(game_, Game::Models::GameMode::Game) && Matches(*object);
  }
};
