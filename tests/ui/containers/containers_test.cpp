// Chests, the inbox and drop containers, and the parts that none of the game's windows has.

#include "core/db/items/objects.h"
#include "ecs/collector.h"
#include "game_model/generated/coins_component.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_capacity_listener.h"
#include "screens_fixture.h"
#include "survival/generated/attribute_context.h"
#include "ui/containers/buttons/container_handlers.h"
#include "ui/containers/cells/cell_grid.h"
#include "ui/containers/cells/item_grid.h"

namespace {

using namespace DropContainer;

TEST_F(ContainerScreens, ChestTakesAndGivesAndItsButtonFollowsWhatItHolds) {
  const std::string takeAll = "[ChestView] Button - TakeAll";
  Put(inventory_, 0, Wood, 5);
  Put(inventory_, 1, Wood, 3);
  OpenChest(MakeChest(4));
  EXPECT_EQ(Get<ChestView>().GetChestSlots(), 4);
  EXPECT_FALSE(CanPress(takeAll));

  // Cells are named from 1 and slots are shown from 0, so Chest 4 appears as slot 3.
  Drag("Bag 1", "Chest 4");
  EXPECT_EQ(Shown<ChestView>(), "3:Wood*5");
  EXPECT_TRUE(CanPress(takeAll));
  // The 5 join the 3 already lying in slot 1. The chest is empty again, and its button goes off
  // with the last stack.
  Drag("Chest 4", "Bag 2");
  EXPECT_EQ(Shown<InventoryView>(), "1:Wood*8");
  EXPECT_FALSE(CanPress(takeAll));

  Drag("Bag 2", "Chest 1");
  // The wood left slot 1 but comes back to slot 0, because taking all fills the first free slot.
  Tap(takeAll);
  EXPECT_EQ(Shown<ChestView>(), "");
  EXPECT_EQ(Shown<InventoryView>(), "0:Wood*8");
}

TEST_F(ContainerScreens, ButtonsActOnTheStackThatWasChosenLastOrOnNone) {
  const Uid chest = MakeChest(4);
  const ContainerItemEntity& carried = Put(inventory_, 0, Apple, 4);
  ContainerItemEntity& beside = Put(inventory_, 1, Wood, 1);
  const ContainerItemEntity& stored = Put(chest, 0, Apple, 8);
  OpenChest(chest);
  Tap("Bag 1");
  // Choosing in one window ends the choice in the other. A stack in the chest has no buttons, so
  // none are left.
  Tap("Chest 1");
  EXPECT_FALSE(carried.isSelectedItem());
  EXPECT_EQ(Buttons(), "");
  Tap("Bag 1");
  EXPECT_FALSE(stored.isSelectedItem());
  // The neighbour runs out while the apples are selected. Its going must not take their selection
  // or their buttons along.
  beside.ReplaceCount(0);
  Step(2);
  EXPECT_EQ(Buttons(), "Use Split Drop");

  // A stack holds 10 apples, so the 8 take 2 and the other 2 stay in the bag. The selection goes
  // to the stack that received them.
  Drag("Bag 1", "Chest 1");
  EXPECT_EQ(Shown<InventoryView>(), "0:Apple*2");
  EXPECT_TRUE(stored.isSelectedItem());
  EXPECT_EQ(Buttons(), "");
}

TEST_F(ContainerScreens, DragGoesOnAfterAnotherFingerHasChosenSomethingElse) {
  const Uid chest = MakeChest(4);
  Put(inventory_, 0, Apple, 4);
  Put(chest, 0, Wood, 8);
  OpenChest(chest);
  // The first finger picks up the apples and stays down until the end of the test.
  pointers().Press(PlaceOf("Bag 1"));
  Step();
  pointers().Move(PlaceOf("Chest 3"));
  // A tap of the second finger chooses the wood. The drag must keep the apples it began with and
  // not go over to the new choice.
  pointers().Press(PlaceOf("Chest 1"), 1);
  Step();
  pointers().Release(1);
  Step(2);
  pointers().Move(PlaceOf("Chest 4"));
  Step();
  pointers().Release();
  Step(4);
  EXPECT_EQ(Shown<ChestView>(), "0:Wood*8 3:Apple*4");
}

TEST_F(ContainerScreens, ThrowsAwayNoMoreThanTheQuestionNames) {
  const Uid chest = MakeChest(4);
  Put(inventory_, 0, Wood, 30);
  Put(chest, 0, Wood, 8);
  OpenChest(chest);
  Tap("Bag 1");
  // Both buttons are held before either is let go. Drop asks about the 30 that are selected while
  // the 8 from the chest are on their way into the same stack, so of 38 only 30 may be thrown
  // away.
  pointers().Press(PlaceOf("[ChestView] Button - TakeAll"), 0);
  pointers().Press(PlaceOf("[InventoryView] Button - Drop"), 1);
  for (const int finger : {0, 1}) pointers().Release(finger);
  Step(4);
  Tap("[ConfirmationView] Button - Confirm");
  EXPECT_EQ(Shown<InventoryView>(), "0:Wood*8");
}

TEST_F(ContainerScreens, ClosedWindowsLeaveNothingAndASelectionAsksOnce) {
  const Uid first = MakeChest(4);
  const Uid second = MakeChest(2);
  const ContainerItemEntity& wood = Put(first, 3, Wood, 5);
  Put(second, 0, Apple, 1);
  Step();
  // Counted before any window is open, so that whatever a window adds and fails to remove shows as
  // a difference at the end.
  const auto entities = contexts().containerItem().count();

  OpenChest(first);
  Tap("Close");
  OpenChest(first);
  // The collector starts after the chest has been opened for the second time, so it sees only
  // requests that follow. If the first opening had left a handler behind, the tap would not be
  // answered by a single request.
  const ecs::Collector<ContainerActionEntity> selections(contexts().containerAction(),
                                                         ContainerActionMatcher::SelectSlot().Added());
  Tap("Chest 4");
  Play(0.5);
  EXPECT_EQ(selections.count(), 1u);

  Tap("Close");
  // Closing must take back the selection and the listeners, since the item and the chest live on
  // without the window.
  EXPECT_FALSE(wood.isSelectedItem());
  EXPECT_FALSE(wood.hasContainerItemCountListener());
  EXPECT_FALSE(Container(first).hasContainerCapacityListener());
  EXPECT_EQ(contexts().containerItem().count(), entities);

  OpenChest(second);
  EXPECT_EQ(Shown<ChestView>(), "0:Apple*1");
  // The loot window lies over the chest for a while, and the chest must still show its apple when
  // it is uncovered.
  OpenLoot(MakeDropContainer());
  Tap("Close");
  EXPECT_EQ(Shown<ChestView>(), "0:Apple*1") << "another window has covered it";
}

TEST_F(ContainerScreens, InboxGrowsWithDeliveriesKeepsItsLastStackInSightAndTakesNothing) {
  const Uid inbox = GetInboxUid(contexts().container());
  Put(inventory_, 0, Wood, 5);
  Open("Inbox");
  for (const auto kind : {Apple, Stone, Rope})
    CreateAddItemInContainer(contexts().containerAction(),
                             {.ObjectType = kind, .Count = 1, .ContainerUid = inbox});
  Step(3);
  EXPECT_EQ(Shown<InboxView>(), "0:Apple*1 1:Stone*1 2:Rope*1");

  Drag("Inbox 1", "Bag 2");
  // The inbox refuses what the player brings, so the wood is still in slot 0 below.
  Drag("Bag 1", "Inbox 1");
  // Two slots would cover only 0 and 1, but the rope lies in slot 2. The window must show a cell
  // for it all the same, or it could not be taken out.
  Container(inbox).ReplaceCapacity(2);
  Tap("Close");
  Open("Inbox");
  EXPECT_EQ(Shown<InboxView>(), "1:Stone*1 2:Rope*1");
  EXPECT_EQ(Shown<InventoryView>(), "0:Wood*5 1:Apple*1");

  Tap("TakeAll");
  EXPECT_EQ(Shown<InboxView>(), "");
  EXPECT_EQ(Shown<InventoryView>(), "0:Wood*5 1:Apple*1 2:Stone*1 3:Rope*1");
}

TEST_F(ContainerScreens, DropContainerOnlyGives) {
  const Uid loot = MakeDropContainer();
  Put(loot, 0, Apple, 2);
  Put(loot, 1, Stone, 3);
  Put(inventory_, 0, Wood, 5);
  OpenLoot(loot);
  EXPECT_THAT(Windows(), ElementsAre("DropContainer"));

  // Nothing may be put into the loot, not even into an empty cell.
  Drag("Bag 1", "Loot 5");
  // The target holds wood, so this would have to be a swap and would put the wood into the loot.
  // Neither stack moves.
  Drag("Loot 1", "Bag 1");
  EXPECT_EQ(Shown<DropContainerView>(), "0:Apple*2 1:Stone*3");
  Drag("Loot 1", "Bag 4");
  // The apples already lie in slot 3, and the stone goes to slot 1, the first that is free.
  Tap("[DropContainer] Button - TakeAll");
  EXPECT_EQ(Shown<DropContainerView>(), "");
  EXPECT_EQ(Shown<InventoryView>(), "0:Wood*5 1:Stone*3 3:Apple*2");
}

TEST_F(ContainerScreens, CompartmentCanBeHandledOnceAnAdHasUnlockedIt) {
  const std::string takeAll = "[InnerContainer] Button - TakeAll";
  const std::string unlock = "[InnerContainer] Button - Unlock";
  const Uid loot = MakeDropContainer();
  const Uid compartment = MakeCompartment(loot);
  Put(loot, 0, Apple, 2);
  Put(compartment, 0, Stone, 3);
  Put(compartment, 1, Rope, 1);
  OpenLoot(loot);
  EXPECT_THAT(Windows(), ElementsAre("ComplexContainer"));

  // While the compartment is locked this takes the apples of the main container only.
  Tap(takeAll);
  Drag("Compartment 1", "Bag 5");
  // The finger rests for a second without moving, which opens the item's popup even on a locked
  // cell and closes it on release.
  Do("drag \"Compartment 1\" 0 0 1");
  EXPECT_THAT(Windows(), ElementsAre("ComplexContainer")) << "the item's popup has closed";
  EXPECT_EQ(Shown<InventoryView>(), "0:Apple*2");
  EXPECT_FALSE(CanPress(takeAll));

  Tap(unlock);
  EXPECT_EQ(ad_.request.GetPlace()->Place, "UnlockInnerContainer");
  const auto& listener = ad_.request.GetListener();
  // An ad that failed or was merely closed unlocks nothing. Only the completion further down does.
  listener.FailListener.Get()->HandleFail(true);
  listener.CloseListener.Get()->HandleClose();
  Step(3);
  EXPECT_TRUE(CanPress(unlock));
  listener.CompleteListener.Get()->HandleComplete();
  Step(3);
  EXPECT_FALSE(CanPress(unlock));
  // A second listener here would mean that unlocking had registered the view again beside its
  // first registration.
  EXPECT_EQ(Container(compartment).containerCapacityListener().value.size(), 1u);

  // The stone goes where it is dropped, slot 4, and the rope that is taken afterwards fills slot
  // 1.
  Drag("Compartment 1", "Bag 5");
  Tap(takeAll);
  EXPECT_EQ(Shown<InventoryView>(), "0:Apple*2 1:Rope*1 4:Stone*3");
  EXPECT_EQ(Shown<InnerDropContainerView>(), "");
  EXPECT_FALSE(CanPress(takeAll));
}

TEST_F(ContainerScreens, EmptyCompartmentOffersNoUnlockAndASecondOneIsAnError) {
  const Uid loot = MakeDropContainer();
  MakeCompartment(loot);
  OpenLoot(loot);
  // With nothing in it there is nothing to win by an ad, so the button is off.
  EXPECT_FALSE(CanPress("[InnerContainer] Button - Unlock"));
  Tap("Close");

  MakeCompartment(loot);
  OpenLoot(loot);
  // The error comes up while the window is being opened, and no half-built window may stay behind.
  EXPECT_THAT(Windows(), IsEmpty());
  EXPECT_THAT(TakeErrors(),
              ElementsAre(testing::HasSubstr("Main container should contain only one inner container")));
}

// Bare buttons behind both interfaces let the handlers run without a window around them.
struct ExtraButtons final : ITakeDoubleItemsView, IExpandView {
  // Every button gets a scene object of its own, so switching one off leaves the others as they
  // are.
  static engine::Button& Make() { return engine::SceneObject::Create()->Add<engine::Button>(); }

