/*
 * Drives the rules of fuel slots with request entities and reads the outcome from components, from
 * offers in the signal context and from recorded signals. Requests name slots and stacks by uid,
 * so both must have one before a request is made. Some systems run inside Step, while others are
 * built and executed by the test itself, which then also decides their order.
 */
#include "crafting/stations/fuel.h"

#include "core/signals/crafting.h"
#include "core/uid_generator.h"
#include "crafting/stations/registration.h"
#include "game_model/generated/fuel_component.h"
#include "inventory/stacks.h"
#include "rules_test.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_execute_action_for_ad_component.h"
#include "ui/generated/signal_execute_action_for_coins_component.h"
#include "ui/generated/signal_matcher.h"

namespace {

using namespace Ecs::Action::Systems::Fuel;
using namespace Ecs::Game::Systems::Fuel;
using namespace Game::Signals;
using enum Db::EObjectType;
using Core::Utils::CompleteActionSourceType;

// A plank gives 2 of fuel, a stone none. The systems that have no place in the order are run by hand.
class Fuel : public RulesTest {
 protected:
  void SetUp() override {
    Use(Modules::Crafting::Stations::RegisterFuelSystems);
    Start();
  }

  GameContext& game() { return contexts().game(); }
  ActionContext& action() { return contexts().action(); }
  ActionEntity& Request() { return *action().CreateEntity(); }
  Db::Objects::IObjectsSettingBase& objects() { return Get<Db::Objects::IObjectsSettingBase>(); }
  inject::SignalBus& signals() { return GameScene().signals(); }

