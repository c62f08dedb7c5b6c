#pragma once

#include "core/loop/time_provider.h"
#include "ecs/context.h"
#include "ecs/entity_lists.h"
#include "ecs/systems.h"

// Counts down a component that holds seconds, and removes it when none are left. Whoever watches the
// component hears of its last value, too.
template <class TEntity>
class ACountdownSystem : public Implements<ecs::IExecuteSystem> {
 public:
  void Execute() final {
    for (TEntity* entity : ecs::Copy(running_)) {
      const float left = SecondsLeft(*entity) - time_.DeltaTime();
      Replace(*entity, left);
      if (left <= 0) Remove(*entity);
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