  engine::Button& GetTakeDoubleItemsForAdButton() const override { return forAd; }
  engine::Button& GetTakeDoubleItemsForCoinsButton() const override { return forCoins; }
  engine::Button& GetExpandButton() const override { return expand; }

  engine::Button& forAd = Make();
  engine::Button& forCoins = Make();
  engine::Button& expand = Make();
};

TEST_F(ContainerScreens, TakesDoubleForAnAdOrForTheItemsWorthInCoins) {
  ExtraButtons view;
  Handlers::Items::TakeDoubleItemsContainerHandler<ExtraButtons> handler(view);
  GameScene().Inject(handler);
  handler.Initialize();
  Open("Equipment");

  const Uid first = MakeDropContainer();
  Put(first, 0, Stone, 2);
  // The handler serves one container at a time, so it has to be told of each new one before a
  // click.
  handler.Configure(first);
  view.forAd.clicked().Next();
  // An ad that could not be played still gives the double amount, so 2 stones become 4.
  ad_.request.GetListener().FailToPlayListener.Get()->HandleFailToPlay(false);
  Step(3);
  EXPECT_EQ(Shown<InventoryView>(), "0:Stone*4");
  // The container was emptied by the taking, and asking for the state again must switch the button
  // off.
  handler.InitButtonActiveState();
  EXPECT_FALSE(view.forAd.IsActiveAndEnabled());

  const Uid second = MakeDropContainer();
  Put(second, 0, Rope, 3);
  handler.Configure(second);
  contexts().attribute().playerEntity()->ReplaceCoins(1000);
  view.forCoins.clicked().Next();
  Tap("Buy");
  Play(3);
  EXPECT_EQ(Shown<InventoryView>(), "0:Stone*4 1:Rope*6");
  // The player receives 6 ropes and pays for 3, because the ones that lay in the container are his
  // anyway.
  const int price = 3 * Get<Db::Objects::IObjectsSettingBase>().GetObject(Rope).CoinsEquivalentPerOne;
  EXPECT_EQ(contexts().attribute().playerEntity()->coins().Value, 1000 - price);
}

TEST_F(ContainerScreens, ExpandButtonIsThereWhileTheContainerCanGrow) {
  ExtraButtons view;
  Handlers::ExpandContainerHandler<ExtraButtons> handler(view);
  GameScene().Inject(handler);
  handler.Initialize();
  const Uid chest = MakeChest(4);
  // From 5 slots the chest can grow once more, which makes the button's two states one ad apart.
  Container(chest).ReplaceCapacity(5);
  handler.Configure(chest);
  EXPECT_TRUE(view.expand.IsActiveAndEnabled());

  view.expand.clicked().Next();
  Step(3);
  Tap("[ActionView] Button - ShowAd");
  ad_.request.GetListener().CompleteListener.Get()->HandleComplete();
  Step(3);
  handler.InitExpandButtons();
  EXPECT_FALSE(view.expand.IsActiveAndEnabled());
}

// Neither type adds anything to its base. They only make the general grid of kinds concrete enough
// to be bound and opened.
struct RecipesView final : AContainerView {};
struct RecipesController final : AContainerViewController<RecipesView> {};

TEST_F(ContainerScreens, GridOfKindsShowsAsManyAsItHasCellsAndOpensTheItemPopupOnce) {
  engine::SceneObject& root = *engine::SceneObject::Create("Recipes");
  root.SetParent(Get<InventoryView>().object().parent(), engine::SceneObject::KeepPose::Local);
  root.Add<engine::RectTransform>().sizeDelta({650, 260});
  root.Add<CellGrid>();
  auto& cells = root.Add<CollectionContainerItem>();
  // The template and the root are set before the injection, after which the collection makes its
  // cells.
  cells.prefab = engine::Device::Current().resources().Load<engine::Template>("ContainerItemView");
  cells.collectionRoot = &root;
  GameScene().Inject(cells);
  const engine::Handle<RecipesView> view = &root.Add<RecipesView>();
  view->CollectionContainerItem = &cells;
  // The view must be bound before the controller is injected, as that is where the controller gets
  // it from.
  GameScene().Bind<RecipesView>().FromInstance(view).Single();
  RecipesController controller;
  GameScene().Inject(controller);

  const Db::Receipts::ItemVo recipes[] = {{Apple, 1}, {Wood, 1}, {Rope, 1}};
  // Three kinds in four cells leave the last one, index 3, without a picture behind it.
  controller.Open(recipes, 4);
  EXPECT_FALSE(cells[3].BackgroundImage->IsActiveAndEnabled());
  // With two cells the rope is left out, and the collection shrinks to match.
  controller.Open(recipes, 2);
  ASSERT_EQ(cells.Count(), 2);
  Step();

  // The last place that can be reached is the second cell, as the popup's title confirms. Holding
  // it for a second must open one popup, and letting go must leave none.
  pointers().Press(touch_screen::Look(engine::Device::Current()).Reachable().back().point);
  Play(1);
  EXPECT_THAT(Windows(), ElementsAre("ItemInfo"));
  EXPECT_EQ(Get<Game::Ui::ItemInfoView>().TextItemCaption->text(), "Wood");
  pointers().Release();
  Step();
  EXPECT_THAT(Windows(), IsEmpty());
}

}  // namespace
