/*
 * Unlocks fuel slots, checks what is dropped on them and keeps fuel and item counts in step.
 * Unlocking takes two requests: one makes the offer, the other opens the slot once the player has
 * paid. In a fuel slot the fuel is the leading value and the count is worked out from it; for loot
 * it is the other way round. The filters of the two recalculating systems exclude each other's
 * entities, so one's result does not set off the other. A slot that runs dry loses its object type
 * and is then open to another kind of fuel.
 */
#include "crafting/stations/fuel.h"

#include "actions/generated/action_matcher.h"
#include "actions/generated/add_fuel_items_from_container_to_consumer_component.h"
#include "actions/generated/add_item_from_container_to_fuel_slot_component.h"
#include "actions/generated/add_item_to_fuel_slot_component.h"
#include "actions/generated/change_fuel_component.h"
#include "actions/generated/complete_unlock_fuel_slot_component.h"
#include "actions/generated/generate_items_in_fuel_slot_component.h"
#include "actions/generated/unlock_fuel_slot_component.h"
#include "core/binding/system_registry.h"
#include "core/signals/actions.h"
#include "core/signals/crafting.h"
#include "crafting/stations/registration.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/fuel_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/max_fuel_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_fuel_service.h"
#include "inventory/stacks.h"
#include "types/numbers.h"
#include "types/text.h"
#include "ui/alerts.h"
#include "ui/generated/signal_context.h"

using Db::Objects::IObjectsSettingBase;

namespace Ecs::Action::Systems::Fuel {
namespace {

using ::Game::Models::Container::FindStack;

// An unknown Uid is an error here and not a case to skip, so callers may use the result without a
// check.
GameEntity& GetFuelSlot(const GameContext& game, Uid uid) {
  GameEntity* const slot = GetEntityWithUid(game, uid);
  if (!slot) throw types::KeyNotFoundError(types::Format("There is no fuel slot {0}", uid.ToString()));
  return *slot;
}

// Offers the slot for its price, or for an ad when it has none.
class UnlockFuelSlotSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(UnlockFuelSlotSystem(ActionContext& action, GameContext& game, SignalContext& signals))
      : ARequestSystem(action, ActionMatcher::UnlockFuelSlot()),
        action_(action),
        game_(game),
        signals_(signals) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto& unlock = request.unlockFuelSlot();
    const GameEntity& slot = GetFuelSlot(game_, unlock.FuelSlotUid);
    // An open slot is not offered again, and the request's SuccessAction is not called either.
    if (slot.isAvailable()) return;

    // The caller's own text wins; the standard question appears only when none was given.
    const std::string message =
        unlock.Message.empty() ? "Do you want to unlock the fuel slot?" : unlock.Message;
    // Shared by both kinds of offer. It owns a copy of the request's data, because the player may
    // answer after the request is gone.
    const auto complete = [&action = action_, unlock](::Core::Utils::CompleteActionSourceType paidWith) {
      // The slot is not opened here but by CompleteUnlockFuelSlotSystem, so SuccessAction should
      // not count on it being open already.
      action.CreateEntity()->AddCompleteUnlockFuelSlot(unlock.FuelSlotUid, paidWith);
      if (unlock.SuccessAction) unlock.SuccessAction();
    };
    // A price of 50 asks for 50 coins; a price of 0 asks for an ad.
    if (const int price = slot.coins().Value; price > 0) {
      signals_.CreateEntity()->AddSignalExecuteActionForCoins(
          {message, price, complete, ::Game::Signals::Iap::EIapSourceType::UnlockFuelSlot});
    } else {
      signals_.CreateEntity()->AddSignalExecuteActionForAd({message, "UnlockFuelSlot", complete});
    }
  }

  ActionContext& action_;
  const GameContext& game_;
  SignalContext& signals_;
};

}  // namespace

CompleteUnlockFuelSlotSystem::CompleteUnlockFuelSlotSystem(ActionContext& action, GameContext& game,
                                                           inject::SignalBus& signalBus)
    : ARequestSystem(action, ActionMatcher::CompleteUnlockFuelSlot()), game_(game), signalBus_(signalBus) {}

// Trusts that the offer was accepted: the payment is not checked here, and paidWith is only passed
// on.
void CompleteUnlockFuelSlotSystem::CarryOut(ActionEntity& request) {
  const auto [slotUid, paidWith] = request.completeUnlockFuelSlot();
  GameEntity& slot = GetFuelSlot(game_, slotUid);
  slot.isAvailable(true);
  // The slot's price is sent even when an ad paid for it, so a listener has to look at paidWith
  // before counting coins.
  signalBus_.Fire(::Game::Signals::SignalUnlockFuelSlot{slot.index().Value, slot.coins().Value, paidWith});
}

