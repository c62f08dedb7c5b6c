// Crafting at a bonfire that stands on a floor at the player's feet.

#include "core/db/tables/services.h"
#include "core/find_entities.h"
#include "crafting/generated/craft_slot_context.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/station_component.h"
#include "game_model/generated/uid_component.h"
#include "monetization/execute_action_services.h"
#include "scenarios/cases/offers.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "ui/containers/views.h"
#include "ui/craft/slot_views.h"
#include "ui/craft/views.h"

namespace Tests::Playable::Gameplay {
namespace {

using namespace Game::Ui::Actions;
using namespace Game::Ui::Craft;
using namespace Game::Ui::Shop;
using namespace Ecs::Action::Services::ExecuteActionService;
using enum Db::EObjectType;
using Db::EObjectType;
using Db::Services::EExecuteActionServiceType;
using Db::Stations::StationType;
using GameplayUtils::GetCoinsBalance;

// Recipe tables go through UseReceipts to ReceiptsAt, while the full inventory goes through
// FillInventory to ItemsAt. Both have to be chosen before the game is loaded.
constexpr const char* ReceiptsBase = "BaseGameLoop/Craft/ReceiptsBase";
constexpr const char* ReceiptsBaseHat = "BaseGameLoop/Craft/ReceiptsBase_Hat";
constexpr const char* ReceiptsBaseCoinsCraft = "BaseGameLoop/Craft/ReceiptsBaseCoinsCraft";
constexpr const char* ReceiptsBaseNoCoins = "BaseGameLoop/Craft/ReceiptsBaseNoCoins";
constexpr const char* ReceiptsBaseWithProcessTime = "BaseGameLoop/Craft/ReceiptsBase_ProcessTime";
constexpr const char* ReceiptsBaseWaitProcessing = "BaseGameLoop/Craft/ReceiptsBase_WaitProcessing";
constexpr const char* DefaultItemsBaseInventoryFullPath =
    "BaseGameLoop/Collect/DefaultItemsBase_InventoryFull";

// The same button pays for a speed-up, an inventory slot and a craft slot, so a change to its name
// reaches cases in all three classes below.
constexpr const char* PayWithCoins = "[ActionForCoins] Button - Take for coins";
constexpr float LookDownPixels = 450;

// Copies the group into a vector so that it can be indexed and searched. The entities still belong
// to the game, so fetch the list again after a load instead of keeping it.
std::vector<GameEntity*> Stations() {
  const auto& group = Contexts::sharedInstance().game().GetGroup(GameMatcher::Station());
  return {group.begin(), group.end()};
}

// The player has a floor and ten planks, and is offered to pay with an ad or with coins.
class ABonfirePlayableTest : public UiTest {
 public:
  // Derived classes call this first and then add their own substitutes. The floor and the planks
  // fill inventory cells 0 and 1, which is why crafted coal is later looked for in cell 2.
  void SubstituteResources() override {
    defaultItemBase_ = Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>();
    defaultItemBase_->SetItems({{WoodenFloor, 1}, {Plank, 10}});
    Substitute<Db::Constructions::IDefaultStructureBase, Mock::DefaultStructureBase>(
        Mock::DefaultStructureBase::List{{{WoodenFloor}, {0, 0, 1}, 0}, {{Bonfire}, {0, 1, 1}, 0}});
    SubstituteAdOrCoins();
    GameplayUtils::MakeTutorialCompleted();
  }

 protected:
  static Routine OpenBonfire() {
    co_await GameplayUtils::FakeTouchDown(LookDownPixels);
    // The size is checked first because the next line reads index 1. The bonfire is expected
    // second in the group's order, so another station in the tables would upset both assertions.
    Assert::AreEqual(2, Stations().size(), "The stations");
    Assert::AreEqual(StationType::Bonfire, Stations()[1]->station().Type, "The second station");
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    co_await Seconds(1);
  }

