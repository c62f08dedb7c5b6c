/*
 * Plays the search, unlocking and emptying of a single drop container. A case adjusts the doubles,
 * LoadWithContainer() hands them the content and a place and loads the game, and the rest is done
 * by touches and button presses. Results are compared on two sides: the slots that the views show
 * and the entities behind them. How many stacks fit, and whether more slots are offered, follows
 * from the starting items and the inventory settings, so both are set before the load.
 */
#include <algorithm>

#include "core/db/tables/spawn.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/keys_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_requests.h"
#include "inventory/container_service.h"
#include "monetization/execute_action_services.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/drop_containers/common.h"
#include "scenarios/cases/offers.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/location.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "survival/generated/attribute_context.h"
#include "types/text.h"
#include "ui/containers/views.h"
#include "ui/project/dialog_windows.h"
#include "ui/project/load_window.h"
#include "ui/status/vitals.h"

namespace Tests::Playable::Gameplay::Container::DropContainer {
namespace {

using Db::EObjectType;
using Db::Constructions::IDefaultStructureBase;
using Db::Container::IInventorySettingsBase;
using Db::DropContainer::EDropContainerType;
using Db::Receipts::IDefaultItemsBase;
using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
using Game::Models::RevenueTargeting::ERevenueTargetingType;
using Game::Models::RevenueTargeting::IRevenueTargetingHolder;
using Game::Ui::LoadAd::LoadView;
using namespace Game::Models::Container;
using namespace Game::Ui::Actions;
using namespace Game::Ui::Container;
using namespace Game::Ui::Container::DropContainer;

using Items = std::vector<Db::Receipts::ItemVo>;

constexpr const char* SpawnSettingsPath = "BaseGameLoop/DropContainer/ObjectSpawnSettings";
constexpr const char* InventoryOneSlotEmptyPath =
    "BaseGameLoop/DropContainer/DefaultItemsBase_Inventory_One_Slot_Empty";
constexpr const char* DropContainerItems = "BaseGameLoop/DropContainer/DropContainerItems";

constexpr const char* TakeAllButton = "[InnerContainer] Button - TakeAll";
constexpr const char* ShowAdButton = "[ActionView] Button - ShowAd";
constexpr const char* PayCoinsButton = "[ActionView] Button - Take for coins";

// The coins leave a container like any stack, but need no slot.
const Items TakeAllItems = {{EObjectType::Plank, 5},
                            {EObjectType::BottleOfWater, 3},
                            {EObjectType::Apple, 1},
                            {EObjectType::Coin, 10}};

// Ways to break off a search: by walking, or by looking away while standing still.
enum class InterruptAction { Move, InteractingRemoved };
// Ways to pay for a lock. Keys apply to locked containers only; OpenInnerContainer() rejects them.
enum class ETestUnlockType { Coins, Keys, Ads };

// Hands out the items that it was given, whatever the container's record says.
class TestDropContainerService final : public IDropContainerService {
 public:
  // Without items of its own the main part holds those of a table.
  TestDropContainerService(EDropContainerType containerType, Items dropContainerItems, Items lockedItems)
      : containerType_(containerType),
        dropContainerItems_(std::move(dropContainerItems)),
        lockedItems_(std::move(lockedItems)) {}

  // An empty list means the table, not an empty container. The price is always 2 keys, so a player
  // with 3 keys keeps 1.
  DropContainerContent GenerateItemsForDropContainer(Uid containerUid,
                                                     const Db::DropContainer::ADropContainerVo&) override {
    const Items items = dropContainerItems_.empty() ? ItemsAt(DropContainerItems) : dropContainerItems_;
    return ContentOf(containerUid, items, 2);
  }
  // No table steps in here: an empty list leaves the compartment empty. It asks for 0 keys, which
  // leaves the 20 coins as its price.
  DropContainerContent GenerateItemsForInnerContainer(
      Uid innerContainerUid, const Db::DropContainer::ComplexDropContainerVo&) override {
    return ContentOf(innerContainerUid, lockedItems_, 0);
  }