AddItemFromContainerToFuelSlotSystem::AddItemFromContainerToFuelSlotSystem(ActionContext& action,
                                                                           ContainerItemContext& items)
    : ARequestSystem(action, ActionMatcher::AddItemFromContainerToFuelSlot()),
      action_(action),
      items_(items) {}

// Turns a drop from a container into a request that no longer depends on where the items came
// from. The whole stack is offered, and the way to lower it goes along as a callback.
void AddItemFromContainerToFuelSlotSystem::CarryOut(ActionEntity& request) {
  const auto drop = request.addItemFromContainerToFuelSlot();
  const ContainerItemEntity* const stack = FindStack(items_, drop.ContainerSlotUid);
  // The stack may have gone since the drop; then there is nothing to add.
  if (!stack) return;
  // Looks the stack up again when called, since a pointer kept from now could be stale by then.
  // Taking 4 from a stack of 10 leaves 6, and a stack that has vanished is left alone.
  const auto lower = [&items = items_, drop](int taken) {
    if (ContainerItemEntity* source = FindStack(items, drop.ContainerSlotUid))
      source->ReplaceCount(source->count().Value - taken);
  };
  action_.CreateEntity()->AddAddItemToFuelSlot(stack->objectType().Value, stack->count().Value,
                                               drop.FuelSlotUid, lower);
}

AddItemToFuelSlotSystem::AddItemToFuelSlotSystem(ActionContext& action, GameContext& game,
                                                 IObjectsSettingBase& objects, inject::SignalBus& signalBus)
    : ARequestSystem(action, ActionMatcher::AddItemToFuelSlot()),
      game_(game),
      objects_(objects),
      signalBus_(signalBus) {}

void AddItemToFuelSlotSystem::CarryOut(ActionEntity& request) {
  const auto& items = request.addItemToFuelSlot();
  // Items that give no fuel are turned away before the slot is even looked up.
  if (objects_.GetObject(items.Type).FuelPerOne <= 0) return;
  const GameEntity& slot = GetFuelSlot(game_, items.FuelSlotUid);
  // A slot without an object type counts as None and accepts any fuel. One that holds wood, say,
  // accepts only more wood, since it has a single object type and count.
  const auto held = slot.hasObjectType() ? slot.objectType().Value : ::Db::EObjectType::None;
  if (held != ::Db::EObjectType::None && held != items.Type) return;
  signalBus_.Fire(::Game::Signals::SignalAddItemToFuelSlot{items.Type, items.Count, slot.index().Value});
}

AddFuelItemsFromContainerToConsumerSystem::AddFuelItemsFromContainerToConsumerSystem(
    ActionContext& action, ::Game::Models::Container::IContainerFuelService& fuel,
    inject::SignalBus& signalBus)
    : ARequestSystem(action, ActionMatcher::AddFuelItemsFromContainerToConsumer()),
      fuel_(fuel),
      signalBus_(signalBus) {}

void AddFuelItemsFromContainerToConsumerSystem::CarryOut(ActionEntity& request) {
  if (fuel_.GetSortedContainerFuelItems(request.addFuelItemsFromContainerToConsumer().ContainerUid).empty())
    ShowAlert(signalBus_, "No fuel items in the inventory");
}

ChangeFuelSystem::ChangeFuelSystem(ActionContext& action, GameContext& game)
    : AGameChangeParameterSystem(action, ActionMatcher::ChangeFuel().Added(), game) {}

// The request can lose its component or be destroyed between being noticed and being handled, and
// the getters below rely on the component.
bool ChangeFuelSystem::Filter(ActionEntity* request) {
  return request->hasChangeFuel() && !request->isDestroyed();
}
Uid ChangeFuelSystem::GetTarget(ActionEntity* request) { return request->changeFuel().Target; }
float ChangeFuelSystem::GetDelta(ActionEntity* request) { return request->changeFuel().Delta; }

// Here total is a change to be added and not a new level. With 80 fuel and a maximum of 100, +30
// gives 100; with 10 fuel, -25 gives 0. Entities without fuel are skipped, but one that has it
// needs a maximum as well.
void ChangeFuelSystem::UpdateParameter(GameEntity* consumer, const float& total) {
  if (!consumer->hasFuel()) return;
  consumer->ReplaceFuel(types::Clamp(consumer->fuel().Value + total, 0.0f, consumer->maxFuel().Value));
}

