/*
 * Checks how item stacks are created, added, split, removed and moved between the inventory, the
 * inbox, chests and craft slots. The tests set up containers and stacks through the shared
 * fixture, then either call a service that answers at once or leave a request that takes effect
 * only when Step runs the systems. Results are read mostly as text such as "1:Wood*43", which
 * means that slot 1 holds 43 Wood, and otherwise from recorded signals, alerts, coin changes and
 * errors. A check between a request and its Step therefore still sees the old state.
 */
#include <climits>

#include "actions/generated/action_context.h"
#include "core/db/items/objects.h"
#include "core/signals/crafting.h"
#include "core/uid_generator.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/max_durability_component.h"
#include "inventory/container_fuel_service.h"
#include "inventory/container_item_factory.h"
#include "inventory/container_item_service.h"
#include "inventory_test.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_fail_add_item_to_container_component.h"

namespace {

using Stacks = InventoryTest;

// The factory decides by kind which components an item gets, so the flags tested here are the ones
// other code branches on. A weapon starts with its durability at the maximum.
TEST_F(Stacks, GetWhatTheTablesSayOfTheirKind) {
  auto& factory = Get<IContainerItemFactory>();
  const ContainerItemEntity* apple = factory.Create(Apple);
  EXPECT_TRUE(apple->isConsumable() && apple->hasHunger() && apple->hasThirst());
  EXPECT_FALSE(apple->hasHealth() || apple->hasDurability() || apple->hasMaxDurability() ||
               apple->hasEquippable());
  const ContainerItemEntity* bat = factory.Create(BaseballBat);
  EXPECT_TRUE(bat->hasWeapon() && bat->hasEquippable() && !bat->isTool());
  EXPECT_EQ(bat->durability().Value, bat->maxDurability().Value);
  const ContainerItemEntity* bonfire = factory.Create(Bonfire);
  EXPECT_TRUE(bonfire->isFurniture() && bonfire->hasStation());

  // An entity that already has a durability goes through the same initialisation: its 7 must
  // survive, while what it lacks, such as the maximum durability, is added.
  ContainerItemEntity* loaded = contexts().containerItem().CreateEntity();
  loaded->AddObjectType(Axe);
  loaded->AddDurability(7);
  factory.InitializeEntity(*loaded, Get<Db::Objects::IObjectsSettingBase>().GetObject(Axe));
  EXPECT_TRUE(loaded->isTool() && loaded->hasMaxDurability());
  EXPECT_EQ(loaded->durability().Value, 7);

  EXPECT_THROW(factory.Create(None), types::Error);
  EXPECT_THROW(factory.Create(FlyingBox), types::ArgumentOutOfRangeError);
  // Three created items and the one built by hand make 4, so the two calls that threw must leave
  // no entity behind.
  EXPECT_EQ(contexts().containerItem().count(), 4u);
}

// With a limit of 50, slot 1 (40) has room for 10 and slot 3 (45) for 5. Adding 30 uses up those
// 15 and opens slot 0 with the other 15. The most that fits is 10 + 5 + 50 + 50 = 115; 116 is
// refused as a whole. When a slot is named, it is the only one that may be opened: 50 + 10 + 5 =
// 65 fits, and 66 fails although slot 0 is free.
TEST_F(Stacks, AreToppedUpInSlotOrderBeforeNewOnesOpenAndOnlyWhenAllFits) {
  const struct {
    int count;
    std::optional<int> slot;
    const char* after;
  } cases[] = {
      {3, {}, "1:Wood*43 3:Wood*45"},
      {30, {}, "0:Wood*15 1:Wood*50 3:Wood*50"},
      {115, {}, "0:Wood*50 1:Wood*50 2:Wood*50 3:Wood*50"},
      {116, {}, nullptr},
      {INT_MAX, {}, nullptr},
      {65, 2, "1:Wood*50 2:Wood*50 3:Wood*50"},
      {66, 2, nullptr},
      {16, 3, nullptr},  // that slot is taken
  };
  for (const auto& [count, slot, after] : cases) {
    const Uid chest = MakeChest(4);
    // The later slot is filled first, so topping up in order of creation instead of slot order
    // would give 3 Wood to slot 3 and fail the first case.
    Put(chest, Wood, 45, 3);
    Put(chest, Wood, 40, 1);
    EXPECT_EQ(service().AddItem(Wood, count, 50, chest, slot).Success, after != nullptr) << count;
    // A refused addition must leave both stacks as they were, which is why a null expectation is
    // compared with the starting contents.
    EXPECT_EQ(Contents(chest), after ? after : "1:Wood*40 3:Wood*45");
  }
}

// Two stacks with a limit of INT_MAX each have room for INT_MAX - 1 more, and an int can't hold
// the sum of both. The stack in slot 0 has no capacity component and must count as having no room,
// so all 100 go to slot 1.
TEST_F(Stacks, OfferTheirRoomWithoutOverflowAndNoneWithoutALimit) {
  const Uid chest = MakeChest(3);
  Put(chest, Wood, 1).RemoveCapacity();
  Put(chest, Wood, 1).ReplaceCapacity(INT_MAX);
  Put(chest, Wood, 1).ReplaceCapacity(INT_MAX);
  const AddItemResponse response = service().AddItem(Wood, 100, 50, chest, {});
  EXPECT_EQ(Contents(chest), "0:Wood*1 1:Wood*101 2:Wood*1");
  // When an existing stack takes everything, the response names that stack, since no new one is
  // created.
  EXPECT_EQ(response.CreateOrUpdateItemUid, At(chest, 1)->uid().Value);
}

// CanAddItem is an estimate, not a trial run of AddItem. One free slot is enough for any count,
// even 5000, and without one the whole count has to fit into a single stack: two stacks with room
// for 5 each accept 5 but not 6.
TEST_F(Stacks, AreExpectedToFitIntoAnyFreeSlotOrIntoOneStack) {
  Put(inventory_, Wood, 45);
  Put(inventory_, Wood, 45);
  Fill(inventory_, 1);
  // Slot 10 lies outside the ten slots of the inventory, so this stack must not be taken for one
  // that uses up the last free slot.
  Put(inventory_, Stone, 1, 10);  // beyond the capacity
  EXPECT_TRUE(service().CanAddItem(Wood, 5000, inventory_));
  Put(inventory_, Stone, 1);
  EXPECT_TRUE(service().CanAddItem(Wood, 5, inventory_));
  EXPECT_FALSE(service().CanAddItem(Wood, 6, inventory_));
  // Coins are accepted by a full inventory because they take no slot there.
  EXPECT_TRUE(service().CanAddItem(Coin, 6, inventory_));
  // The full inventory can't take the Pants, so the answer depends on the equipment alone: yes
  // while their place is free, no once it is taken.
  EXPECT_TRUE(service().CanEquipItemOrAddToInventory(Pants, 1));
  Put(equipment_, Pants, 1);
  EXPECT_FALSE(service().CanEquipItemOrAddToInventory(Pants, 1));
}

// The chest in the game context and its storage share one uid, which is how destroying the first
// reaches the second. The stacks follow the apple into slots 1 and 2, the inbox capacity drops
// from 5 to the 3 stacks it now holds, and the storage container goes.
TEST_F(Stacks, OfADestroyedChestWaitInTheInboxAsTheyAre) {
  GameEntity& chest = *contexts().game().CreateEntity();
  chest.AddUid(MakeChest(2));
  const Uid storage = chest.uid().Value;
  Put(inbox_, Apple, 1, 0);
  Container(inbox_).ReplaceCapacity(5);  // others were dragged out
  Put(storage, Wood, 45, 0);
  ContainerItemEntity& spear = Put(storage, WoodenSpear, 1, 1);
  spear.ReplaceDurability(3);
  Step();
  chest.isDestroyed(true);
  Step();
  EXPECT_EQ(Contents(inbox_), "0:Apple*1 1:Wood*45 2:WoodenSpear*1");
  // Read through the reference taken before the move: the spear must keep its wear and not be made
  // anew.
  EXPECT_EQ(spear.durability().Value, 3);
  EXPECT_EQ(Container(inbox_).capacity().Value, 3);
  EXPECT_EQ(GetEntityWithUid(contexts().container(), storage), nullptr);
}

// A station of type Chest makes the container with the same uid searchable. The inventory wins as
// soon as it holds the item, even with 1 Door against 5 in the chest.
TEST_F(Stacks, AreFoundInTheInventoryBeforeTheStations) {
  const Uid chest = MakeChest(2);
  CraftStationEntity* station = contexts().craftStation().CreateEntity();
  station->AddUid(chest);
  station->AddStation(Db::Stations::StationType::Chest);
  const auto& items = Get<IContainerItemService>();
  EXPECT_EQ(items.GetFirstItemFromInventoryOrChests(Door), nullptr);
  const ContainerItemEntity* stored = &Put(chest, Door, 5);
  EXPECT_EQ(items.GetFirstItemFromInventoryOrChests(Door), stored);
  const ContainerItemEntity* carried = &Put(inventory_, Door, 1);
  EXPECT_EQ(items.GetFirstItemFromInventoryOrChests(Door), carried);
}

// The order goes by the total of a stack, not by the kind or by when it was created: 50 Wood come
// before a single Coal that was made earlier. Stone is left out as no fuel, and the Gasoline
// because it belongs to the inbox.
TEST_F(Stacks, OfFuelAreSortedByWhatTheyGiveInAll) {
  const auto own = [&](Uid owner, EObjectType kind, int count) {
    GameEntity* item = contexts().game().CreateEntity();
    item->AddOwner(owner);
    item->AddObjectType(kind);
    item->AddCount(count);
    return item;
  };
  GameEntity* coal = own(inventory_, Coal, 1);
  own(inventory_, Stone, 9);
  own(inbox_, Gasoline, 9);
  GameEntity* wood = own(inventory_, Wood, 50);
  EXPECT_THAT(Get<IContainerFuelService>().GetSortedContainerFuelItems(inventory_), ElementsAre(wood, coal));
}

// Six requests go through one Step with a single free slot, slot 9. The 4 Wood take it, so the 2
// Apples fail. Neither callback runs for the invalid kind, the zero count, the unknown container
// or the coins, which is why only two entries are heard.
TEST_F(Stacks, ThatAreAskedForTellWhetherTheyArrived) {
  Fill(inventory_, 1);
  std::vector<std::string> heard;
  const auto add = [&](EObjectType kind, int count, Uid container) {
    CreateAddItemInContainer(requests(),
                             {.ObjectType = kind,
                              .Count = count,
                              .ContainerUid = container,
                              .Source = ItemToContainerSource::Loot,
                              .SuccessAction = [&](Uid stack) { heard.push_back(stack.ToString()); },
                              .FailAction = [&] { heard.push_back("failed"); }});
  };
  add(None, 1, inventory_);  // raises an error, which keeps none of the others from arriving
  add(Wood, 0, inventory_);
  add(Wood, 1, Uid(777));
  add(Wood, 4, inventory_);
  add(Apple, 2, inventory_);
  add(Coin, 25, inventory_);
  Step();

  EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("None"),
                                        "[AddItemInContainerSystem] No container with uid Uid #777"));
  EXPECT_THAT(heard, ElementsAre(At(inventory_, 9)->uid().Value.ToString(), "failed"));
  EXPECT_THAT(CoinChanges(), ElementsAre("AddToInventory/Loot 25"));
  ASSERT_EQ(contexts().signal().count(), 2u);
  const auto arrival = Arrivals().at(0);
  EXPECT_TRUE(arrival.ObjectType == Wood && arrival.AddedCount == 4 && arrival.IsInventoryOrInbox);
  EXPECT_EQ(arrival.ToContainerName, "inventory");
  EXPECT_EQ(arrival.LocationName, "Nowhere");
  const auto& failure = (*++contexts().signal().entities().begin())->signalFailAddItemToContainer().Value;
  EXPECT_TRUE(failure.ObjectType == Apple && failure.Count == 2 && failure.IsInventory);
  // Requests that raised an error must be used up too, or they would be carried out again in the
  // next frame.
  EXPECT_EQ(requests().count(), 0u);
}