  std::shared_ptr<Mock::DefaultItemBase> defaultItemBase_;
};

// With recipes, prefs and ads of the case's own.
class ABonfireWithReceiptsPlayableTest : public ABonfirePlayableTest {
 public:
  void SubstituteResources() override {
    ABonfirePlayableTest::SubstituteResources();
    playerPrefs_ = SubstitutePrefs();
    receiptsBase_ = Substitute<Db::Receipts::IReceiptsBase, Mock::ReceiptsBase>();
    // No ad state is set here. A case that relies on watching an ad calls LetAdsComplete before it
    // loads the game.
    emulatorSettings_ =
        Substitute<Libs::AdWrapper::IAdEmulatorSettings, Mock::AdEmulatorSettings>(/*preloads=*/true);
  }

 protected:
  // Swaps the contents of the table that is already substituted, so it can be called in the case
  // body, but before the load.
  void UseReceipts(const char* path) { receiptsBase_->SetReceipts(ReceiptsAt(path)); }
  void LetAdsComplete() { emulatorSettings_->SetAdEmulatorState(Libs::AdWrapper::EAdState::Complete); }

  std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> playerPrefs_;

 private:
  std::shared_ptr<Mock::ReceiptsBase> receiptsBase_;
  std::shared_ptr<Mock::AdEmulatorSettings> emulatorSettings_;
};

class GameCraftItemInStationPlayableTest final : public ABonfireWithReceiptsPlayableTest {
 public:
  Routine Gameplay_Craft_Item() {
    UseReceipts(ReceiptsBase);
    // The flag tells whether slot 0 should offer a speed-up. With this table it should not, so the
    // coal is taken without waiting.
    co_await StartCraftItem(Coal, false);
    co_await TakeCoalAndSelectFirstCell();
  }

  Routine Gameplay_Craft_Item_WaitProcessing() {
    UseReceipts(ReceiptsBaseWaitProcessing);
    co_await StartCraftItem(Coal, true);
    // Waits for the craft to finish by itself, where the speed-up cases pay to end it early.
    co_await Seconds(4);
    co_await TakeCoalAndSelectFirstCell();
  }

  Routine Gameplay_Craft_Item_ExpandInventory_And_Take_Item() {
    FillInventory();
    UseReceipts(ReceiptsBase);
    co_await StartCraftItem(Coal, false);
    // The slot count is read before the purchase and serves twice. Indices start at 0, so with 10
    // slots before, 11 are expected afterwards and the coal must lie at index 10, the new slot.
    const int slots = Find<Game::Ui::Container::AInventoryView>().GetInventorySlots();
    // Coins come after StartCraftItem, because that routine deletes the prefs and loads the game
    // anew.
    co_await GameplayUtils::AddCoinsForPlayer(100);
    co_await GameplayUtils::PressTakeItemFromSlot(0);
    co_await AssertUiViewActive<AActionView>();
    co_await Seconds(2);
    co_await Press(PayWithCoins);
    co_await Seconds(2);
    co_await GameplayAssert::AssetInventorySlots(slots + 1);
    co_await GameplayAssert::InventoryHasItem(slots, Coal, 2);
    co_await Seconds(1);
  }

  Routine Gameplay_Craft_Armor_And_Equip() {
    // Even with a full inventory the helmet can be taken: it must go to the equipment, so slot 0
    // empties and no offer to expand may open.
    FillInventory();
    UseReceipts(ReceiptsBaseHat);
    co_await StartCraftItem(FootballHelmet, false);
    co_await GameplayUtils::PressTakeItemFromSlot(0);
    co_await Seconds(1);
    co_await GameplayAssert::CraftSlotEmpty(0);
    co_await NoOfferIsOpen();
    co_await GameplayUtils::Close();
    co_await Seconds(1);
    co_await GameplayUtils::OpenInventory();
    co_await Seconds(1);
    co_await GameplayAssert::EquipmentHasItem(FootballHelmet);
  }

