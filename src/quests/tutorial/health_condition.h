#pragma once

// The game itself does not use this.

#include "game_model/generated/game_context.h"
#include "game_model/generated/game_health_listener.h"
#include "quests/tutorial/steps.h"
#include "types/numbers.h"

namespace Game::Tutorial::Conditions {

// Satisfied for good once the entity's health has changed to that value.
class ItemWithHealthChangedCondition final : public Libs::MvTutorial::ICondition, public IGameHealthListener {
 public:
  ItemWithHealthChangedCondition(GameEntity& entityWithHealth, float expectedValue)
      : entityWithHealth_(entityWithHealth), expectedValue_(expectedValue) {}

  const rx::ReactiveValue<bool>& Satisfied() const override { return satisfied_; }
  void Configure() override { entityWithHealth_.AddGameHealthListener(this); }
  // It goes on listening; the entity passes over a listener that is gone.
  void Clear() override {}

  void OnHealth(GameEntity*, float value) override {
    if (types::Approximately(value, expectedValue_)) satisfied_.value(true);
  }

 private:
  GameEntity& entityWithHealth_;
  float expectedValue_;
  rx::ReactiveValue<bool> satisfied_;
};

}  // namespace Game::Tutorial::Conditions
