/*
 * Plays the loaded game through its own buttons and views to check chests: crafting and placing
 * one, buying it more slots, and emptying it into the inventory. Data tables are swapped for
 * substitutes first; a case then loads the game, acts by presses and fake touches, waits for the
 * game to catch up, and compares views and entities with the expected state. Changes to the tables
 * come before the load, while changes to live entities, such as the chest's container, come after
 * it. Cases about the chest's slot count end with a second load that checks the count again.
 */
#include "core/generated/capacity_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/station_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_settings_component.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/offers.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "ui/containers/views.h"
#include "ui/dialogs/placement.h"
#include "ui/project/dialog_windows.h"

namespace Tests::Playable::Gameplay {
namespace {

using namespace Game::Ui::Actions;
using namespace Game::Ui::Container;
using Db::EObjectType;
using Db::Constructions::IDefaultStructureBase;
using Db::Container::ContainerSettings;
using Db::Receipts::IDefaultItemsBase;
using Game::Ui::PlacementView;
using Utils::EcsAssertions::AssertInventoryHasItem;

using Items = std::vector<Db::Receipts::ItemVo>;
using Structures = Mock::DefaultStructureBase::List;

class GameBuildAndPlaceChestPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    Substitute<IDefaultItemsBase, Mock::DefaultItemBase>(
        Items{{EObjectType::Plank, 10}, {EObjectType::Nail, 2}, {EObjectType::Rope, 4}});
    Substitute<IDefaultStructureBase, Mock::DefaultStructureBase>(
        Structures{{{EObjectType::WoodenFloor}, {0, 0, 0}},
                   {{EObjectType::WoodenFloor}, {0, 0, 1}},
                   {{EObjectType::WoodenFloor}, {0, 0, 2}}});
    SubstitutePrefs();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine BuildAndPlaceChest_Test() {
    co_await GameplayUtils::Load();
    co_await Press("[InteractView] Button - Craft");
    co_await Seconds(1);
    AssertInventoryHasItem(0, EObjectType::Plank, 10);
    AssertInventoryHasItem(1, EObjectType::Nail, 2);
    AssertInventoryHasItem(2, EObjectType::Rope, 4);
    co_await GameplayUtils::PressOnReceipt(EObjectType::Chest);
    co_await Press("[CraftStartView] - ButtonStart");
    co_await Seconds(1);
    co_await GameplayUtils::OpenEquipmentFromFastMenu();
    // The three starting stacks take slots 0 to 2, so the new chest is expected in slot 3. The
    // press on slot 3 below relies on the same index, so adding a starting stack means changing
    // both.
    co_await GameplayAssert::InventoryHasItem(3, EObjectType::Chest, 1);
    co_await Seconds(1);

    co_await GameplayUtils::PressInventoryItem(3);
    co_await Seconds(1);
    co_await Press("[InventoryView] Button - Placement");
    co_await AssertUiViewActive<PlacementView>();
    co_await Seconds(2);
    co_await GameplayUtils::FakeTouchDown(150);
    co_await Press("[PlacementView] Button - Interact");
    co_await Seconds(2);
    // Placing does not close the view: it is expected to be still active two seconds after the
    // press.
    co_await AssertUiViewActive<PlacementView>();
  }
};

CASE(GameBuildAndPlaceChestPlayableTest, BuildAndPlaceChest_Test, .isMarked = false);

// A chest stands at the player's feet.
class GameChestActionsPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    // No items are passed here. The pointer is kept so that a case can fill the table through
    // LeaveOneSlotEmpty before it loads the game.
    defaultItemBase_ = Substitute<IDefaultItemsBase, Mock::DefaultItemBase>();
    // The second coordinate is the level, so the chest at {0, 1, 1} stands on the floor at {0, 0,
    // 1}.
    Substitute<IDefaultStructureBase, Mock::DefaultStructureBase>(
        Structures{{{EObjectType::WoodenFloor}, {0, 0, 1}}, {{EObjectType::Chest}, {0, 1, 1}}});
    // Cases do not take the chest's numbers from this table: ChestSettings reads them from the
    // chest's container. The pointer is kept for the case that lowers the inventory's limit.
    inventorySettings_ = Substitute<Db::Container::IInventorySettingsBase, Mock::InventorySettingsBase>(
        ContainerSettings{.StartCapacity = 10, .MaxSlotsForAd = 10, .AddSlotsForCoinsPrice = 20});
    SubstitutePrefs();
    SubstituteAdOrCoins();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Expand_Chest_For_Ad_Success() {
    co_await GameplayUtils::Load();
    co_await OpenChest();
    co_await Seconds(1);
    // Expected counts are derived from the chest's own settings. A chest that starts with 12
    // slots, for example, must show 13 after one ad, and 13 again after the reload.
    const int slots = ChestSettings().StartCapacity;
    co_await ValidateChest(slots, true);
    co_await ExpandForAd();
    co_await ValidateChest(slots + 1, true);
    co_await CloseChest();
    co_await ReloadGameAndValidateChest(slots + 1, true);
  }

