/*
 * These scenarios enlarge the inventory one slot at a time, paid for by an ad or by coins, and
 * check when the offer to expand is made or withheld. The limits come from a substituted settings
 * table: 10 slots to start with and up to 5 more, so 15 at most. Cases near the limit write the
 * capacity straight into the loaded game instead of buying their way up. The starting items sit in
 * a shared double that has to be filled before the load.
 */
#include "core/generated/capacity_component.h"
#include "inventory/generated/container_settings_component.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/inventory/inventory_playable_test.h"
#include "scenarios/cases/offers.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "ui/containers/views.h"

namespace Tests::Playable::Gameplay::Container::Inventory {
namespace {

using Db::EObjectType;
using Db::Receipts::ItemVo;
using Game::Ui::Actions::AActionView;
using Game::Ui::Container::AInventoryView;

class ExpandInventoryPlayableTest final : public AInventoryPlayableTest {
 public:
  void SubstituteResources() override {
    SubstituteGame(defaultItemBase_);
    SubstituteAdsThatComplete();
    inventorySettings_ = Substitute<Db::Container::IInventorySettingsBase, Mock::InventorySettingsBase>();
    // The cases derive their slot numbers from these values through StartCapacity and MaxCapacity.
    // GetInventoryItems is the exception: its ten stacks are written out and must match
    // StartCapacity.
    inventorySettings_->SetSettings({.StartCapacity = 10, .MaxSlotsForAd = 5, .AddSlotsForCoinsPrice = 20});
  }

  Routine Expand_Inventory_For_Ad_Success() {
    co_await LoadWithDefaultItems();
    co_await OpenInventory();
    co_await Seconds(1);
    co_await BuySlotForAd(StartCapacity());
    // With 11 of 15 slots, there is still room to expand.
    GameplayAssert::AssertExpand<AInventoryView>(true);
    co_await CloseInventory();
  }

  Routine Expand_Inventory_For_Coins_Success() {
    // Called before the load, and only in this case, as the others pay with an ad.
    SubstituteAdOrCoins();
    co_await LoadWithDefaultItems();
    co_await GameplayUtils::AddCoinsForPlayer(100);
    co_await OpenInventory();
    co_await Seconds(1);
    co_await GameplayAssert::AssetInventorySlots(StartCapacity());

    co_await GameplayUtils::ExpandContainer<AInventoryView>();
    co_await Seconds(1);
    co_await AssertUiViewActive<AActionView>();
    // Read after the coins were added and before the click, so the difference below is the
    // purchase alone.
    const int coinsBefore = GameplayUtils::GetCoinsBalance();
    // Taken while the view is open, because the check after the purchase asks this same view
    // whether it still shows.
    const engine::Handle<AActionView> actionView = &Find<AActionView>();
    const engine::Handle<engine::Button> pay =
        &ShownOffer<Game::Ui::Actions::IActionForCoinsView>().GetCoinsButton();
    co_await Seconds(1);
    GameplayUtils::Click(*pay);
    co_await Seconds(3);

    const int price = Gameplay::Inventory().containerSettings().Value.AddSlotsForCoinsPrice;
    // A price of zero would let the balance check pass with nothing paid. With the price of 20 set
    // above, a balance of 100 has to drop to 80.
    Assert::Greater(price, 0);
    Assert::IsFalse(actionView->IsShow(), "The action view has closed");
    Assert::AreEqual(price, coinsBefore - GameplayUtils::GetCoinsBalance());
    co_await GameplayAssert::AssetInventorySlots(StartCapacity() + 1);
    GameplayAssert::AssertExpand<AInventoryView>(true);
    co_await CloseInventory();
  }

  // At 15 slots the limit is reached, and the offer must be gone.
  Routine Expand_Max_Slots_To_Expand_Fail() {
    co_await OpenInventoryOfCapacity(MaxCapacity());
    GameplayAssert::AssertExpand<AInventoryView>(false);
    co_await CloseInventory();
  }

  // Starts at 14, where the offer still stands, and buys the fifteenth slot, after which it must
  // disappear.
  Routine Expand_Last_Slot_For_Ad() {
    co_await OpenInventoryOfCapacity(MaxCapacity() - 1);
    co_await BuySlotForAd(MaxCapacity() - 1);
    GameplayAssert::AssertExpand<AInventoryView>(false);
    co_await Seconds(1);
    co_await CloseInventory();
  }