  // Gives a locked slot: availability is left for the test or the unlocking system to set. The
  // index 2 is what the signals must report later, and a price of 0 leads to an offer for an ad
  // instead of coins.
  GameEntity& MakeSlot(int price = 0) {
    GameEntity& slot = *game().CreateEntity();
    slot.AddUid(UidGenerator::Next());
    slot.isFuelSlot(true);
    slot.AddIndex(2);
    slot.AddCoins(price);
    return slot;
  }
};

TEST_F(Fuel, ASlotIsOfferedForItsPriceOrAnAdUntilItIsUnlocked) {
  CompleteUnlockFuelSlotSystem complete(action(), game(), signals());
  // Recording has to begin before the action; the returned list then grows as signals are fired.
  const auto& unlocked = Record<SignalUnlockFuelSlot>();
  const auto& forAd = contexts().signal().GetGroup(SignalMatcher::SignalExecuteActionForAd());
  const auto& forCoins = contexts().signal().GetGroup(SignalMatcher::SignalExecuteActionForCoins());
  GameEntity& priced = MakeSlot(15);
  int successes = 0;
  Request().AddUnlockFuelSlot(MakeSlot().uid().Value, "", nullptr);
  Request().AddUnlockFuelSlot(priced.uid().Value, "More fire?", [&] { ++successes; });
  Step();
  EXPECT_EQ(forAd.Single()->signalExecuteActionForAd().Value.Message, "Do you want to unlock the fuel slot?");
  // A copy, so that the offer and its action stay usable whatever happens to the signal entity
  // once the action runs.
  const auto offer = forCoins.Single()->signalExecuteActionForCoins().Value;
  EXPECT_EQ(offer.Coins, 15);

  // Accepting the offer unlocks nothing by itself. The slot is unlocked, the callback called and
  // the signal fired once the completing system has run.
  offer.ExecuteAction(CompleteActionSourceType::Coins);
  static_cast<ecs::IReactiveSystem&>(complete).Execute();
  EXPECT_EQ(successes, 1);
  ASSERT_EQ(unlocked.size(), 1u);
  EXPECT_EQ(unlocked[0].FuelSlotIndex, 2);
  EXPECT_EQ(unlocked[0].CoinPrice, 15);
  EXPECT_EQ(unlocked[0].CompleteActionSourceType, CompleteActionSourceType::Coins);
  Request().AddUnlockFuelSlot(priced.uid().Value, "", nullptr);
  Step();
  // The one offer is the old one: a slot that is already unlocked gets no second.
  EXPECT_EQ(forCoins.size(), 1u);
}

TEST_F(Fuel, ASlotCountsItsFuelInItemsAndIsEmptyWithoutAny) {
  GenerateItemsInFuelSlot generate(action(), game());
  ChangeFuelSystem change(action(), game());
  RecalculateCountByFuelSystem recount(game(), objects());
  const auto run = [&] {
    // The order matters: generated fuel and changes must reach the slot before the count of items
    // is worked out from its fuel.
    for (auto* system : std::initializer_list<ecs::IReactiveSystem*>{&generate, &change, &recount})
      system->Execute();
  };
  GameEntity& slot = MakeSlot();
  const Uid uid = slot.uid().Value;
  slot.isAvailable(true);
  slot.AddMaxFuel(8);
  Request().AddGenerateItemsInFuelSlot(uid, 5);
  run();
  // Without an object type there is nothing to burn, so the request leaves the slot as it was.
  EXPECT_FALSE(slot.hasFuel());

  slot.AddObjectType(Plank);
  Request().AddGenerateItemsInFuelSlot(uid, 5);
  run();
  // Items are rounded up: 5 of fuel at 2 a plank is 2.5 planks, shown as 3. The fuel itself stays
  // 5.
  EXPECT_EQ(slot.count().Value, 3);

  // Summed before the limit is applied.
  for (const float delta : {5.0f, -3.0f}) Request().AddChangeFuel(uid, delta);
  run();
  // 5 + (5 - 3) = 7. Limiting after each change would give min(10, 8) - 3 = 5 instead.
  EXPECT_EQ(slot.fuel().Value, 7);

  // Taking more than there is stops at 0, and an empty slot forgets its object type, which leaves
  // it open to another kind of fuel.
  Request().AddChangeFuel(uid, -100);
  run();
  EXPECT_EQ(slot.fuel().Value, 0);
  EXPECT_FALSE(slot.hasObjectType() || slot.hasCount());
}

TEST_F(Fuel, OnlyWhatBurnsHasFuelAndIsAcceptedByASlotThatHoldsNothingElse) {
  RecalculateFuelInContainerItemByCountSystem fuelOfLoot(game(), objects());
  AddItemFromContainerToFuelSlotSystem drop(action(), contexts().containerItem());
  AddItemToFuelSlotSystem add(action(), game(), objects(), signals());
  const auto& accepted = Record<SignalAddItemToFuelSlot>();
  GameEntity& slot = MakeSlot();
  slot.AddObjectType(Plank);

  std::vector<GameEntity*> loot;
  // Each kind is made twice: as loot in the world, to have its fuel worked out, and as a stack of
  // the player's, to be dropped on the slot that holds planks.
  for (const auto type : {Plank, Stone, Wood}) {
    loot.push_back(game().CreateEntity());
    loot.back()->isLoot(true);
    loot.back()->AddObjectType(type);
    loot.back()->AddCount(4);

    ContainerItemEntity& stack = *contexts().containerItem().CreateEntity();
    stack.AddUid(UidGenerator::Next());
    stack.AddInContainer(PlayerUid());
    stack.AddObjectType(type);
    stack.AddCount(4);
    Request().AddAddItemFromContainerToFuelSlot(stack.uid().Value, slot.uid().Value);
  }
  // The drop has to be handled before the adding system runs, since that one holds the signal bus
  // on which acceptance is told.
  for (auto* system : std::initializer_list<ecs::IReactiveSystem*>{&fuelOfLoot, &drop, &add})
    system->Execute();

  // 4 planks at 2 each. Stone gets no fuel component at all rather than one of 0.
  EXPECT_EQ(loot[0]->fuel().Value, 8);
  EXPECT_FALSE(loot[1]->hasFuel());
  ASSERT_EQ(accepted.size(), 1u);
  EXPECT_EQ(accepted[0].ObjectType, Plank);
  EXPECT_EQ(accepted[0].AddedCount, 4);
  EXPECT_EQ(accepted[0].FuelSlotIndex, 2);
}

TEST_F(Fuel, WhatGivesMostComesFirst) {
  const Ecs::Game::Systems::Fuel::Utils::FuelComparer comesBefore;
  const auto *plank = &objects().GetObject(Plank), *stone = &objects().GetObject(Stone);
  EXPECT_TRUE(comesBefore(plank, stone));
  // An object never comes before itself, which sorting needs from a comparer.
  EXPECT_FALSE(comesBefore(stone, plank) || comesBefore(plank, plank));
  EXPECT_THROW(comesBefore(plank, nullptr), types::NullReferenceError);
}

}  // namespace