  Routine Expand_Chest_For_Coins_Success() {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::AddCoinsForPlayer(100);
    co_await OpenChest();
    co_await Seconds(1);
    const ContainerSettings settings = ChestSettings();
    co_await ValidateChest(settings.StartCapacity, true);
    co_await AskToExpand();
    const int coinsBefore = GameplayUtils::GetCoinsBalance();
    // Both handles are taken while the offer is open. The click is expected to hide it, and the
    // same view must still be at hand afterwards to be asked IsShow.
    const engine::Handle<AActionView> offer = &Find<AActionView>();
    const engine::Handle<engine::Button> pay = &ShownOffer<IActionForCoinsView>().GetCoinsButton();
    co_await Seconds(1);
    GameplayUtils::Click(*pay);
    co_await Seconds(3);

    // With a price of zero the comparison below would pass although nothing was paid, so that is
    // ruled out first.
    Assert::Greater(settings.AddSlotsForCoinsPrice, 0, "The price");
    Assert::IsFalse(offer->IsShow(), "The offer is shown");
    Assert::AreEqual(settings.AddSlotsForCoinsPrice, coinsBefore - GameplayUtils::GetCoinsBalance(),
                     "The coins paid");
    co_await ValidateChest(settings.StartCapacity + 1, true);
    co_await CloseChest();
    co_await ReloadGameAndValidateChest(settings.StartCapacity + 1, true);
  }

  Routine Max_Slots_To_Expand_Fail() {
    co_await LoadWithSlotsLeft(0);
    co_await OpenChest();
    co_await Seconds(1);
    GameplayAssert::AssertExpand<ChestView>(false);
    co_await CloseChest();
    // The capacity is read when the argument is evaluated, before the reload begins, so the chest
    // of the second load is compared with the number from the first.
    co_await ReloadGameAndValidateChest(Storage().capacity().Value, false);
  }

  Routine Expand_Last_Slot_For_Ad() {
    co_await LoadWithSlotsLeft(1);
    // Taken right after the load as the fixed upper bound. If it were 22, the chest would show 21
    // slots and still be expandable, then 22 and no longer be.
    const int most = MostSlots();
    co_await OpenChest();
    co_await Seconds(1);
    co_await ValidateChest(most - 1, true);
    co_await ExpandForAd();
    co_await ValidateChest(most, false);
    co_await Seconds(1);
    co_await CloseChest();
    co_await ReloadGameAndValidateChest(most, false);
  }

  Routine TakeAllItems_Chest_Success() {
    const Items items{{EObjectType::Plank, 10}, {EObjectType::Ore, 20}};
    co_await LoadAndTakeAll(items);
    // Uid::Empty marks a slot without a stack, so the whole chest has to be empty after the
    // button.
    for (const auto& slot : Find<ChestView>().GetLinkableContainerItems())
      Assert::AreEqual(Uid::Empty, slot->EntityUid(), "The stack in a slot of the chest");
    const ISlotCollection& cells = Find<AInventoryView>().GetLinkableContainerItems();
    // As many cells are checked as the inventory has items, counting from cell 0, so the stacks
    // must lie at the front without gaps.
    for (int cell = 0; cell < static_cast<int>(InventoryItems().size()); ++cell)
      Assert::AreNotEqual(Uid::Empty, cells[cell].EntityUid(), "The stack in a slot of the inventory");
    co_await Seconds(1);
    co_await Press("[CloseView] Button - Close");
    co_await Seconds(1);
  }