GenerateItemsInFuelSlot::GenerateItemsInFuelSlot(ActionContext& action, GameContext& game)
    : ARequestSystem(action, ActionMatcher::GenerateItemsInFuelSlot()), game_(game) {}

void GenerateItemsInFuelSlot::CarryOut(ActionEntity& request) {
  const auto [slotUid, added] = request.generateItemsInFuelSlot();
  GameEntity& slot = GetFuelSlot(game_, slotUid);
  // Only fuel is raised, and RecalculateCountByFuelSystem derives the count from it. A slot
  // without fuel starts at 0, so adding 10 gives 10. Without an object type the request has no
  // effect, as nothing would tell what an item is worth.
  if (slot.hasObjectType()) slot.ReplaceFuel((slot.hasFuel() ? slot.fuel().Value : 0) + added);
}

}  // namespace Ecs::Action::Systems::Fuel

namespace Ecs::Game::Systems::Fuel {

RecalculateCountByFuelSystem::RecalculateCountByFuelSystem(GameContext& game, IObjectsSettingBase& objects)
    : AAddedSystem(game, GameMatcher::Fuel()), objects_(objects) {}

// The object type is required because OnAdded needs it to find the fuel per item; locked slots are
// left as they are.
bool RecalculateCountByFuelSystem::Filter(GameEntity* entity) {
  return AAddedSystem::Filter(entity) && entity->isFuelSlot() && entity->isAvailable() &&
         entity->hasObjectType();
}

void RecalculateCountByFuelSystem::OnAdded(GameEntity& slot) {
  const float fuel = slot.fuel().Value;
  const float perOne = objects_.GetObject(slot.objectType().Value).FuelPerOne;
  // Rounded up, so that an item partly burnt still counts: at 10 per item, 25 fuel shows 3 items
  // and 20 shows 2. The check of perOne also prevents a division by zero.
  slot.ReplaceCount(fuel > 0 && perOne > 0 ? types::CeilToInt(fuel / perOne) : 0);
  if (slot.count().Value > 0) return;
  // Both go together, since other code here takes the object type as the sign of a filled slot.
  // The early return above must come first, or a slot still burning would be emptied.
  slot.RemoveObjectType();
  slot.RemoveCount();
}

RecalculateFuelInContainerItemByCountSystem::RecalculateFuelInContainerItemByCountSystem(
    GameContext& game, IObjectsSettingBase& objects)
    : AAddedSystem(game, GameMatcher::Count()), objects_(objects) {}

// Fuel slots are left out because their count is itself derived from fuel; recalculating fuel from
// the rounded count would turn 25 back into 30.
bool RecalculateFuelInContainerItemByCountSystem::Filter(GameEntity* entity) {
  return AAddedSystem::Filter(entity) && entity->isLoot() && !entity->isDoorLockSlot() &&
         !entity->isFuelSlot();
}

void RecalculateFuelInContainerItemByCountSystem::OnAdded(GameEntity& loot) {
  // Three items at 10 each give 30. The value is set anew from the count each time, so repeated
  // changes do not add up.
  loot.ReplaceFuel(objects_.GetObject(loot.objectType().Value).FuelPerOne *
                   static_cast<float>(loot.count().Value));
  // Items that give no fuel, or a count of 0, end up without the component rather than with a fuel
  // of 0.
  if (loot.fuel().Value <= 0) loot.RemoveFuel();
}

// Puts the item with the most fuel first. Equal values give false both ways, as std::sort
// requires, so their order among themselves is not fixed. A null pointer is an error and has no
// place in the order.
bool Utils::FuelComparer::operator()(const ::Db::Objects::Vo::ObjectSettingVo* x,
                                     const ::Db::Objects::Vo::ObjectSettingVo* y) const {
  if (!x) throw types::NullReferenceError("x is null");
  if (!y) throw types::NullReferenceError("y is null");
  return x->FuelPerOne > y->FuelPerOne;
}

}  // namespace Ecs::Game::Systems::Fuel

void Modules::Crafting::Stations::RegisterFuelSystems(SystemRegistry& registry) {
  // Only the system hidden in the unnamed namespace is added here; the others have external
  // linkage and can be named elsewhere.
  registry.Add<Ecs::Action::Systems::Fuel::UnlockFuelSlotSystem>();
}