  // This and the methods below pass on to the game's own service, so that only the content is made
  // up while entities are built and filled as in the game.
  ContainerEntity* CreateContainer(const GameEntity& gameContainer) override {
    return DefaultService->CreateContainer(gameContainer);
  }
  ContainerEntity* CreateInnerContainer(const ContainerEntity& mainContainer) override {
    return DefaultService->CreateInnerContainer(mainContainer);
  }
  void InitGameContainerWithContent(GameEntity& gameContainer, const DropContainerContent& content) override {
    DefaultService->InitGameContainerWithContent(gameContainer, content);
  }
  void InitInnerContainerWithContent(ContainerEntity& innerContainer,
                                     const DropContainerContent& content) override {
    DefaultService->InitInnerContainerWithContent(innerContainer, content);
  }

 private:
  // Marks each stack with the container that is to hold it and keeps the order of the list.
  // TakeAllItems thus gives four entries. The type is that of the main container, also when the
  // content is for the compartment.
  DropContainerContent ContentOf(Uid containerUid, const Items& items, int keys) const {
    DropContainerContent content{.Type = containerType_, .UnlockCoinPrice = 20, .UnlockKeysAmount = keys};
    for (const auto& [type, count] : items)
      content.Items.push_back({.ObjectType = type, .Count = count, .ContainerUid = containerUid});
    return content;
  }

  EDropContainerType containerType_;
  Items dropContainerItems_;
  Items lockedItems_;
  // Created with each instance, so it works on the contexts of the case that made it.
  const std::shared_ptr<IDropContainerService> DefaultService = CreateDefaultService();
};

// --- what the screens show

bool IsFilled(const ContainerItemLinkableItemSlot& slot) { return slot.EntityUid() != Uid::Empty; }

// Works for any view that offers GetLinkableContainerItems(). The view must be there, and the
// result is a reference into what the view hands out, not a copy.
template <class TView>
const ISlotCollection& SlotsOf() {
  return Find<TView>().GetLinkableContainerItems();
}

// Counts over the whole collection wherever the filled slots lie, whereas AssertFirstSlots() also
// demands that they come first.
int CountFilled(const ISlotCollection& slots) {
  return static_cast<int>(std::ranges::count_if(slots, [](const auto& slot) { return IsFilled(*slot); }));
}

// Looks at slots 0 to count - 1 and says nothing about those behind them; a count of 0 passes
// unchecked. cmp_less compares the signed index with the unsigned count without converting either.
void AssertFirstSlots(const ISlotCollection& slots, std::size_t count, bool areFilled) {
  for (int index = 0; std::cmp_less(index, count); ++index)
    Assert::AreEqual(areFilled, IsFilled(slots[index]), types::Format("Whether slot {0} is filled", index));
}

// Needs the view of the compartment to be there. CheckTakeAllInactive() looks for the button by
// its name instead.
bool TakeAllIsActive() { return Find<InnerDropContainerView>().TakeAllItemsButton->enabled(); }

// The object and its button component are checked first, so that a missing button fails and is not
// taken for a disabled one.
void CheckTakeAllInactive() {
  const engine::SceneObject* const object = TryFindObject(TakeAllButton);
  Assert::IsNotNull(object);
  const auto* const button = object->Get<engine::Button>();
  Assert::IsNotNull(button);
  Assert::IsFalse(button->enabled());
}

// --- what stands behind them

GameEntity& GetContainer() {
  // Call it after the load only, when the entity exists. The cases create a single container, so
  // the order of the group does not matter.
  GameEntity* const container =
      Contexts::sharedInstance().game().GetGroup(GameMatcher::DropContainer()).entities().First();
  Assert::IsNotNull(container, "The location has no drop container");
  return *container;
}

// Read anew on each call: 1 while the player searches, 0 once the search has been broken off.
std::size_t CountBeingInspected() {
  return Contexts::sharedInstance().game().GetGroup(GameMatcher::BeingInspected()).size();
}

// Counts items, not stacks, so the difference between two calls is the number of keys paid.
int CurrentKeys() {
  return DiUtils::Container()->Resolve<IContainerService>().GetCurrentItemCountInContainerByType(
      EObjectType::DropContainerKey, InventoryUid());
}

// Files a request instead of changing the inventory directly, which is why callers pause before
// they rely on the items. Without a limit given, the request carries none.
void AddToInventory(EObjectType type, int count, std::optional<int> maxItemCountInSlot = {}) {
  CreateAddItemInContainer(Contexts::sharedInstance().containerAction(),
                           {.ObjectType = type,
                            .Count = count,
                            .ContainerUid = InventoryUid(),
                            .Source = ItemToContainerSource::Default,
                            .MaxItemCountInSlot = maxItemCountInSlot});
}

// One container stands before the player; he searches it, unlocks it and empties it.
class DropContainerPlayableTest final : public UiTest {
 public:
  // The doubles kept in fields are those that cases change afterwards; the others stay as they are
  // set here.
  void SubstituteResources() override {
    SubstituteAdsThatComplete();
    SubstituteTable<Db::Spawn::IObjectSpawnSettingsBase, Db::Spawn::Impls::ObjectSpawnSettingsBase>(
        SpawnSettingsPath);
    SubstitutePrefs();
    defaultItemBase_ = Substitute<IDefaultItemsBase, Mock::DefaultItemBase>();
    dropContainerService_ = Substitute<IDropContainerService, Mock::DropContainerService>();
    viewHolder_ = Substitute<ILocationViewHolder, Mock::LocationViewHolder>();
    inventorySettings_ = Substitute<IInventorySettingsBase, Mock::InventorySettingsBase>();
    // Needs inventorySettings_, so it must follow its substitution. Ten is enough for all cases
    // that want the offer of more slots; a case that tests the limit calls this again before it
    // loads.
    AllowMoreSlots(10);
    Substitute<IDefaultStructureBase, Mock::DefaultStructureBase>();
    Substitute<IRevenueTargetingHolder, Mock::RevenueTargetingHolder>(ERevenueTargetingType::None);
  }