  Routine Gameplay_Craft_Item_SpeedUp_For_VideoAd_And_Take() {
    LetAdsComplete();
    UseReceipts(ReceiptsBaseWithProcessTime);
    co_await StartCraftItem(Coal, true);
    co_await AskForSpeedUp();
    co_await AssertUiViewActive<AActionView>();
    // The offer is found while it is open, so that the same view can be asked after the ad whether
    // it has closed.
    const engine::Handle<AActionView> offer = &Find<AActionView>();
    const engine::Handle<engine::Button> watch = &ShownOffer<IActionForVideoView>().GetVideoAdButton();
    co_await Seconds(1);
    GameplayUtils::Click(*watch);
    co_await Seconds(3);
    Assert::IsFalse(offer->IsShow(), "The action view has closed");
    co_await TakeFirstResult();

    // The second round presses the ad button by its name instead of through a handle. It needs
    // slot 0 empty, which TakeFirstResult has just checked.
    co_await CraftAgainAndAskForSpeedUp();
    co_await Press("[VideoAdOrCoinsView] Button - ShowAd");
    co_await Seconds(3);
    co_await TakeSecondResult();
  }

  Routine Gameplay_Craft_Item_SpeedUp_ReloadGame() {
    LetAdsComplete();
    UseReceipts(ReceiptsBaseWithProcessTime);
    co_await StartCraftItem(Coal, true);
    co_await Seconds(1);
    // Loads directly instead of calling StartCraftItem again, which would delete the prefs and
    // with them whatever was saved. The bonfire is then opened by hand, without the checks on the
    // stations that OpenBonfire makes.
    co_await GameplayUtils::Load();
    co_await GameplayUtils::FakeTouchDown(LookDownPixels);
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    co_await Seconds(1);
    co_await CraftHasOutlastedReload();
    co_await Seconds(2);
  }

  Routine Gameplay_Craft_Item_SpeedUp_For_Coins_And_Take() {
    // The 100 coins added below cover two speed-ups at 50 each.
    constexpr int Price = 50;
    UseReceipts(ReceiptsBaseWithProcessTime);
    co_await StartCraftItem(Coal, true);
    co_await GameplayUtils::AddCoinsForPlayer(100);
    co_await AskForSpeedUp();
    co_await AssertUiViewActive<AActionView>();
    int coins = GetCoinsBalance();
    co_await ClickCoinsButton();
    Assert::AreEqual(Price, coins - GetCoinsBalance(), "The price of the first speed-up");
    co_await TakeFirstResult();

    // The balance is read afresh so that the second difference covers the second payment alone.
    coins = GetCoinsBalance();
    co_await CraftAgainAndAskForSpeedUp();
    co_await Press(PayWithCoins);
    co_await Seconds(3);
    co_await TakeSecondResult();
    Assert::AreEqual(Price, coins - GetCoinsBalance(), "The price of the second speed-up");
  }

  Routine Gameplay_Craft_Item_SpeedUp_For_Coins_And_Take_Not_Enough_Coins() {
    UseReceipts(ReceiptsBaseNoCoins);
    co_await StartCraftItem(Coal, true);
    co_await AskForSpeedUp();
    co_await AssertUiViewActive<AActionView>();
    const engine::Handle<AActionView> offer = &Find<AActionView>();
    // The price text is kept as a handle because it is read only after the offer has been hidden
    // and a purchase has gone through.
    const engine::Handle<engine::Text> price = &ShownOffer<IActionForCoinsView>().GetCoinsCount();
    const int coins = GetCoinsBalance();
    co_await ClickCoinsButton();
    // Pressing the button without enough coins must take nothing; it only leads on to the purchase
    // view.
    Assert::AreEqual(coins, GetCoinsBalance(), "The coins before the purchase");

    co_await AssertUiViewActive<FrictionlessIapPurchaseView>();
    // The reward is read from the view before the purchase, while the view is known to be open.
    const int reward = RewardOf(Find<FrictionlessIapPurchaseView>());
    co_await Press(Find<FrictionlessIapPurchaseView>().ButtonBuy->object());
    co_await Seconds(10);
    Assert::AreEqual(coins + reward, GetCoinsBalance(), "The coins after the purchase");
    // Even with the reward the balance must stay below the price. That is the condition under
    // which the second purchase view is expected next.
    Assert::Less(GetCoinsBalance(), GameplayUtils::NumberIn(*price));

    co_await AssertUiViewActive<IapPurchaseView>();
    co_await Press(Find<IapPurchaseView>().CloseButton->object());
    co_await Seconds(1);
    Assert::IsTrue(offer->IsShow(), "The action view is shown again");
    GameplayUtils::Click(*offer->CloseButton);
    // Cell 2 is where the coal would have gone, so an empty cell shows that giving up the purchase
    // yielded no item.
    co_await GameplayAssert::InventoryCellIsEmpty(2);
    co_await Seconds(1);
    Validate4BonfireSlots();
  }