  Routine TakeAllItems_Chest_CannotExpandInventory_SlotsLimit() {
    // The limit is lowered so that expansion cannot help: one empty slot and 3 more make 4, while
    // the chest holds five kinds of item. An alert is expected in place of the usual offer, and
    // something must remain in the chest.
    inventorySettings_->SetSettings({.StartCapacity = 10, .MaxSlotsForAd = 3, .AddSlotsForCoinsPrice = 20});
    LeaveOneSlotEmpty();
    const Items items{{EObjectType::Plank, 10},
                      {EObjectType::Ore, 10},
                      {EObjectType::Apple, 10},
                      {EObjectType::Axe, 10},
                      {EObjectType::Bonfire, 10}};
    co_await LoadAndTakeAll(items);
    co_await AssertUiViewActive<AlertView>(OnProjectCanvas);
    Assert::Greater(ItemsIn(ChestUid()).size(), 0, "The stacks in the chest");
    co_await Seconds(2);
  }

  Routine TakeAllItems_Chest_Frictionless_ExpandInventory() {
    // One free slot is too few for these items, but the settings from SubstituteResources still
    // allow 10 more, so this time the offer appears. Watching the ad must also finish the
    // transfer, since TakeAll is not pressed again.
    LeaveOneSlotEmpty();
    const Items items{{EObjectType::Plank, 10}, {EObjectType::Ore, 20}};
    co_await LoadAndTakeAll(items);
    co_await AssertUiViewActive<AActionView>();
    co_await Seconds(2);
    co_await Press("[VideoAdOrCoinsView] Button - ShowAd");
    co_await Seconds(3);
    Assert::AreEqual(0, ItemsIn(ChestUid()).size(), "The stacks in the chest");
    co_await Seconds(2);
  }

 private:
  static constexpr const char* InventoryOneSlotEmptyPath =
      "BaseGameLoop/DropContainer/DefaultItemsBase_Inventory_One_Slot_Empty";

  // Searches the live group on each call and returns null if there is no chest. Nothing is cached,
  // because a reload brings a new chest entity.
  static GameEntity* GetChest() {
    for (GameEntity* station : Contexts::sharedInstance().game().GetGroup(GameMatcher::Station())) {
      if (station->station().Type == Db::Stations::StationType::Chest) return station;
    }
    return nullptr;
  }
  // The assertion reports a missing chest by name before the pointer is used.
  static Uid ChestUid() {
    Assert::IsNotNull(GetChest(), "The chest");
    return GetChest()->uid().Value;
  }
  // The station and its storage are separate entities, joined by the chest's uid. The reference is
  // to the live container, so replacing a component through it changes the running game.
  static ContainerEntity& Storage() {
    return GetContainer(Contexts::sharedInstance().container(), ChestUid());
  }
  static ContainerSettings ChestSettings() { return Storage().containerSettings().Value; }
  static int MostSlots() { return ChestSettings().StartCapacity + ChestSettings().MaxSlotsForAd; }

  void LeaveOneSlotEmpty() { defaultItemBase_->SetItems(ItemsAt(InventoryOneSlotEmptyPath)); }

  // Sets the capacity directly instead of buying slots one by one. Storage needs a chest entity,
  // so this has to follow the load; the substitute tables have no part in it.
  static Routine LoadWithSlotsLeft(int slots) {
    co_await GameplayUtils::Load();
    co_await Seconds(2);
    co_await GameplayAssert::PlayerExists("PlayerExists");
    Storage().ReplaceCapacity(MostSlots() - slots);
  }

