#pragma once

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/interacting_with_item_component.h"
#include "core/find_entities.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"

// A link of the chain that decides what the object in sight offers. The first whose kind it is claims the
// command, so that the later ones never see it.
class AInteractingFilterSystem : public AAddedSystem<ActionEntity> {
 protected:
  AInteractingFilterSystem(ActionContext& actions, GameContext& game)
      : AAddedSystem(actions, ActionMatcher::InteractingWithItem()), game_(game) {}

  virtual bool Matches(const GameEntity& object) const = 0;
  virtual void Offer(GameEntity& object) = 0;

  GameContext& game_;

 private:
  void OnAdded(ActionEntity& command) final {
    GameEntity* object = GetEntityWithUid(game_, command.interactingWithItem().ItemUid);
    if (!object || !Matches(*object)) return;
    command.isDestroyed(true);
    Offer(*object);
  }
};