  Routine Gameplay_Craft_Coins() {
    UseReceipts(ReceiptsBaseCoinsCraft);
    // Replaces the floor and the planks, so the gold bar is the only item. Once it is spent, cells
    // 0 and 1 must both be empty, because the crafted coins go to the balance and not to the
    // inventory.
    defaultItemBase_->SetItems({{GoldBar, 1}});
    co_await StartCraftItem(Coin, false);
    co_await Seconds(1);
    co_await GameplayUtils::PressTakeItemFromSlot(0);
    co_await Seconds(1.5);
    // The prefs were deleted and no coins were added, so the whole balance comes from this one
    // craft.
    Assert::AreEqual(5, GetCoinsBalance());
    co_await GameplayAssert::CraftSlotEmpty(0);
    co_await GameplayAssert::InventoryCellIsEmpty(0);
    co_await GameplayAssert::InventoryCellIsEmpty(1);
    co_await Seconds(1);
    Validate4BonfireSlots();
    co_await Seconds(2);
  }

 private:
  void FillInventory() { defaultItemBase_->SetItems(ItemsAt(DefaultItemsBaseInventoryFullPath)); }

  // Common start of the cases in this class. Item and recipe tables must be set before the call,
  // since it loads the game. It returns with the craft in slot 0, where the later steps look for
  // it.
  Routine StartCraftItem(EObjectType craftedObjectType, bool withSpeedUp) {
    co_await GameplayUtils::DeletePlayerPrefs(*playerPrefs_);
    co_await GameplayUtils::Load();
    co_await OpenBonfire();
    co_await AssertUiViewActive<StationCraftSlotsView>();
    co_await AssertUiViewActive<ACraftStartView>();
    co_await GameplayUtils::StartCraft();
    co_await Seconds(1);
    co_await GameplayAssert::CraftSlotHasItem(0, craftedObjectType, withSpeedUp);
    co_await Seconds(1);
    Validate4BonfireSlots();
  }

  // Finds the bonfire by type, not by position, and asserts that it exists before the iterator is
  // used. Slots are separate entities matched by the bonfire's uid. The count of 4 includes locked
  // slots, as the cases that call this never unlock one.
  static void Validate4BonfireSlots() {
    const std::vector<GameEntity*> stations = Stations();
    const auto bonfire = std::ranges::find(stations, StationType::Bonfire,
                                           [](const GameEntity* station) { return station->station().Type; });
    Assert::IsTrue(bonfire != stations.end(), "There is a bonfire");
    const auto slots =
        GetEntitiesWithInContainer(Contexts::sharedInstance().craftSlot(), (*bonfire)->uid().Value);
    Assert::AreEqual(4, slots.size(), "The slots of the bonfire");
  }