  // Both cases share the whole course and differ only in what breaks the search off.
  Routine Inspection_Interrupted_On_Move_Test() { return OpenContainer(InterruptAction::Move); }
  Routine Inspection_Interrupted_On_Interacting_Removed() {
    return OpenContainer(InterruptAction::InteractingRemoved);
  }

  // Also serves other cases as their first part: it ends with the container searched and its view
  // still open. A case that changes starting items or settings must do so before awaiting it,
  // because the load happens in here.
  Routine Open_Unlocked_DropContainer() {
    co_await LoadWithContainer(EDropContainerType::Complex, TakeAllItems, TakeAllItems);
    const Uid container = GetContainer().uid().Value;
    co_await Seconds(0.5);
    // Taken from the entities before the search and compared with the slots on the screen after
    // it; TakeAllItems gives 4.
    const std::size_t itemCount = ItemsIn(container).size();
    Assert::Greater(itemCount, 0);

    co_await SearchComplexContainer();
    Assert::Greater(SlotsOf<ComplexDropContainerView>().Count(), 0);
    AssertFirstSlots(SlotsOf<ComplexDropContainerView>(), itemCount, true);
    co_await Seconds(2);
  }

  Routine Open_Locked_DropContainer_For_Ads() { return PerformLockedContainerTest(ETestUnlockType::Ads); }
  Routine Open_Locked_DropContainer_For_Coins() { return PerformLockedContainerTest(ETestUnlockType::Coins); }
  Routine Open_Locked_DropContainer_For_Keys() { return PerformLockedContainerTest(ETestUnlockType::Keys); }

  Routine TakeAllItems_DropContainer_Success() {
    co_await Open_Unlocked_DropContainer();
    // The balance before the press is kept because only the difference is known: the 10 coins of
    // TakeAllItems.
    const int coins = GameplayUtils::GetCoinsBalance();
    co_await Press(TakeAllButton);
    co_await Seconds(1);
    Assert::AreEqual(0, CountFilled(SlotsOf<ComplexDropContainerView>()));
    // As many leading slots must be filled as the inventory has stacks, so the items taken may
    // leave no gap.
    AssertFirstSlots(SlotsOf<AInventoryView>(), InventoryItems().size(), true);
    CheckTakeAllInactive();
    co_await Seconds(1);

    co_await Press("[CloseView] Button - Close");
    co_await Seconds(1);
    // Compared only after the view is closed.
    Assert::AreEqual(10, GameplayUtils::GetCoinsBalance() - coins);
  }