// The inbox grows instead of refusing: 101 Wood become stacks of 50, 50 and 1. Coins stay a stack
// here, while in the inventory they turn into a change of the coin balance. Removing 50 brings the
// capacity from 5 down to 3.
TEST_F(Stacks, AlwaysFitIntoTheInboxWhichShrinksAgain) {
  CreateAddItemInContainer(requests(), {.ObjectType = Wood, .Count = 101, .ContainerUid = inbox_});
  CreateAddItemInContainer(requests(), {.ObjectType = Apple, .Count = 0, .ContainerUid = inbox_});
  CreateAddItemInContainer(requests(), {.ObjectType = Coin, .Count = 5, .ContainerUid = inbox_});
  Step();
  EXPECT_EQ(Contents(inbox_), "0:Wood*50 1:Wood*50 2:Wood*1 3:Coin*5");
  EXPECT_EQ(Container(inbox_).capacity().Value, 5);

  service().RemoveItem(Wood, 50, inbox_, ItemFromContainerSource::Drop);
  Step();
  EXPECT_EQ(Container(inbox_).capacity().Value, 3);
}

// RemoveItem only leaves a request, even for a count of 0. Two removals of 4 in the same frame
// must add up to 8 of the 10 Wood, the second going on where the first stopped, so slot 0 empties
// and slot 1 keeps 2.
TEST_F(Stacks, GiveEachItemToOneRemovalOnly) {
  Put(inventory_, Wood, 5);
  Put(inventory_, Wood, 5);
  service().RemoveItem(Wood, 0, inventory_, ItemFromContainerSource::Craft);
  EXPECT_EQ(requests().count(), 1u);
  service().RemoveItem(Wood, 4, inventory_, ItemFromContainerSource::Craft);
  service().RemoveItem(Wood, 4, inventory_, ItemFromContainerSource::Craft);
  Step();
  EXPECT_EQ(Contents(inventory_), "1:Wood*2");

  // Asking for 9 when 2 are left takes those 2 and does not fail.
  service().RemoveItem(Wood, 9, inventory_, ItemFromContainerSource::Craft);
  Step();
  EXPECT_EQ(contexts().containerItem().count(), 0u);
}

