// The search that a drop container needs before it opens for the first time. The interaction starts its
// Countdown and the game's clock runs that down; moving and looking away break it off.

#include <vector>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/input_context.h"
#include "actions/generated/move_velocity_component.h"
#include "actions/generated/remove_interacting_from_item_component.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "inventory/loot/registration.h"
#include "ui/inspection_controller.h"
#include "world/countdown_ended_system.h"

namespace {

// The container must have a Countdown, which both callers make sure of. Its removal is what ends
// the search, and the flag tells CompleteInspectionSystem that this end was not a success; without
// it the container would count as searched.
void Interrupt(GameEntity& container) {
  container.isInspectionInterrupted(true);
  container.RemoveCountdown();
}

// Shows the progress as soon as the player starts to interact. Targets without an inspection time
// need no search and are ignored.
class ShowInspectionSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(ShowInspectionSystem(GameContext& game, IInspectionController& progress))
      : AAddedSystem(game, GameMatcher::Interacting()), progress_(progress) {}

 private:
  void OnAdded(GameEntity& target) override {
    if (target.hasInspectionTime()) progress_.Show(target.uid().Value);
  }

  IInspectionController& progress_;
};

// Checks the input on every run, because movement is a lasting state here and not a request that
// could be heard once.
class InterruptInspectingOnMoveSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(InterruptInspectingOnMoveSystem(GameContext& game, InputContext& input))
      : searched_(game.GetGroup(GameMatcher::AllOf(GameMatcher::BeingInspected(), GameMatcher::Countdown()))),
        input_(input) {}

  void Execute() override {
    if (searched_.empty() || !IsMoving()) return;
    // Interrupt removes the Countdown, which takes the container out of this very group, so the
    // loop walks over a copy.
    for (GameEntity* container : ecs::Copy(searched_)) Interrupt(*container);
  }

 private:
  bool IsMoving() const {
    // Both sides are squared, which saves a root: the limit of 0.02 is a deflection of about 0.14.
    // At 0.1 the square is 0.01 and the search goes on; at 0.2 it is 0.04 and breaks it off.
    return input_.hasMoveVelocity() && input_.moveVelocity().Value.SquaredLength() >= LeastSquaredDeflection;
  }

  // Of the stick, whose full deflection is 1.
  static constexpr float LeastSquaredDeflection = 0.02f;

  const ecs::Group<GameEntity>& searched_;
  const InputContext& input_;
};

// Hears that the player no longer aims at something that needs a search, and leaves the request to its owner.
class ALookAwaySystem : public AAddedSystem<ActionEntity> {
 protected:
  ALookAwaySystem(ActionContext& actions, const GameContext& game)
      : AAddedSystem(actions, ActionMatcher::RemoveInteractingFromItem()), game_(game) {}

  virtual void OnLookedAwayFrom(GameEntity& container) = 0;

 private:
  // Targets that no longer exist or never needed a search are dropped here, so derived systems get
  // a valid container with an inspection time.
  void OnAdded(ActionEntity& request) final {
    GameEntity* target = GetEntityWithUid(game_, request.removeInteractingFromItem().ItemUid);
    if (target && target->hasInspectionTime()) OnLookedAwayFrom(*target);
  }

  const GameContext& game_;
};

// Breaks off a search that is still running. Without a Countdown there is nothing to break off,
// and Interrupt must not be called.
class InterruptInspectingSystem final : public ALookAwaySystem {
 public:
  INJECT(InterruptInspectingSystem(ActionContext& actions, GameContext& game))
      : ALookAwaySystem(actions, game) {}

 private:
  void OnLookedAwayFrom(GameEntity& container) override {
    if (container.hasCountdown()) Interrupt(container);
  }
};

// Kept apart from the interruption because the progress has to vanish whether or not a countdown
// is still running.
class HideInspectionSystem final : public ALookAwaySystem {
 public:
  INJECT(HideInspectionSystem(ActionContext& actions, GameContext& game, IInspectionController& progress))
      : ALookAwaySystem(actions, game), progress_(progress) {}

 private:
  void OnLookedAwayFrom(GameEntity& /*container*/) override { progress_.Hide(); }

  IInspectionController& progress_;
};

// Closes a search whose countdown has run out or was broken off.
class CompleteInspectionSystem final : public ACountdownEndedSystem {
 public:
  INJECT(CompleteInspectionSystem(GameContext& game)) : ACountdownEndedSystem(game) {}

 private:
  void OnEnded(GameEntity& container) override {
    // Countdowns of other entities end here too; the inspection time tells a search from those.
    if (!container.hasInspectionTime()) return;
    container.isBeingInspected(false);
    // The flag is read before it is cleared. If it stayed set, the next search would count as
    // broken off even when it ran to its end.
    if (!container.isInspectionInterrupted()) container.isInspected(true);
    container.isInspectionInterrupted(false);
  }
};

// Opens a container once its search is complete. A search that was broken off loses BeingInspected
// as well, so the removal alone proves nothing and the filter also asks for Inspected.
class OpenContainerAfterInspectionSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(OpenContainerAfterInspectionSystem(GameContext& game, ActionContext& actions))
      : AReactiveSystemWithPool(game, GameMatcher::BeingInspected().Removed()), actions_(actions) {}

 private:
  bool Filter(GameEntity* entity) override {
    return !entity->isBeingInspected() && entity->isInspected() && entity->isDropContainer() &&
           !entity->isDestroyed();
  }
  void Execute(const std::vector<GameEntity*>& containers) override {
    for (const GameEntity* container : containers) {
      // Sends the same kind of request for each container, by uid, and leaves the opening itself
      // to whoever handles it.
      actions_.CreateEntity()->AddInteractedWithDropContainer(container->uid().Value);
    }
  }

  ActionContext& actions_;
};

}  // namespace

void Modules::Inventory::Loot::RegisterInspectionSystems(SystemRegistry& registry) {
  registry.Add<ShowInspectionSystem, InterruptInspectingOnMoveSystem, InterruptInspectingSystem,
               HideInspectionSystem, CompleteInspectionSystem, OpenContainerAfterInspectionSystem>();
}