  Routine Fix_Expand_Inventory_Split_Select_Item() {
    // The items are set here and the game loaded directly, since LoadWithDefaultItems would
    // overwrite them with those of the table.
    defaultItemBase_->SetItems(GetInventoryItems());
    co_await LoadWithoutPrefs();
    co_await OpenInventory();
    co_await Seconds(1);
    co_await BuySlotForAd(StartCapacity());
    // Cells count from 0, so the old capacity is also the index of the new cell: ten cells are 0
    // to 9, and the bought one is 10.
    const int boughtCell = StartCapacity();

    co_await GameplayUtils::PressInventoryItem(0);
    co_await AssertObjectActive(SplitButton);
    co_await Seconds(1);
    co_await Press(SplitButton);
    // The other cells are all taken, so the split-off half of the 10 planks can only land in the
    // bought one.
    co_await GameplayAssert::InventoryHasItem(boughtCell, EObjectType::Plank, 5);
    co_await Seconds(1);

    // Selecting the new stack must work like any other, which the offered Drop button shows.
    co_await GameplayUtils::PressInventoryItem(boughtCell);
    co_await Seconds(1);
    co_await AssertObjectActive(DropButton);
    co_await CloseInventory();
  }

 private:
  // Ten stacks: workbenches do not share a cell.
  static std::vector<ItemVo> GetInventoryItems() {
    // Ten equal entries, of which the first is then replaced, leaving one stack of planks in cell
    // 0 and nine workbenches.
    std::vector<ItemVo> items(10, {EObjectType::Workbench, 1});
    items.front() = {EObjectType::Plank, 10};
    return items;
  }

  int StartCapacity() const { return inventorySettings_->ContainerSettings().StartCapacity; }
  int MaxCapacity() const { return StartCapacity() + inventorySettings_->ContainerSettings().MaxSlotsForAd; }

  Routine LoadWithDefaultItems() {
    defaultItemBase_->SetItems(ItemsAt(DefaultItemsBasePath));
    co_await LoadWithoutPrefs();
  }

  // The capacity is replaced after loading, because the inventory belongs to a player who must
  // exist first, and before the screen opens, so that it shows the new number of slots.
  Routine OpenInventoryOfCapacity(int capacity) {
    co_await LoadWithDefaultItems();
    co_await Seconds(2);
    co_await GameplayAssert::PlayerExists("PlayerExists");
    Gameplay::Inventory().ReplaceCapacity(capacity);
    co_await OpenInventory();
    co_await Seconds(1);
  }

  // Needs the inventory open and the ads substituted. The slot count is checked on both sides of
  // the purchase, so slotsBefore must be the exact capacity at the time of the call.
  static Routine BuySlotForAd(int slotsBefore) {
    GameplayAssert::AssertExpand<AInventoryView>(true);
    co_await GameplayAssert::AssetInventorySlots(slotsBefore);
    co_await GameplayUtils::ExpandContainer<AInventoryView>();
    co_await AssertUiViewActive<AActionView>();
    const engine::Handle<engine::Button> watch =
        &ShownOffer<Game::Ui::Actions::IActionForVideoView>().GetVideoAdButton();
    co_await Seconds(1);
    GameplayUtils::Click(*watch);
    co_await Seconds(4);
    co_await GameplayAssert::AssetInventorySlots(slotsBefore + 1);
  }

  // Created with the fixture, as SubstituteGame needs it at once. The cases change its items
  // afterwards, up to the load.
  std::shared_ptr<Mock::DefaultItemBase> defaultItemBase_ = std::make_shared<Mock::DefaultItemBase>();
  std::shared_ptr<Mock::InventorySettingsBase> inventorySettings_;
};

CASE(ExpandInventoryPlayableTest, Expand_Inventory_For_Ad_Success, .timeoutMs = TimeoutMs);
CASE(ExpandInventoryPlayableTest, Expand_Inventory_For_Coins_Success, .timeoutMs = TimeoutMs);
CASE(ExpandInventoryPlayableTest, Expand_Max_Slots_To_Expand_Fail, .timeoutMs = TimeoutMs);
CASE(ExpandInventoryPlayableTest, Expand_Last_Slot_For_Ad, .timeoutMs = TimeoutMs);
CASE(ExpandInventoryPlayableTest, Fix_Expand_Inventory_Split_Select_Item, .timeoutMs = TimeoutMs);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Container::Inventory
