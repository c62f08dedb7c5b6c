/*
 * Carries out requests to unlock a door: it finds the door by its Uid, marks it unlocked and open,
 * and then tells the requester.
 */
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/unlock_door_component.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/systems/request_system.h"
#include "crafting/doors/registration.h"
#include "game_model/generated/game_context.h"

namespace Ecs::Action::Systems {
namespace {

// Whether the lock's slots are full is up to the screen that asks.
class UnlockDoorSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(UnlockDoorSystem(ActionContext& actions, GameContext& game))
      : ARequestSystem(actions, ActionMatcher::UnlockDoor()), game_(game) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto& unlock = request.unlockDoor();
    GameEntity* const door = GetEntityWithUid(game_, unlock.DoorUid);
    // A door that no longer exists ends the request quietly, and SuccessAction is not called.
    if (!door) return;
    door->isLocked(false);
    door->isOpened(true);
    // Comes last, so that the callback finds the door already unlocked and open. It is tested
    // because a request may come without one.
    if (unlock.SuccessAction) unlock.SuccessAction();
  }

  const GameContext& game_;
};

}  // namespace
}  // namespace Ecs::Action::Systems

void Modules::Crafting::Doors::RegisterSystems(SystemRegistry& registry) {
  registry.Add<Ecs::Action::Systems::UnlockDoorSystem>();
}
