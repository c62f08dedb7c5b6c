#pragma once

#include <vector>

#include "ecs/reactive_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"

// Deals with the live entities whose countdown has ended and that have not begun another.
class ACountdownEndedSystem : public ecs::AReactiveSystemWithPool<GameEntity> {
 protected:
  explicit ACountdownEndedSystem(GameContext& game)
      : AReactiveSystemWithPool(game, GameMatcher::Countdown().Removed()) {}

  // Also asked about an entity that lost its countdown by being destroyed, and is empty.
  virtual void OnEnded(GameEntity& entity) = 0;

 private:
  bool Filter(GameEntity* entity) final { return !entity->hasCountdown() && !entity->isDestroyed(); }
  void Execute(const std::vector<GameEntity*>& entities) final {
    for (GameEntity* entity : entities) OnEnded(*entity);
  }
};