  Routine TakeAllItems_DropContainer_CannotExpandInventory_SlotsLimit() {
    // Of the three stacks that need a slot, one takes the free slot and two remain, but only one
    // slot may be added. The offer would not be enough, so an alert is expected in its place.
    AllowMoreSlots(1);
    co_await SearchWithOneSlotEmpty(TakeAllItems);
    const Uid container = GetContainer().uid().Value;
    co_await Seconds(2);

    co_await Press(TakeAllButton);
    co_await Seconds(2);
    // Some items must have stayed behind; how many is not checked.
    Assert::Greater(ItemsIn(container).size(), 0);
    co_await AssertUiViewActive<AlertView>(OnProjectCanvas);
    co_await Seconds(2);
  }

  // Both parts hold the same two kinds, so one more slot is enough for all four stacks.
  Routine TakeAllItems_DropContainer_ExpandInventory_InnerItemsMerged() {
    // One free slot and one added make two, which is just enough for water and apples once equal
    // kinds share a stack.
    AllowMoreSlots(1);
    const Items items = {{EObjectType::BottleOfWater, 1}, {EObjectType::Apple, 1}};
    co_await SearchWithOneSlotEmpty(items);
    const Uid container = GetContainer().uid().Value;
    co_await Seconds(1);

    // The button plays the ad itself.
    GameplayUtils::Click(*Find<InnerDropContainerView>().UnlockButton);
    // Time for the ad to play out. The compartment has to be unlocked before everything is taken,
    // or its stacks would not be part of the transfer.
    co_await Seconds(2);
    co_await Seconds(4);
    co_await AssertUiViewActive<InnerDropContainerView>();

    GameplayUtils::Click(*Find<InnerDropContainerView>().TakeAllItemsButton);
    co_await TakeTheRestForAnAd(container);
  }

  Routine TakeAllItems_DropContainer_Frictionless_ExpandInventory() {
    // Same start as the case with the slot limit, but with the ten slots from
    // SubstituteResources(): the two that are lacking can be added, so the offer opens.
    co_await SearchWithOneSlotEmpty(TakeAllItems);
    const Uid container = GetContainer().uid().Value;
    co_await Seconds(2);

    co_await Press(TakeAllButton);
    co_await Seconds(1);
    co_await AssertUiViewActive<AActionView>();
    co_await TakeTheRestForAnAd(container);
  }

  Routine TakeAllItems_DropContainer_MoveOneItem() {
    // Must come first, since the routine awaited next loads the game.
    LeaveOneSlotEmpty();
    co_await Open_Unlocked_DropContainer();
    const int filled = CountFilled(SlotsOf<ComplexDropContainerView>());
    co_await Press(TakeAllButton);
    co_await Seconds(1);

    // One stack, and the coins.
    Assert::AreEqual(2, filled - CountFilled(SlotsOf<ComplexDropContainerView>()));
    // Checks the slots up to the plus, which marks the end of those the player owns. None of them
    // may be empty, as the stack taken has used up the last one.
    for (const ContainerItemExpandableSlot* slot :
         Find<AInventoryView>().GetItems<ContainerItemExpandableSlot>()) {
      if (slot->IsPlus) break;
      Assert::IsTrue(IsFilled(*slot));
    }
    co_await Seconds(1);
  }