// The first Step leaves all 4 keys in place and the second spends 3, emptying slot 0 and leaving 1
// in slot 1. Code that counts keys right after the request still sees the old number.
TEST_F(Stacks, OfKeysAreSpentAFrameLater) {
  Put(inventory_, DropContainerKey, 2);
  Put(inventory_, DropContainerKey, 2);
  Request().AddSubtractKeys(3);
  Step();
  EXPECT_EQ(service().GetCurrentItemCountInContainerByType(DropContainerKey, inventory_), 4);
  Step();
  EXPECT_EQ(Contents(inventory_), "1:DropContainerKey*1");
}

// Half of the stack, rounded down, moves out: of 3 spears 1 goes to slot 0 and 2 stay. The wear
// stays with the old stack, and the new one starts at full durability.
TEST_F(Stacks, SplitIntoTheLowestFreeSlot) {
  const auto split = [&](const ContainerItemEntity& stack) {
    Request().AddSplitItemInContainer(stack.uid().Value, stack.inContainer().Uid);
    Step();
  };
  const Uid chest = MakeChest(3);
  ContainerItemEntity& spears = Put(chest, WoodenSpear, 3, 2);
  spears.ReplaceDurability(1);
  split(spears);
  EXPECT_EQ(Contents(chest), "0:WoodenSpear*1 2:WoodenSpear*2");
  EXPECT_EQ(At(chest, 0)->capacity().Value, 3);
  EXPECT_EQ(At(chest, 0)->durability().Value, spears.maxDurability().Value);

  // A stack of one can't be split; the request is dropped without an alert, unlike the one that
  // finds no free slot.
  split(*At(chest, 0));
  EXPECT_EQ(Contents(chest), "0:WoodenSpear*1 2:WoodenSpear*2");
  EXPECT_THAT(alerts_, IsEmpty());
  Fill(chest);
  split(spears);
  EXPECT_EQ(spears.count().Value, 2);
  EXPECT_THAT(alerts_, ElementsAre("No free space"));
}

// The chest without slots refuses the Coal, so the craft slot must keep it and no signal may go
// out. After the arrival in the inventory the slot is cleared, yet the signal still carries kind
// and count, so these have to be read before the clearing.
TEST_F(Stacks, LeaveTheirCraftSlotOnlyWhenTheyHaveArrived) {
  CraftStationEntity* station = contexts().craftStation().CreateEntity();
  station->AddUid(UidGenerator::Next());
  station->AddStation(Db::Stations::StationType::Bonfire);
  CraftSlotEntity* slot = contexts().craftSlot().CreateEntity();
  slot->AddUid(UidGenerator::Next());
  slot->AddInContainer(station->uid().Value);
  slot->AddIndex(2);
  slot->AddObjectType(Coal);
  slot->AddCount(3);
  slot->AddCoins(5);
  slot->isCompleted(true);
  const auto& taken = Record<Game::Signals::SignalTakeCraftedItem>();
  const auto takeInto = [&](Uid container) {
    CreateAddItemInContainer(requests(), {.ObjectType = Coal, .Count = 3, .ContainerUid = container})
        ->AddCraftItemOver(slot->uid().Value);
    Step();
  };

  takeInto(MakeChest(0));
  EXPECT_TRUE(slot->hasObjectType() && taken.empty());
  takeInto(inventory_);
  EXPECT_FALSE(slot->hasObjectType() || slot->hasCount() || slot->hasCoins() || slot->isCompleted());
  ASSERT_EQ(taken.size(), 1u);
  EXPECT_TRUE(taken[0].CraftSlotIndex == 2 && taken[0].StationType == Db::Stations::StationType::Bonfire &&
              taken[0].ItemType == Coal && taken[0].ItemCount == 3);
}

// MakesRoom opens new slots where a plain request would fail. They have to lie behind the last
// stack and not behind the capacity: counting from the capacity of 1 would put the Bandage on top
// of the RadioTablet in slot 1.
TEST_F(Stacks, ThatAMissionSendsForFindRoomInAFullCrate) {
  const Uid crate = MakeChest(1);
  Put(crate, Stone, 1);
  Put(crate, RadioTablet, 1, 1);  // beyond the capacity that a saved game has again
  for (const EObjectType type : {Bandage, Gasoline}) {
    CreateAddItemInContainer(requests(),
                             {.ObjectType = type, .Count = 1, .ContainerUid = crate, .MakesRoom = true});
  }
  Step();
  EXPECT_EQ(Contents(crate), "0:Stone*1 1:RadioTablet*1 2:Bandage*1 3:Gasoline*1");
}

// The 10 Wood need the 5 left in slot 0 and a new slot, the Apple needs one more, so two slots are
// too few and even the coins are held back. With a third slot everything arrives, and the coins
// come as one change of 3 + 4 = 7. The callback reports both outcomes.
TEST_F(Stacks, OfRewardsArriveAllOrNotAtAll) {
  const Uid chest = MakeChest(2);
  Put(chest, Wood, 45);
  std::vector<bool> results;
  const auto reward = [&] {
    constexpr auto object = Db::Reward::ERewardType::Object;
    contexts().action().CreateEntity()->AddAddAllRewardsInContainer(
        {{object, Coin, 3}, {object, Wood, 10}, {object, Coin, 4}, {object, Apple, 1}}, chest,
        ItemToContainerSource::Iap, {}, [&](bool added) { results.push_back(added); });
    Step();
  };

  reward();
  EXPECT_EQ(Contents(chest), "0:Wood*45");
  EXPECT_THAT(CoinChanges(), IsEmpty());
  service().AddNewSlots(chest, 1);
  reward();
  EXPECT_EQ(Contents(chest), "0:Wood*50 1:Wood*5 2:Apple*1");
  EXPECT_THAT(CoinChanges(), ElementsAre("AddToInventory/Iap 7"));
  EXPECT_THAT(results, ElementsAre(false, true));
}

// Exactly half is still allowed: 5 of 10 slots is fine, 6 is too many. The same 5 stacks overload
// him at 9 slots and not at 10, so a change of capacity has to update the flag as well.
TEST_F(Stacks, OverloadThePlayerFromMoreThanHalfOfHisSlots) {
  Fill(inventory_, 5);
  Step();
  EXPECT_FALSE(Player().isOverloaded());
  Put(inventory_, Apple, 1);
  Step();
  EXPECT_TRUE(Player().isOverloaded());
  service().RemoveItem(Apple, 1, inventory_, ItemFromContainerSource::Use);
  Step(2);
  EXPECT_FALSE(Player().isOverloaded());
  for (const int slots : {9, 10}) {
    Container(inventory_).ReplaceCapacity(slots);
    Step();
    EXPECT_EQ(Player().isOverloaded(), slots == 9);
  }
}

}  // namespace