  static Routine TakeCoalAndSelectFirstCell() {
    co_await GameplayUtils::PressTakeItemFromSlot(0);
    co_await Seconds(1);
    // One craft yields two coal, which land behind the floor in cell 0 and the planks in cell 1.
    co_await GameplayAssert::InventoryHasItem(2, Coal, 2);
    co_await Seconds(2);
    co_await GameplayUtils::PressInventoryItem(0);
    co_await Seconds(1);
  }

  static Routine AskForSpeedUp() {
    co_await Seconds(1);
    co_await GameplayUtils::PressSpeedUpItemFromSlot(0);
    co_await Seconds(1);
  }

  static Routine ClickCoinsButton() {
    // Both handles are taken before the click, because the offer is expected to be hidden
    // afterwards, whether or not the player could afford it.
    const engine::Handle<AActionView> offer = &Find<AActionView>();
    const engine::Handle<engine::Button> pay = &ShownOffer<IActionForCoinsView>().GetCoinsButton();
    co_await Seconds(1);
    GameplayUtils::Click(*pay);
    co_await Seconds(1);
    Assert::IsFalse(offer->IsShow(), "The action view is hidden");
  }

  static Routine TakeFirstResult() {
    // Checked before the press, so that an unfinished craft fails here and not later as missing
    // coal.
    co_await GameplayAssert::CanTakeItemFromCraftSlot(0);
    co_await GameplayUtils::PressTakeItemFromSlot(0);
    co_await Seconds(1);
    co_await GameplayAssert::InventoryHasItem(2, Coal, 2);
    co_await Seconds(1);
    Validate4BonfireSlots();
    co_await GameplayAssert::CraftSlotEmpty(0);
  }

  static Routine CraftAgainAndAskForSpeedUp() {
    co_await GameplayUtils::StartCraft();
    co_await Seconds(1);
    co_await GameplayAssert::CraftSlotHasItem(0, Coal, true);
    co_await AskForSpeedUp();
  }

  static Routine TakeSecondResult() {
    co_await GameplayAssert::CanTakeItemFromCraftSlot(0);
    co_await GameplayUtils::PressTakeItemFromSlot(0);
    Validate4BonfireSlots();
    co_await GameplayAssert::CraftSlotEmpty(0);
    // The second result must join the first stack: 2 and 2 make 4 in the same cell.
    co_await GameplayAssert::InventoryHasItem(2, Coal, 4);
  }

  // A routine of its own because the known failure of the reload case names it as the step;
  // renaming it means changing that string too.
  static Routine CraftHasOutlastedReload() { co_await GameplayAssert::CraftSlotHasItem(0, Coal, true); }
};

CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Item, .isMarked = false);
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Item_WaitProcessing, .isMarked = false);
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Item_ExpandInventory_And_Take_Item,
     .isMarked = false);
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Armor_And_Equip, .isMarked = false);
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Item_SpeedUp_For_VideoAd_And_Take, .isMarked = false);
// Craft slots are not saved.
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Item_SpeedUp_ReloadGame, .isMarked = false,
     .failsAt = {.step = "CraftHasOutlastedReload", .reason = "The slot shows an icon"});
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Item_SpeedUp_For_Coins_And_Take, .isMarked = false);
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Item_SpeedUp_For_Coins_And_Take_Not_Enough_Coins,
     .isMarked = false);
CASE(GameCraftItemInStationPlayableTest, Gameplay_Craft_Coins, .isMarked = false);

// A second craft is started while the first lies in the only open slot.
class GameFrictionlessCraftItemInStationPlayableTest final : public ABonfireWithReceiptsPlayableTest {
 public:
  void SubstituteResources() override {
    ABonfireWithReceiptsPlayableTest::SubstituteResources();
    // Kept so that two of the cases can set the service type before the game is loaded.
    serviceTypesBase_ = Substitute<Db::Services::IServiceTypesBase, Db::Services::Impls::ServiceTypesBase>();
  }

  Routine Gameplay_Craft_Item_Frictionless_Unlock_Slot() {
    // Ten planks are enough for both crafts, so paying for the slot is all that is needed: the
    // second craft must appear in slot 1 without another press on start.
    co_await CraftTwiceAndPayForSlot(10);
    co_await Seconds(1);
    co_await GameplayAssert::CraftSlotHasItem(1, Coal, false);
    co_await Seconds(1);
  }

  Routine Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources() {
    LetAdsComplete();
    // The first craft uses up the only plank. Once the slot is paid for, the second craft lacks
    // its resources, and the view that offers them for an ad must open.
    co_await CraftTwiceAndPayForSlot(1);
    co_await Seconds(2);
    co_await Press("[FrictionlessCraftView] Button - AddResourcesForAd");
    co_await Seconds(3);
    co_await GameplayAssert::CraftSlotHasItem(1, Coal, false, 2);
    co_await Seconds(1);
  }

  Routine Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources_Cancel() {
    co_await CraftTwiceAndPayForSlot(1);
    co_await Seconds(1);
    co_await Press("[FrictionlessCraftView] Button - Close");
    co_await Seconds(1);
    // Closing the view must end the whole chain, leaving neither the offer nor the resource view
    // open.
    co_await NoOfferIsOpen();
    co_await AssertUiViewInactive<FrictionlessCraftView>();
  }

  Routine Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources_Via_ActionForCoins() {
    serviceTypesBase_->executeActionServiceType = EExecuteActionServiceType::ExecuteActionForCoinsService;
    // Nothing in the game reads that table's choice.
    ResourceSubstitute::ReplaceSubstitute<IExecuteActionService, Impl::ExecuteActionForCoinsService>();
    // Runs the other case's body under a different service. The replacement has to come first,
    // because that body loads the game.
    co_await Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources();
  }

  Routine Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources_Via_ActionForVideoAndCoins() {
    // Unlike the case above, this one leaves the service set up by the base class in place.
    serviceTypesBase_->executeActionServiceType = EExecuteActionServiceType::ExecuteActionForAdOrCoinsService;
    co_await Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources();
  }

 private:
  // Both tables are set before the load. The second start finds slot 0 still occupied, so instead
  // of crafting it opens the offer for another slot, which is then paid with part of the 100
  // coins.
  Routine CraftTwiceAndPayForSlot(int planks) {
    defaultItemBase_->SetItems({{WoodenFloor, 1}, {Plank, planks}});
    UseReceipts(ReceiptsBase);
    co_await GameplayUtils::Load();
    co_await GameplayUtils::AddCoinsForPlayer(100);
    co_await OpenBonfire();
    co_await GameplayUtils::StartCraft();
    co_await Seconds(1);
    co_await GameplayAssert::CraftSlotHasItem(0, Coal, false);
    co_await GameplayUtils::StartCraft();
    co_await Seconds(2);
    co_await Press(PayWithCoins);
  }

  std::shared_ptr<Db::Services::Impls::ServiceTypesBase> serviceTypesBase_;
};

CASE(GameFrictionlessCraftItemInStationPlayableTest, Gameplay_Craft_Item_Frictionless_Unlock_Slot,
     .isMarked = false);
CASE(GameFrictionlessCraftItemInStationPlayableTest,
     Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources, .isMarked = false);
CASE(GameFrictionlessCraftItemInStationPlayableTest,
     Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources_Cancel, .isMarked = false);
CASE(GameFrictionlessCraftItemInStationPlayableTest,
     Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources_Via_ActionForCoins, .isMarked = false);
CASE(GameFrictionlessCraftItemInStationPlayableTest,
     Gameplay_Craft_Item_Frictionless_Unlock_Slot_Buy_Resources_Via_ActionForVideoAndCoins,
     .isMarked = false);