  Routine TakeAllItems_DropContainer_MoveOneItem_After_Drop() {
    AllowMoreSlots(5);
    co_await LoadWithContainer(EDropContainerType::Complex, TakeAllItems, TakeAllItems);
    // Sets the capacity of the loaded inventory to the 10 of the settings double, on which the
    // count of free slots below depends.
    Inventory().ReplaceCapacity(inventorySettings_->ContainerSettings().StartCapacity);
    co_await Seconds(0.5);
    co_await Seconds(0.5);
    // Each request fills a stack to its limit of 10, so the eight cannot merge. They leave two of
    // ten slots for the three stacks of the container that need one.
    for (int stack = 0; stack < 8; ++stack) AddToInventory(EObjectType::Wood, 10, 10);
    co_await Seconds(1);
    co_await GameplayUtils::FakeTouchDown(600);
    co_await Seconds(1);
    co_await GameplayUtils::InteractWithContainer();
    co_await Seconds(1);
    co_await AssertUiViewActive<AInventoryView>();

    // One stack stays behind, and he declines the slot for it.
    co_await Press(TakeAllButton);
    co_await Seconds(1);
    co_await AssertUiViewActive<AActionView>();
    co_await Seconds(1);
    co_await Press("[ActionView] Button - CloseTopRight");
    co_await Seconds(1);
    co_await NoOfferIsOpen();

    // Dropping one stack frees the slot that the last stack of the container lacks.
    co_await GameplayUtils::PressInventoryItem(8);
    co_await Seconds(1);
    co_await Press("[InventoryView] Button - Drop");
    co_await Seconds(1);
    co_await Press("[ConfirmationView] Button - Confirm");
    co_await Seconds(1);

    co_await Press(TakeAllButton);
    co_await Seconds(1);
    // With room for everything the second attempt must go through without an offer.
    co_await NoOfferIsOpen();
    co_await Seconds(1);
    Assert::AreEqual(0, CountFilled(SlotsOf<ComplexDropContainerView>()));

    co_await Press("[CloseView] Button - Close");
    co_await Seconds(1);
    // Closing must bring back the normal screen: the inventory is gone and the vitals are visible
    // again.
    co_await AssertUiViewInactive<AInventoryView>();
    co_await AssertUiViewActive<Game::Ui::VitalParametersView>();
    co_await Seconds(1);
  }

  Routine Open_Inner_Container_For_Coins() { return OpenInnerContainer(ETestUnlockType::Coins); }
  Routine Open_Inner_Container_For_Ads() { return OpenInnerContainer(ETestUnlockType::Ads); }

 private:
  // --- before the game is loaded

  void AllowMoreSlots(int slots) {
    // Replaces the whole record, so a later call wins over an earlier one. The starting capacity
    // stays at 10 and the price at 20 coins.
    inventorySettings_->SetSettings(
        {.StartCapacity = 10, .MaxSlotsForAd = slots, .AddSlotsForCoinsPrice = 20});
  }

  // Call it before LoadWithContainer(), because starting items are given out by the load.
  void LeaveOneSlotEmpty() { defaultItemBase_->SetItems(ItemsAt(InventoryOneSlotEmptyPath)); }

  // Without lists the main part is filled from the table and the compartment gets nothing.
  Routine LoadWithContainer(EDropContainerType type) { return LoadWithContainer(type, {}, {}); }
  // Not a coroutine: the doubles are set during the call and only the load is left to await. The
  // lists are copied before it returns, so temporaries may be passed. With a co_await in the body
  // the references could outlive them.
  Routine LoadWithContainer(EDropContainerType type, const Items& outer, const Items& inner) {
    dropContainerService_->SetOtherDropContainerService(
        std::make_shared<TestDropContainerService>(type, outer, inner));
    CreateNonSimpleContainer(*viewHolder_, type, {0, 0.5f, 1});
    return GameplayUtils::Load();
  }

  // --- searching

  static Routine SearchComplexContainer() {
    // Waits for the two views to appear rather than for a fixed time, so that it goes on as soon
    // as both are there.
    co_await GameplayUtils::FakeTouchDown(600);
    co_await GameplayUtils::InteractWithContainer();
    co_await WaitFor(ObjectAppeared<AInventoryView>(), 2);
    co_await WaitFor(ObjectAppeared<ComplexDropContainerView>(), 2);
  }

  // Both parts of the container hold these items.
  Routine SearchWithOneSlotEmpty(const Items& items) {
    // The list is held by reference across the waits, so it must live until the search is over.
    // Callers pass a constant or a local of the routine that awaits this one.
    LeaveOneSlotEmpty();
    co_await LoadWithContainer(EDropContainerType::Complex, items, items);
    co_await Seconds(1);
    co_await Seconds(0.5);
    co_await SearchComplexContainer();
  }

