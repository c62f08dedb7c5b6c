/*
 * Checks what selecting, dragging and dropping do to stacks in ordinary containers, equipment,
 * door locks and fuel slots. Most drops go through DragAndDrop of the base fixture and take effect
 * with the next Step. The door and fuel tests build a strategy themselves and call it directly, so
 * its effect is there at once. The fixture also replaces the drawing of a dragged slot with an
 * object that remembers which stack is shown.
 */
#include "actions/generated/action_context.h"
#include "actions/generated/add_item_from_container_to_fuel_slot_component.h"
#include "core/uid_generator.h"
#include "inventory/drop_slot_strategies.h"
#include "inventory/generated/container_item_selected_item_listener.h"
#include "inventory_test.h"
#include "ui/drag_slot_handler.h"

namespace {

using namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy;

class Slots : public InventoryTest {
 protected:
  struct Image final : IDragSlotHandler {
    void DrawSlot(const ContainerItemEntity& entity, const types::Vector3&) override { shown = &entity; }
    void HideSlot() override { shown = nullptr; }
    const ContainerItemEntity* shown = nullptr;
  };

  Slots() { Fake<IDragSlotHandler>(image_); }

  Image image_;
};

TEST_F(Slots, HaveOneSelectionInEachContainerWhichIsHeardOfEveryTime) {
  struct View final : IContainerItemSelectedItemListener {
    void OnSelectedItem(ContainerItemEntity*) override { ++selections; }
    int selections = 0;
  } view;
  ContainerItemEntity& wood = Put(inventory_, Wood, 1);
  ContainerItemEntity& apple = Put(inventory_, Apple, 1);
  ContainerItemEntity& elsewhere = Put(MakeChest(1), Wood, 1);
  apple.AddContainerItemSelectedItemListener(&view);
  // The empty Uid comes last and must not undo the selections before it. Wood and the other
  // chest's stack lie in different containers, so both stay selected.
  for (Uid uid : {elsewhere.uid().Value, wood.uid().Value, Uid::Empty}) CreateSelectSlot(requests(), uid);
  Request().AddSelectItemInContainer(Apple, inventory_);
  Step();
  // Selecting by kind takes one frame more than selecting by Uid, so the apple takes over only
  // after the next step.
  EXPECT_TRUE(wood.isSelectedItem() && !apple.isSelectedItem());
  Step();
  EXPECT_TRUE(!wood.isSelectedItem() && apple.isSelectedItem() && elsewhere.isSelectedItem());

  // The apple is selected already, yet its listener must hear of it again, which makes two calls.
  CreateSelectSlot(requests(), apple.uid().Value);
  CreateUnselectSlot(requests(), elsewhere.uid().Value);
  Step();
  EXPECT_EQ(view.selections, 2);
  EXPECT_FALSE(elsewhere.isSelectedItem());
}

TEST_F(Slots, MoveMergeOrSwapWhatIsDroppedOnThem) {
  const struct {
    bool fromLoot;
    int slot;
    const char* source;
    const char* target;
  } cases[] = {
      {false, 0, "", "0:Apple*4 1:Apple*3 2:Apple*8 3:Wood*1"},
      {false, 1, "", "1:Apple*7 2:Apple*8 3:Wood*1"},
      {false, 2, "0:Apple*2", "1:Apple*3 2:Apple*10 3:Wood*1"},
      {false, 3, "0:Wood*1", "1:Apple*3 2:Apple*8 3:Apple*4"},
      {true, 3, "0:Apple*4", "1:Apple*3 2:Apple*8 3:Wood*1"},
  };
  // Each round drops 4 apples on a target of 3 apples, 8 apples and 1 wood. Slot 0 takes them
  // whole, slot 1 makes 3 + 4 = 7, and slot 2 takes 2 up to its limit of 10 and leaves 2. Slot 3
  // swaps with the wood if the apples come from a chest, but refuses them if they come from loot.
  for (const auto& [fromLoot, slot, sourceAfter, targetAfter] : cases) {
    const Uid source = fromLoot ? MakeDropContainer() : MakeChest(1), target = MakeChest(4);
    Put(target, Apple, 3, 1);
    Put(target, Apple, 8, 2);
    Put(target, Wood, 1, 3);
    DragAndDrop(Put(source, Apple, 4), target, slot);
    Step();
    EXPECT_EQ(Contents(source), sourceAfter);
    EXPECT_EQ(Contents(target), targetAfter);
    // The selection follows the drop one frame later, and a refused drop brings none.
    Step();
    EXPECT_EQ(At(target, slot)->isSelectedItem(), !fromLoot);
  }
  // Five drops, but a single arrival to report.
  ASSERT_EQ(Arrivals().size(), 1u);
  EXPECT_TRUE(Arrivals()[0].Source == ItemToContainerSource::OtherContainer && Arrivals()[0].AddedCount == 4);
}

// Missions count what is reported.
TEST_F(Slots, ReportWhatIsPouredOutOfLootAsFarAsItIs) {
  const Uid box = MakeDropContainer();
  const ContainerItemEntity& apples = Put(box, Apple, 4, 0);
  Put(box, Apple, 1, 1);
  Put(inventory_, Apple, 7);
  // The inventory has room for 10 - 7 = 3 of the 4 apples, so 3 are reported and 1 stays in the
  // box.
  DragAndDrop(apples, inventory_, 0);
  Step();
  // Pours the last apple onto its neighbour in the same box, which is no arrival and must add no
  // report.
  DragAndDrop(apples, box, 1);
  Step();
  const auto arrivals = Arrivals();
  ASSERT_EQ(arrivals.size(), 1u);
  EXPECT_TRUE(arrivals[0].ObjectType == Apple && arrivals[0].AddedCount == 3);
  EXPECT_TRUE(arrivals[0].Source == ItemToContainerSource::DropContainer && arrivals[0].IsInventoryOrInbox);
}

TEST_F(Slots, TurnCoinsIntoBalanceExceptTheirOwn) {
  const Uid box = MakeDropContainer();
  const ContainerItemEntity& coins = Put(box, Coin, 30);
  DragAndDrop(coins, box, 0);
  Step();
  EXPECT_THAT(CoinChanges(), IsEmpty());
  // Coins fit no equipment slot, but dropping them outside their own slot still turns all 30 into
  // balance and removes the stack.
  DragAndDrop(coins, equipment_, 3);
  Step();
  EXPECT_THAT(CoinChanges(), ElementsAre("DropSlot/- 30"));
  EXPECT_EQ(contexts().containerItem().count(), 0u);
}

TEST_F(Slots, ForgetADragThatEndedNowhere) {
  const Uid chest = MakeChest(2);
  const ContainerItemEntity& first = Put(chest, Wood, 1);
  CreateSelectSlot(requests(), first.uid().Value);
  CreateDragSlot(requests(), first.uid().Value, {});
  Step();
  EXPECT_EQ(image_.shown, &first);
  // Ends the drag without a slot to drop on. Nothing of it may linger, or the next drop could move
  // the wood as well as the apple.
  CreateEndDragContainerSlot(requests());
  Step();
  EXPECT_EQ(image_.shown, nullptr);

  DragAndDrop(Put(inventory_, Apple, 1), inventory_, 5);
  Step();
  EXPECT_EQ(Contents(chest), "0:Wood*1");
  EXPECT_EQ(Contents(inventory_), "5:Apple*1");
}

TEST_F(Slots, RefuseADropWhenTheSlotOrTheStackWasTakenInThatFrame) {
  const Uid box = MakeDropContainer();
  const ContainerItemEntity& apples = Put(box, Apple, 2);
  DragAndDrop(apples, inventory_, 0);
  // Filed after the drop but carried out before it, so slot 0, empty when the drop was filed, is
  // taken. The drop is refused and not merged.
  CreateAddItemInContainer(requests(), {.ObjectType = Apple, .Count = 1, .ContainerUid = inventory_});
  Step();
  EXPECT_EQ(Contents(inventory_), "0:Apple*1");

  DragAndDrop(apples, inventory_, 0);
  // Taking everything moves the 2 apples first, which makes 1 + 2 = 3. The drop then finds its
  // stack gone and must not add them again.
  Request().AddTakeAllItemsFromContainer(box);
  Step();
  EXPECT_EQ(Contents(inventory_), "0:Apple*3");
}

TEST_F(Slots, OfADoorTakeWhatTheyLackAndStayWhenEmpty) {
  // A bare Uid without a container entity, so the stacks put there name their slots themselves.
  const Uid door = UidGenerator::Next();
  ContainerItemEntity& lock = Put(door, DropContainerKey, 0, 1);
  lock.ReplaceCapacity(3);
  lock.isDoorLockSlot(true);
  // A lock slot has to outlive the frame with a count of 0.
  Step();
  DoorLockedDropSlotStrategy strategy(contexts().containerItem());
  ContainerItemEntity& keys = Put(inventory_, DropContainerKey, 5);
  // The wood is refused as the wrong kind, and the keys below because their target, though it
  // holds keys, is not marked as a lock slot.
  strategy.MoveItemToSlot(Put(inventory_, Wood, 5), door, lock.uid().Value, -1);
  strategy.MoveItemToSlot(keys, door, Put(door, DropContainerKey, 1, 2).uid().Value, -1);
  EXPECT_EQ(Contents(door), "1:DropContainerKey*0 2:DropContainerKey*1");
  // The lock takes 3 of the 5 keys in the first round. It is full in the second, so 2 keys remain.
  for (int drop = 0; drop < 2; ++drop) strategy.MoveItemToSlot(keys, door, lock.uid().Value, -1);
  EXPECT_TRUE(lock.count().Value == 3 && keys.count().Value == 2);
}

TEST_F(Slots, ForFuelAskOnlyForWhatBurns) {
  FuelDropSlotStrategy strategy(contexts().action());
  ContainerItemEntity& wood = Put(inventory_, Wood, 1);
  strategy.MoveItemToSlot(wood, Uid::Empty, Uid(99), 0);
  EXPECT_EQ(contexts().action().count(), 0u);
  // Having fuel is what makes the same wood acceptable; without it the strategy filed no request.
  wood.AddFuel(2);
  strategy.MoveItemToSlot(wood, Uid::Empty, Uid(99), 0);
  const auto& request = contexts().action().entities().First()->addItemFromContainerToFuelSlot();
  EXPECT_TRUE(request.ContainerSlotUid == wood.uid().Value && request.FuelSlotUid == Uid(99));
}

}  // namespace
