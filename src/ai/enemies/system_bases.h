#pragma once

#include <vector>

#include "core/loop/time_provider.h"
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

// Counts down a component that holds seconds, and removes it when none are left.
template <class TEntity>
class ACountdownSystem : public Implements<ecs::IExecuteSystem> {
 public:
  void Execute() final {
    for (TEntity* entity : ecs::Copy(running_)) {
      const float left = SecondsLeft(*entity) - time_.DeltaTime();
      if (left > 0)
        Replace(*entity, left);
      else
        Remove(*entity);
    }
  }

 protected:
  ACountdownSystem(ecs::Context<TEntity>& context, const ecs::Matcher<TEntity>& timer,
                   const MvUtils::TimeProvider::ITimeProvider& time)
      : running_(context.GetGroup(timer)), time_(time) {}

  virtual float SecondsLeft(const TEntity& entity) const = 0;
  virtual void Replace(TEntity& entity, float seconds) = 0;
  virtual void Remove(TEntity& entity) = 0;

 private:
  const ecs::Group<TEntity>& running_;
  const MvUtils::TimeProvider::ITimeProvider& time_;
};

}  // namespace Ecs::Ai