  Routine OpenContainer(InterruptAction interruptAction) {
    co_await LoadWithContainer(EDropContainerType::Complex);
    GameEntity& container = GetContainer();
    co_await Seconds(0.5);
    // Long enough that the search is still running when it is broken off, about 2.5 seconds after
    // the press.
    container.ReplaceInspectionTime(5);
    Assert::IsFalse(container.isInspected());

    co_await GameplayUtils::FakeTouchDown(500);
    co_await Press("[InteractView] Button - Interact");
    co_await Seconds(1);
    // Shows that the search has begun; otherwise the 0 after the interruption would prove nothing.
    Assert::AreEqual(1, CountBeingInspected());
    co_await Seconds(1.5);

    co_await Interrupt(interruptAction);
    Assert::AreEqual(0, CountBeingInspected());
    // Breaking off must not count as having searched the container.
    Assert::IsFalse(container.isInspected());
    co_await Seconds(2);
  }

  // Hands back the chosen routine without starting a wait of its own. A value outside the enum
  // falls through the switch and throws.
  static Routine Interrupt(InterruptAction interruptAction) {
    switch (interruptAction) {
      case InterruptAction::Move:
        return MoveInterrupt();
      case InterruptAction::InteractingRemoved:
        return InteractingRemovedInterrupt();
    }
    throw types::ArgumentOutOfRangeError("interruptAction", std::to_string(static_cast<int>(interruptAction)),
                                         "interruptAction");
  }

  // Moves for 0.03 seconds only: the slightest step must be enough to end the search.
  static Routine MoveInterrupt() {
    co_await GameplayUtils::FakeMoveBackward();
    co_await Seconds(0.03);
    co_await GameplayUtils::FakeMoveStop();
  }

  // The player does not walk here; the touch alone takes the container out of his interaction.
  static Routine InteractingRemovedInterrupt() {
    co_await GameplayUtils::FakeTouchUp(1600);
    co_await Seconds(0.5);
  }

  // --- paying

  static Routine TakeTheRestForAnAd(Uid container) {
    // Expects the offer to be open already. Once the ad is over nothing may be left: the main part
    // is empty and the button to take all is off.
    co_await Seconds(2);
    co_await Press(ShowAdButton);
    co_await Seconds(4);
    CheckTakeAllInactive();
    Assert::AreEqual(0, ItemsIn(container).size());
    co_await Seconds(2);
  }

  Routine PerformLockedContainerTest(ETestUnlockType unlockType) {
    namespace Paying = Ecs::Action::Services::ExecuteActionService;

    // Coins and keys need the service that accepts keys in addition to the others. It is added
    // before the load, like the other substitutes.
    if (unlockType != ETestUnlockType::Ads)
      ResourceSubstitute::AddSubstitute<Paying::IExecuteActionService,
                                        Paying::Impl::ExecuteActionForKeysService>();
    co_await LoadWithContainer(EDropContainerType::Locked);
    co_await Seconds(1);
    if (unlockType == ETestUnlockType::Coins) co_await GameplayUtils::AddCoinsForPlayer(100);
    // Three keys against a price of 2, so that the payment can be told from the loss of all keys.
    // The pause below gives the request time to take effect.
    if (unlockType == ETestUnlockType::Keys) AddToInventory(EObjectType::DropContainerKey, 3);
    const GameEntity& container = GetContainer();
    co_await Seconds(0.5);

    Assert::IsTrue(container.isLocked());
    Assert::IsTrue(container.hasKeys());
    // Price and item count are read while the lock is on, since the component with the keys is
    // gone after unlocking.
    const int unlockKeys = container.keys().Value;
    const std::size_t itemCount = ItemsIn(container.uid().Value).size();
    Assert::Greater(itemCount, 0);
    co_await GameplayUtils::FakeTouchDown(600);
    co_await GameplayUtils::InteractWithContainer();
    co_await Seconds(1);
    // A locked container must show the offer alone; its content and the inventory may appear only
    // after payment.
    co_await AssertUiViewInactive<AInventoryView>();
    co_await AssertUiViewInactive<DropContainerView>();
    co_await AssertUiViewActive<AActionView>();
    Assert::IsTrue(Find<AActionView>().IsShow());

    if (unlockType == ETestUnlockType::Coins) co_await PayLockWithCoins(container);
    if (unlockType == ETestUnlockType::Keys) co_await PayLockWithKeys(container, unlockKeys);
    if (unlockType == ETestUnlockType::Ads) co_await PayLockWithAnAd();
    // Whichever way was paid, the same end is expected: lock and price in keys are gone and both
    // views are open.
    Assert::IsFalse(container.isLocked());
    Assert::IsFalse(container.hasKeys());
    co_await AssertUiViewActive<AInventoryView>();
    co_await AssertUiViewActive<DropContainerView>();

    AssertFirstSlots(SlotsOf<DropContainerView>(), itemCount, true);
    co_await Press("[DropContainer] Button - TakeAll");
    co_await Seconds(1);
    // The very slots that were filled before must now be empty.
    AssertFirstSlots(SlotsOf<DropContainerView>(), itemCount, false);
    co_await Seconds(2);
  }

  static Routine PayLockWithCoins(const GameEntity& container) {
    const engine::Handle<engine::Text> shownPrice = &ShownOffer<IActionForCoinsView>().GetCoinsCount();
    co_await Press(PayCoinsButton);
    const int price = container.coins().Value;
    Assert::AreEqual(price, GameplayUtils::NumberIn(*shownPrice));
  }

  static Routine PayLockWithKeys(const GameEntity& container, int unlockKeys) {
    // The price shown must match the entity, and is compared before the press because unlocking
    // removes the component. That is also why the amount for the last check comes in as a
    // parameter: 3 keys less 2 leave 1.
    Assert::AreEqual(container.keys().Value,
                     GameplayUtils::NumberIn(ShownOffer<IActionForKeysView>().GetKeysCount()));
    const int keys = CurrentKeys();
    co_await Press("[ActionView] Button - Take for keys");
    co_await Seconds(1);
    Assert::AreEqual(keys - unlockKeys, CurrentKeys());
  }

  static Routine PayLockWithAnAd() {
    co_await Press(ShowAdButton);
    // The view must first appear and then vanish; checking only that it is absent would also pass
    // before the ad has started.
    co_await AssertUiViewActive<LoadView>(OnProjectCanvas);
    co_await AssertUiViewInactive<LoadView>(OnProjectCanvas, 10);
  }

  Routine OpenInnerContainer(ETestUnlockType unlockType) {
    if (unlockType == ETestUnlockType::Keys) throw types::Error("Keys are not valid for complex container");
    // The two parts share no kind, so nothing from the compartment can be mistaken for an item of
    // the main part.
    const Items outerItems = {{EObjectType::Apple, 2}, {EObjectType::BottleOfWater, 2}};
    const Items innerItems = {{EObjectType::Bonfire, 1}, {EObjectType::Axe, 2}};
    co_await LoadWithContainer(EDropContainerType::Complex, outerItems, innerItems);
    co_await Seconds(0.1);
    co_await GameplayUtils::AddCoinsForPlayer(100);
    const Uid container = GetContainer().uid().Value;
    co_await Seconds(1);

    // Refers to the live entity, so the wait for the lock further down sees the change without a
    // new search.
    const ContainerEntity& inner = AssertHasLockedCompartment(container);
    // Never read again, yet later expected to be filled and in the end empty: this must be the
    // live group of the compartment's items and not a snapshot.
    const auto lockedItems = ItemsIn(inner.uid().Value);
    // Read while the compartment is locked; after unlocking it has no price any more.
    const int unlockPrice = inner.coins().Value;
    const int initialCoins = Utils::PlayerAttributeUtils::Player().coins().Value;
    Assert::IsFalse(ItemsIn(container).empty());
    co_await GameplayUtils::FakeTouchDown(600);
    co_await Seconds(1);
    co_await GameplayUtils::InteractWithContainer();
    co_await Seconds(1);
    co_await AssertUiViewActive<AInventoryView>();
    co_await AssertUiViewActive<ComplexDropContainerView>();
    co_await AssertUiViewActive<InnerDropContainerView>();

    // The first press empties the main part only. The compartment must keep its items, and the
    // button goes off although they are still there.
    co_await Press(TakeAllButton);
    co_await Seconds(1);
    Assert::IsFalse(lockedItems.empty());
    Assert::IsFalse(TakeAllIsActive());

    // An ad needs no further press: the button plays it.
    co_await Press("[InnerContainer] Button - Unlock");
    co_await Seconds(1.5);
    if (unlockType == ETestUnlockType::Coins) {
      co_await UnlockWithCoins(initialCoins, unlockPrice);
    } else if (unlockType != ETestUnlockType::Ads) {
      throw types::ArgumentOutOfRangeError("unlockType", std::to_string(static_cast<int>(unlockType)),
                                           "unlockType");
    }
    // Waits for the lock itself instead of a fixed time, as the ad takes as long as it takes.
    co_await engine::While([&inner] { return inner.isLocked(); });
    co_await Seconds(1);
    Assert::IsFalse(inner.hasCoins());
    Assert::IsTrue(TakeAllIsActive());
    Assert::IsFalse(lockedItems.empty());

    // The same button now acts on the compartment, whose lock no longer holds its items back.
    co_await Press(TakeAllButton);
    co_await Seconds(1);
    Assert::IsTrue(lockedItems.empty());
    Assert::IsFalse(TakeAllIsActive());
    Assert::AreEqual(0, CountFilled(SlotsOf<InnerDropContainerView>()));
    co_await Seconds(1);
  }