// With the game's own recipes and prices. The player's coins are enough for two slots.
class GameUnlockCraftSlotPlayableTest final : public ABonfirePlayableTest {
 public:
  Routine UnlockSlots() {
    co_await GameplayUtils::Load();
    // Two slots at 10 each leave 5 of the 25 coins, too few for the third, which is why that one
    // goes through the purchase views.
    co_await GameplayUtils::AddCoinsForPlayer(25);
    co_await OpenBonfire();
    co_await AssertUiViewActive<StationCraftSlotsView>();
    co_await AssertUiViewActive<ACraftStartView>();
    Assert::AreEqual(4, Cells().Count(), "The cells of the slots");
    // Only the first slot may be open at the start; the comparison with i == 0 checks the open one
    // and the locked ones in a single loop.
    for (int i = 0; i < 4; ++i) Assert::AreEqual(i == 0, SlotUnlocked(i), "The slot is open");

    co_await UnlockSlotForCoins(1);
    co_await UnlockSlotForCoins(2);
    co_await UnlockSlotForCoinsWithIap(3);
    for (int i = 0; i < 4; ++i) Assert::IsTrue(SlotUnlocked(i), "The slot is open");
    // Nothing is taken out between the rounds, so each new craft must land in the next free slot,
    // and slot i is filled in round i.
    for (int i = 0; i < 4; ++i) co_await CraftItemInSlot(i);
  }

 private:
  // Has to match the price in the game's own data, since this class does not substitute it.
  static constexpr int SlotPrice = 10;

  // Looks the view up on each call, so the bonfire's window must be open.
  static const CollectionStationCraftSlotItems& Cells() {
    return *Find<StationCraftSlotsView>().collectionStationCraftSlotItems;
  }
  // A locked slot shows its plus, so an inactive one means that the slot is open.
  static bool SlotUnlocked(int slotIndex) { return !Cells()[slotIndex].Plus->ActiveSelf(); }

  static Routine AskForSlot(int slotIndex) {
    GameplayUtils::Click(*Cells()[slotIndex].ButtonUnlock);
    co_await Seconds(1);
    co_await AssertUiViewActive<AActionView>();
  }

  static Routine UnlockSlotForCoins(int slotIndex) {
    co_await AskForSlot(slotIndex);
    const int coins = GetCoinsBalance();
    co_await Press(PayWithCoins);
    co_await Seconds(1);
    // The balance was read after the offer opened and before the payment, so the difference is the
    // price of this slot alone.
    Assert::AreEqual(SlotPrice, coins - GetCoinsBalance(), "The price of the slot");
    co_await NoOfferIsOpen();
  }

  static Routine UnlockSlotForCoinsWithIap(int slotIndex) {
    co_await AskForSlot(slotIndex);
    const int coins = GetCoinsBalance();
    co_await Press(PayWithCoins);
    co_await Seconds(1);
    co_await AssertUiViewActive<FrictionlessIapPurchaseView>();
    const int firstPack = RewardOf(Find<FrictionlessIapPurchaseView>());
    co_await Press("[FrictionlessPurchaseView] Button - Buy");
    co_await Seconds(5);
    co_await AssertUiViewActive<IapPurchaseView>();
    const int secondPack = RewardOf(Find<IapPurchaseView>());
    co_await Press(Find<IapPurchaseView>().ButtonBuy->object());
    co_await Seconds(5);
    co_await NoOfferIsOpen();
    // Two packs are bought and the slot is then paid for without another press. Starting from 5
    // coins, the balance must be 5 plus both rewards minus 10.
    Assert::AreEqual(coins + firstPack + secondPack - SlotPrice, GetCoinsBalance());
    co_await Seconds(1);
  }

  // Expects a speed-up on the slot, because crafting with the game's own recipes takes time; the
  // result is left where it is.
  static Routine CraftItemInSlot(int slotIndex) {
    co_await GameplayUtils::StartCraft();
    co_await Seconds(1);
    co_await GameplayAssert::CraftSlotHasItem(slotIndex, Coal, true);
    co_await Seconds(1);
  }
};

CASE(GameUnlockCraftSlotPlayableTest, UnlockSlots, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay
