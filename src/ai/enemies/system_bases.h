#pragma once

#include <vector>

#include "ecs/reactive_system.h"
#include "game_model/generated/game_context.h"

namespace Ecs::Ai {

// Deals, one by one, with the enemies that changed. One that is destroyed loses all its components, which
// counts as a change too; those are left out.
class AEnemyChangedSystem : public ecs::AReactiveSystemWithPool<GameEntity> {
 protected:
  template <class... Triggers>
  explicit AEnemyChangedSystem(GameContext& game, const Triggers&... triggers)
      : AReactiveSystemWithPool(game, triggers...) {}

  bool Filter(GameEntity* entity) override { return entity->isAi() && !entity->isDestroyed(); }
  virtual void OnChanged(GameEntity& enemy) = 0;

 private:
  void Execute(const std::vector<GameEntity*>& enemies) final {
    for (GameEntity* enemy : enemies) OnChanged(*enemy);
  }
};

}  // namespace Ecs::Ai