  // Both amounts are those from before the payment: with 100 coins and a price of 20 the balance
  // must end at 80.
  static Routine UnlockWithCoins(int initialCoins, int unlockPrice) {
    co_await AssertUiViewActive<AActionView>();
    ShownOffer<IActionForCoinsView>();
    co_await Press(PayCoinsButton);
    co_await Seconds(1);
    const int coins = GameplayUtils::GetCoinsBalance();
    Assert::GreaterOrEqual(coins, 0);
    Assert::AreEqual(initialCoins - unlockPrice, coins);
  }

  // For a compartment whose button asks first.
  static Routine UnlockWithAds() {
    co_await AssertUiViewActive<AActionView>();
    ShownOffer<IActionForVideoView>();
    co_await Press(ShowAdButton);
  }

  // Changes to these doubles count only if made between SubstituteResources() and the load.
  std::shared_ptr<Mock::DefaultItemBase> defaultItemBase_;
  std::shared_ptr<Mock::DropContainerService> dropContainerService_;
  std::shared_ptr<Mock::InventorySettingsBase> inventorySettings_;
  std::shared_ptr<Mock::LocationViewHolder> viewHolder_;
};

CASE(DropContainerPlayableTest, Inspection_Interrupted_On_Move_Test);
CASE(DropContainerPlayableTest, Inspection_Interrupted_On_Interacting_Removed);
CASE(DropContainerPlayableTest, Open_Unlocked_DropContainer);
CASE(DropContainerPlayableTest, Open_Locked_DropContainer_For_Ads);
// A locked container has no price in coins.
CASE(DropContainerPlayableTest, Open_Locked_DropContainer_For_Coins, .isMarked = false,
     .failsAt = {.step = "PayLockWithCoins", .reason = "Cannot get Coins"});
CASE(DropContainerPlayableTest, Open_Locked_DropContainer_For_Keys, .isMarked = false);
CASE(DropContainerPlayableTest, TakeAllItems_DropContainer_Success);
CASE(DropContainerPlayableTest, TakeAllItems_DropContainer_CannotExpandInventory_SlotsLimit);
CASE(DropContainerPlayableTest, TakeAllItems_DropContainer_ExpandInventory_InnerItemsMerged);
CASE(DropContainerPlayableTest, TakeAllItems_DropContainer_Frictionless_ExpandInventory);
CASE(DropContainerPlayableTest, TakeAllItems_DropContainer_MoveOneItem);
CASE(DropContainerPlayableTest, TakeAllItems_DropContainer_MoveOneItem_After_Drop);
// A compartment is unlocked by an ad alone: no offer opens.
CASE(DropContainerPlayableTest, Open_Inner_Container_For_Coins, .isMarked = false,
     .failsAt = {.step = "UnlockWithCoins", .reason = "Active view(AActionView)"});
CASE(DropContainerPlayableTest, Open_Inner_Container_For_Ads);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Container::DropContainer
