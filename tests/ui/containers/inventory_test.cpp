// The inventory with its buttons, and the equipment beside it.

#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "actions/generated/placement_mode_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/item_in_hands_component.h"
#include "inventory/container_requests.h"
#include "screens_fixture.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/player_action_context.h"
#include "ui/containers/drag_view.h"
#include "ui/containers/equipment.h"
#include "ui/dialogs/item_info.h"

namespace {

TEST_F(ContainerScreens, ButtonsSuitTheSelectedStack) {
  // Use belongs to what can be eaten, PutOn to what is worn and Placement to what is set up in the
  // world. Split needs at least two of a kind.
  const struct {
    Db::EObjectType kind;
    int count;
    const char* buttons;
  } cases[] = {{Apple, 1, "Use Drop"},
               {Apple, 2, "Use Split Drop"},
               {Wood, 1, "Drop"},
               {FootballHelmet, 1, "PutOn Drop"},
               {Workbench, 1, "Placement Drop"}};
  int slot = 0;
  for (const auto& each : cases) Put(inventory_, slot++, each.kind, each.count);
  Open("Equipment");
  EXPECT_EQ(Buttons(), "");

  slot = 0;
  for (const auto& each : cases) {
    // The number grows before it is used, because cells are named from 1, while the loop above
    // filled slots from 0.
    Tap("Bag " + std::to_string(++slot));
    EXPECT_EQ(Buttons(), each.buttons) << "in cell " << slot;
  }

  Tap("Close");
  Open("Equipment");
  // The last choice must not outlive the window, so it opens again without buttons.
  EXPECT_EQ(Buttons(), "");
}

TEST_F(ContainerScreens, FullInventoryOffersASplitOnlyWhileAnotherStackHasRoom) {
  Put(inventory_, 0, Apple, 4);
  ContainerItemEntity& other = Put(inventory_, 1, Apple, 10);
  // This fills all ten slots. A split would need a free slot or another stack of apples with room,
  // and the other one is full at 10.
  for (int slot = 2; slot < 10; ++slot) Put(inventory_, slot, Wood, 1);
  Open("Equipment");
  Tap("Bag 1");
  EXPECT_EQ(Buttons(), "Use Drop");

  // One apple fits there now, so there is somewhere for a part of the stack to go.
  other.ReplaceCount(9);
  Tap("Bag 1");
  EXPECT_EQ(Buttons(), "Use Split Drop");
}

TEST_F(ContainerScreens, SplitsEatsAndThrowsAway) {
  AttributeEntity& body = *contexts().attribute().playerEntity();
  body.ReplaceHunger(20);
  // What an apple is worth is read from the item itself, so the test holds when the table changes.
  const float meal = Put(inventory_, 0, Apple, 2).hunger().Value;
  Put(inventory_, 3, Wood, 30);
  Open("Equipment");

  Tap("Apple");
  // Two apples become one and one, and the new stack takes the first free slot. The selected one
  // is now single and can't be split again.
  Tap("Split");
  EXPECT_EQ(Shown<InventoryView>(), "0:Apple*1 1:Apple*1 3:Wood*30");
  EXPECT_EQ(Buttons(), "Use Drop");

  // Two fingers use the same last apple. It may be eaten only once, and the use must not pass on
  // to the apple in slot 1.
  for (const int finger : {0, 1}) pointers().Press(PlaceOf("[InventoryView] Button - Use"), finger);
  for (const int finger : {0, 1}) pointers().Release(finger);
  Step(4);
  EXPECT_EQ(Shown<InventoryView>(), "1:Apple*1 3:Wood*30");
  // The tolerance leaves room for the hunger that goes on draining during these frames.
  EXPECT_NEAR(body.hunger().Value, 20 + meal, 0.1);
  EXPECT_EQ(contexts().playerAction().count(), 0u) << "the report of the meal is used up";
  EXPECT_EQ(Buttons(), "");

  Tap("Wood");
  Tap("Button - Drop");
  // The question names the kind and the number, which is what the player agrees to.
  EXPECT_THAT(touch_screen::Look(engine::Device::Current()).texts,
              testing::Contains(testing::EndsWith("Wood, 30")));
  Tap("[ConfirmationView] Button - Close");
  EXPECT_EQ(Shown<InventoryView>(), "1:Apple*1 3:Wood*30");
  // Drop is let go first and asks about the wood, then the other finger chooses the apple. The
  // answer may not hit the apple, which was not asked about, nor the wood, which is no longer
  // chosen.
  pointers().Press(PlaceOf("[InventoryView] Button - Drop"), 0);
  pointers().Press(PlaceOf("Bag 2"), 1);
  for (const int finger : {0, 1}) pointers().Release(finger);
  Step(4);
  Tap("[ConfirmationView] Button - Confirm");
  EXPECT_EQ(Shown<InventoryView>(), "1:Apple*1 3:Wood*30") << "he was asked about the wood";
  Tap("Wood");
  Tap("Button - Drop");
  Tap("[ConfirmationView] Button - Confirm");
  EXPECT_EQ(Shown<InventoryView>(), "1:Apple*1");
  EXPECT_EQ(Buttons(), "");
}

TEST_F(ContainerScreens, PlacingClosesTheScreenAndLetsEnemiesMoveAgain) {
  Put(inventory_, 0, Workbench, 1);
  Open("Equipment");
  EXPECT_TRUE(contexts().game().isGamePaused());
  EXPECT_TRUE(camera_.isBlurred);

  Tap("Bag 1");
  Tap("Placement");
  // The mode has to know what is being placed, since the screen with the selection is gone by
  // then.
  EXPECT_EQ(contexts().input().placementMode().PlaceObjectType, Workbench);
  EXPECT_THAT(Windows(), IsEmpty());
  EXPECT_FALSE(contexts().game().isGamePaused());
  EXPECT_FALSE(camera_.isBlurred);
}

TEST_F(ContainerScreens, DraggingMovesMergesAndSwapsWithinTheCapacity) {
  Put(inventory_, 0, Apple, 7);
  Put(inventory_, 1, Apple, 7);
  Put(inventory_, 2, Wood, 5);
  Open("Equipment");

  // The target is slot 9, and the buttons afterwards show that the selection has gone along with
  // the stack.
  Drag("Bag 1", "Bag 10");
  EXPECT_EQ(Shown<InventoryView>(), "1:Apple*7 2:Wood*5 9:Apple*7");
  EXPECT_EQ(Buttons(), "Use Split Drop");
  // Seven and seven make 14. The target fills up to 10 and the other 4 stay where they were.
  Drag("Bag 2", "Bag 10");
  EXPECT_EQ(Shown<InventoryView>(), "1:Apple*4 2:Wood*5 9:Apple*10");
  // Different kinds can't be joined, so the two stacks change places.
  Drag("Bag 2", "Bag 3");
  EXPECT_EQ(Shown<InventoryView>(), "1:Wood*5 2:Apple*4 9:Apple*10");

  // Cell 12 is past the ten slots the player has, so the stack returns to its own.
  Drag("Bag 2", "Bag 12");
  // Slot 0 is empty by now, and a drag from it must neither move nor swap anything.
  Drag("Bag 1", "Bag 5");
  EXPECT_EQ(Shown<InventoryView>(), "1:Wood*5 2:Apple*4 9:Apple*10");
}

TEST_F(ContainerScreens, DraggedStackFollowsTheFingerUntilTheWindowCloses) {
  const ContainerItemEntity& apples = Put(inventory_, 0, Apple, 7);
  Open("Equipment");
  const SlotView& picture = *Get<DragView>().Slot;

  pointers().Press(PlaceOf("Bag 1"));
  // The picture's position counts from the middle of a screen 1920 by 1080, so 1060 less 960 gives
  // 100 and 740 less 540 gives 200.
  pointers().Move({1060, 740});
  Play(1);
  EXPECT_THAT(Windows(), ElementsAre("Equipment")) << "a drag is no long press";
  EXPECT_TRUE(picture.object().ActiveInHierarchy());
  EXPECT_EQ(picture.Count->text(), "7");
  EXPECT_NEAR(picture.object().position().x, 100, 0.01);
  EXPECT_NEAR(picture.object().position().y, 200, 0.01);

  // The window is closed by another finger in the middle of the drag, so the release that would
  // end it comes when the window is gone.
  pointers().Press(PlaceOf("[CloseView] Button - Close"), 1);
  pointers().Release(1);
  pointers().Release();
  Step(2);
  Open("Equipment");
  // The picture, the mark on the item and its selection must all be cleared by the closing, or the
  // next opening would begin inside the old drag.
  EXPECT_FALSE(picture.object().ActiveInHierarchy());
  EXPECT_FALSE(apples.isTemp());
  EXPECT_FALSE(apples.isSelectedItem());
}

TEST_F(ContainerScreens, DraggedStackLeavesTheFingerWhenItsSlotGoes) {
  const Uid inbox = GetInboxUid(contexts().container());
  CreateAddItemInContainer(contexts().containerAction(),
                           {.ObjectType = Apple, .Count = 1, .ContainerUid = inbox});
  Open("Inbox");
  const SlotView& picture = *Get<DragView>().Slot;
  pointers().Press(PlaceOf("Inbox 1"));
  pointers().Move({1060, 740});
  Step(2);
  EXPECT_TRUE(picture.object().ActiveInHierarchy());

  // Taking all moves the stack out from under the drag. The picture has to go at once, while the
  // first finger is still down.
  pointers().Press(PlaceOf("[InboxView] Button - TakeAll"), 1);
  pointers().Release(1);
  Step(3);
  EXPECT_EQ(Shown<InventoryView>(), "0:Apple*1");
  EXPECT_FALSE(picture.object().ActiveInHierarchy());
  pointers().Release();
}

TEST_F(ContainerScreens, PlusBuysOneSlotUntilAllAreBought) {
  // Two slots short of the largest size of 25, so both purchases can be followed to the end.
  Container(inventory_).ReplaceCapacity(23);
  Put(inventory_, 0, Wood, 5);
  Open("Equipment");
  const InventoryView& view = Get<InventoryView>();

  for (const int bought : {24, 25}) {
    Tap("CellPlus");
    Tap("[ActionView] Button - ShowAd");
    ad_.request.GetListener().CompleteListener.Get()->HandleComplete();
    Step(3);
    EXPECT_EQ(view.GetInventorySlots(), bought);
    EXPECT_THAT(Windows(), ElementsAre("Equipment"));
  }
  // There is nothing more to buy, so no cell may carry the plus.
  EXPECT_THAT(view.GetItems<ContainerItemExpandableSlot>([](const auto& slot) { return slot.IsPlus; }),
              IsEmpty());
  // The slot that was bought last can be used like the others.
  Drag("Bag 1", "Bag 25");
  EXPECT_EQ(Shown(view), "24:Wood*5");
}

TEST_F(ContainerScreens, StackBehindThePlusCanBeUsedAndTakenAwayButNothingPutThere) {
  // Slots 0 to 8 are filled and 9 stays free. Slot 10 is the first past the capacity of ten, and
  // that is where the plus stands.
  for (int slot = 0; slot < 9; ++slot) Put(inventory_, slot, Wood, 5);
  Put(inventory_, 10, Apple, 2);
  Open("Equipment");
  Tap("Bag 11");
  EXPECT_EQ(Buttons(), "Use Split Drop");
  // The stack lies over the plus and takes the touches meant for its cell.
  EXPECT_FALSE(CanPress("CellPlus"));

  Drag("Bag 11", "Bag 10");
  // The way out was open but the way back is not, so the apples stay in slot 9 and the plus can be
  // pressed again.
  Drag("Bag 10", "Bag 11");
  EXPECT_THAT(Shown<InventoryView>(), testing::EndsWith(" 9:Apple*2"));
  Tap("CellPlus");
  EXPECT_THAT(Windows(), ElementsAre("ActionForAd", "Equipment"));
}

TEST_F(ContainerScreens, InventoryThatHasOutgrownItsMaximumShowsEveryStack) {
  Container(inventory_).ReplaceCapacity(27);
  // This slot is past both the capacity of 27 and the largest size that can be bought.
  Put(inventory_, 29, Wood, 5);
  Open("Equipment");
  EXPECT_EQ(Shown<InventoryView>(), "29:Wood*5");
  // The count of slots stays at the capacity, although 30 cells are laid out so that the one at
  // slot 29 can be reached.
  EXPECT_EQ(Get<InventoryView>().GetInventorySlots(), 27);
  for (int cell = 1; cell <= 30; ++cell) EXPECT_TRUE(CanPress("Bag " + std::to_string(cell))) << cell;
}

TEST_F(ContainerScreens, LongPressTellsOfAnItemUntilTheFingerLeaves) {
  Put(inventory_, 0, Apple, 1);
  Put(inventory_, 14, Wood, 1);
  Open("Equipment");

  // The second cell is past the capacity of ten. Its stack must tell of itself like any other.
  const std::pair<const char*, const char*> cases[] = {{"Bag 1", "Apple"}, {"Bag 15", "Wood"}};
  for (const auto& [cell, title] : cases) {
    pointers().Press(PlaceOf(cell));
    // At 0.7 seconds nothing opens, and at 0.9 the popup is there, so the limit lies in between.
    Play(0.7);
    EXPECT_THAT(Windows(), ElementsAre("Equipment"));
    Play(0.2);
    EXPECT_THAT(Windows(), ElementsAre("ItemInfo", "Equipment"));
    EXPECT_EQ(Get<Game::Ui::ItemInfoView>().TextItemCaption->text(), title);
    pointers().Release();
    Step();
    EXPECT_THAT(Windows(), ElementsAre("Equipment")) << cell;
  }
}

TEST_F(ContainerScreens, ItemPopupThatASecondFingerCoveredGoesWithItsOwn) {
  Put(inventory_, 0, Apple, 1);
  Open("Equipment");
  pointers().Press(PlaceOf("Bag 1"));
  Play(1);
  // While the first finger holds the popup open, a second one taps the cell with the plus, and the
  // offer opens over it.
  pointers().Press(PlaceOf("Bag 11"), 1);
  Step(3);
  pointers().Release(1);
  pointers().Release();
  Step();
  ASSERT_EQ(Windows().size(), 3u) << "The offer of a slot stays";

  // Taking the offer away must uncover the equipment. The finger that held the popup has left, so
  // the popup may not come back into sight.
  SimpleUi::BackWindow(GameScene().signals(), SimpleUi::EWindowLayer::Local);
  EXPECT_THAT(Windows(), ElementsAre("Equipment"));
}

TEST_F(ContainerScreens, WearsOneItemByButtonOrByDraggingOntoItsOwnSlot) {
  // The raised capacity lets three spears lie in one slot, so that wearing can be seen to take
  // just one.
  Put(inventory_, 0, StoneSpear, 3).ReplaceCapacity(3);
  const ContainerItemEntity& helmet = Put(inventory_, 1, FootballHelmet, 1);
  Put(inventory_, 2, BaseballBat, 1);
  Open("Equipment");

  // The slot for boots refuses a helmet, and nothing is worn yet.
  Drag("Bag 2", "Boots");
  EXPECT_EQ(Shown<EquipmentView>(), "");
  Drag("Bag 2", "Head");
  EXPECT_TRUE(helmet.isEquipped());
  Tap("Bag 1");
  // One spear goes into the hand and two stay behind in slot 0.
  Tap("PutOn");
  EXPECT_EQ(Shown<EquipmentView>(), "0:StoneSpear 1:FootballHelmet");
  EXPECT_EQ(Shown<InventoryView>(), "0:StoneSpear*2 2:BaseballBat*1");
  EXPECT_TRUE(Player().hasItemInHands());
  Tap("Bag 1");
  EXPECT_EQ(Buttons(), "Split Drop") << "one of them is worn already";

  Tap("Bag 3");
  // The bat takes the place of the spear, which goes to slot 2, where the bat had been.
  Tap("PutOn");
  Drag("Head", "Bag 5");
  EXPECT_EQ(Shown<EquipmentView>(), "0:BaseballBat");
  EXPECT_EQ(Shown<InventoryView>(), "0:StoneSpear*2 2:StoneSpear*1 4:FootballHelmet*1");
  EXPECT_FALSE(helmet.isEquipped());
  // A slot that has been emptied shows its own picture again.
  EXPECT_TRUE(
      Get<EquipmentView>().GetItem(Db::Objects::EEquipmentType::Head).Value->EmptyIcon->IsActiveAndEnabled());
}

TEST_F(ContainerScreens, ToolStaysInHandWhileItChangesPlacesInTheBag) {
  const Uid axe = Put(inventory_, 0, Axe, 1).uid().Value;
  Open("Equipment");
  // The axe is taken in hand by a request and not through the window, so it goes on lying in the
  // bag.
  contexts().action().CreateEntity()->AddEquipItem(axe);
  Drag("Bag 1", "Bag 2");
  ASSERT_TRUE(Player().hasItemInHands());
  // The move changes only the slot. If it counted as taking the item away, the hands would be
  // empty now.
  EXPECT_EQ(Player().itemInHands().ItemUid, axe);
}

TEST_F(ContainerScreens, EquipmentHasASlotForEveryTypeInTheOrderOfTheTypes) {
  const IEquipmentView& view = Get<IEquipmentView>();
  ASSERT_EQ(view.EquipmentSlotsCount(), 7);
  // The types run from 1 to 7 and the slots from 0 to 6, so every type has the slot one below its
  // own number.
  for (int type = 1; type <= 7; ++type)
    EXPECT_EQ(view.GetItem(static_cast<Db::Objects::EEquipmentType>(type)).Index, type - 1);
  EXPECT_THAT([&] { view.GetItem(Db::Objects::EEquipmentType::None); },
              testing::ThrowsMessage<types::Error>("[EquipmentView] No slot with type: None"));
}

TEST_F(ContainerScreens, CameraFollowsTheCharacterWhoIsTurnedByDraggingUntilTheNextOpening) {
  Player().ReplacePosition({3, 0, 4});
  Player().ReplaceRotation(types::Quaternion::FromEuler({0, 90, 0}));
  // The stand is set up after the player has been moved and turned, so that it starts from that
  // place and angle.
  Get<EquipmentViewController>().InitializeUi();
  Open("Equipment");
  const engine::SceneObject& stand = *Get<EquipmentView>().object().FindByName("Camera stand");

  Do("drag \"Character\" 90 0");
  EXPECT_LT(Distance(stand.position(), {3, 0, 4}), 0.01);
  // The turn starts from the character's own 90 degrees and adds the 90 of the drag, times 10,
  // times the length of a frame.
  EXPECT_NEAR(stand.rotation().ToEuler().y, 90 + 90 * 10 * FrameSeconds, 0.1);

  Tap("Close");
  Open("Equipment");
  // Opening the window again drops the turn and goes back to the way the character faces.
  EXPECT_NEAR(stand.rotation().ToEuler().y, 90, 0.1);
}

TEST_F(ContainerScreens, SlotFollowsWearAndShowsFuelOnlyWhenAsked) {
  ContainerItemEntity& spear = Put(inventory_, 0, StoneSpear, 1);
  Put(inventory_, 1, Wood, 1).ReplaceFuel(7.6f);
  Open("Equipment");
  const auto slots = Get<InventoryView>().GetItems<ContainerItemLinkableItemSlot>();

  spear.ReplaceMaxDurability(40);
  spear.ReplaceDurability(10);
  Step();
  // A wear of 10 out of 40 fills a quarter of the bar.
  EXPECT_FLOAT_EQ(slots[0]->ImageDurability->fillAmount(), 0.25);
  // Wood has no durability, so its bar is hidden and not shown as empty.
  EXPECT_FALSE(slots[1]->Durability->ActiveSelf());

  // The item has fuel, but the slot keeps quiet about it until it is told to show it. Then 7.6 is
  // rounded to 8.
  EXPECT_FALSE(slots[1]->FuelFrame->IsActiveAndEnabled());
  slots[1]->SetShowFuel(true);
  EXPECT_TRUE(slots[1]->FuelFrame->IsActiveAndEnabled());
  EXPECT_EQ(slots[1]->TextFuelCount->text(), "8");
}

}  // namespace