  static Routine LoadAndTakeAll(const Items& items) {
    co_await GameplayUtils::Load();
    co_await AddItemsToChest(items);
    co_await OpenChest();
    co_await Press("[ChestView] Button - TakeAll");
    co_await Seconds(1);
  }

  static Routine AddItemsToChest(const Items& items) {
    for (const auto& item : items) {
      // Each item becomes a request entity that the game handles on its own time, hence the wait
      // after the loop. The limit of 10 per slot means that 20 of one kind do not fit in a single
      // slot.
      CreateAddItemInContainer(Contexts::sharedInstance().containerAction(),
                               {.ObjectType = item.Type,
                                .Count = item.Count,
                                .ContainerUid = ChestUid(),
                                .Source = Game::Models::Container::ItemToContainerSource::Default,
                                .MaxItemCountInSlot = 10});
    }
    co_await Seconds(1);
  }

  static Routine OpenChest() {
    co_await GameplayUtils::FakeTouchDown(450);
    co_await Seconds(1);  // a press acts on what was seen a frame before
    co_await Press("[InteractView] Button - Interact");
    co_await Seconds(1);
    co_await AssertUiViewActive<ChestView>();
  }

  static Routine CloseChest() {
    co_await Press("[CloseView] Button - Close");
    co_await Seconds(2);
    co_await AssertUiViewInactive<AInventoryView>();
    co_await AssertUiViewInactive<ChestView>();
    co_await Seconds(1);
  }

  static Routine AskToExpand() {
    co_await GameplayUtils::ExpandContainer<ChestView>();
    co_await Seconds(1);
    co_await AssertUiViewActive<AActionView>();
  }

  static Routine ExpandForAd() {
    co_await AskToExpand();
    const engine::Handle<engine::Button> watch = &ShownOffer<IActionForVideoView>().GetVideoAdButton();
    co_await Seconds(1);
    GameplayUtils::Click(*watch);
    co_await Seconds(3);
  }

  static Routine ValidateChest(int slots, bool canExpand) {
    co_await GameplayAssert::AssetChestSlots(slots);
    GameplayAssert::AssertExpand<ChestView>(canExpand);
  }

  // Loads without deleting any prefs, so whatever the game has saved is there to be read back.
  static Routine ReloadGameAndValidateChest(int chestsSlots, bool canExpand) {
    co_await Seconds(1);
    co_await GameplayUtils::Load();
    co_await OpenChest();
    co_await Seconds(1);
    co_await ValidateChest(chestsSlots, canExpand);
  }

  std::shared_ptr<Mock::DefaultItemBase> defaultItemBase_;
  std::shared_ptr<Mock::InventorySettingsBase> inventorySettings_;
};

// Chests are not saved: after a reload there is a new one, with the slots that it starts with.
constexpr runner::KnownFailure ChestIsNew{.step = "ReloadGameAndValidateChest", .reason = "but found 12"};

// The step repeats the name of the function that these four cases run last, so renaming
// ReloadGameAndValidateChest means changing the string in ChestIsNew as well. The take-all cases
// do not reload and carry no known failure.
CASE(GameChestActionsPlayableTest, Expand_Chest_For_Ad_Success, .isMarked = false, .failsAt = ChestIsNew);
CASE(GameChestActionsPlayableTest, Expand_Chest_For_Coins_Success, .isMarked = false, .failsAt = ChestIsNew);
CASE(GameChestActionsPlayableTest, Max_Slots_To_Expand_Fail, .isMarked = false, .failsAt = ChestIsNew);
CASE(GameChestActionsPlayableTest, Expand_Last_Slot_For_Ad, .isMarked = false, .failsAt = ChestIsNew);
CASE(GameChestActionsPlayableTest, TakeAllItems_Chest_Success, .isMarked = false);
CASE(GameChestActionsPlayableTest, TakeAllItems_Chest_CannotExpandInventory_SlotsLimit, .isMarked = false);
CASE(GameChestActionsPlayableTest, TakeAllItems_Chest_Frictionless_ExpandInventory, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay
