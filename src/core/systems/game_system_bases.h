/*
 * Binds the generic system bases to GameEntity, so that concrete systems need to name only their
 * component and value types. The parameter base also settles how a target is looked up, leaving
 * subclasses to read, add and apply the deltas.
 */
#pragma once

#include "actions/generated/action_context.h"
#include "core/find_entities.h"
#include "core/systems/change_parameter_system.h"
#include "core/systems/component_replaced_system.h"
#include "game_model/generated/game_context.h"

// For requests in the Action context whose targets are Game entities.
template <class TValue>
class AGameChangeParameterSystem : public AChangeParameterSystem<TValue, ActionEntity, GameEntity> {
 protected:
  AGameChangeParameterSystem(ActionContext& action, const ecs::Trigger<ActionEntity>& trigger,
                             GameContext& game)
      : AChangeParameterSystem<TValue, ActionEntity, GameEntity>(action, trigger, game) {}

  GameEntity* GetEntityWithUid(ecs::Context<GameEntity>& context, Uid uid) final {
    // The leading :: picks the free function; without it the call would find this method and
    // recurse forever.
    return ::GetEntityWithUid(context, uid);
  }
};

template <class TComponent, class TValue>
class AGameComponentReplacedReactiveSystem
    : public AComponentReplacedReactiveSystem<GameEntity, TComponent, TValue> {
 protected:
  using AComponentReplacedReactiveSystem<GameEntity, TComponent, TValue>::AComponentReplacedReactiveSystem;
};
