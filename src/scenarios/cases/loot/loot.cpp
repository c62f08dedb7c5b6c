/*
 * Plays the picking up of a single piece of loot, first with room for it and then with a full
 * inventory, and follows the ways in which a full inventory gets one more slot.
 * SubstituteResources registers the doubles and keeps pointers to those that are adjusted later.
 * Loot place and starting items are set before the game is loaded, because the loaded game is what
 * picks them up. The cases about the hint await the case of the full inventory as their first half
 * and go on from the state it leaves.
 */
#include "core/db/tables/location.h"
#include "core/generated/capacity_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/offers.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/location.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "ui/containers/views.h"
#include "ui/hud/hint.h"
#include "ui/input/input_views.h"
#include "ui/interact/interact_view.h"
#include "ui/log/log_views.h"
#include "ui/project/load_window.h"

namespace Tests::Playable::Gameplay::Loot {
namespace {

using Db::EObjectType;
using Db::Constructions::IDefaultStructureBase;
using Db::Receipts::IDefaultItemsBase;
using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
using Game::Models::Location::EResourceType;
using Game::Models::RevenueTargeting::ERevenueTargetingType;
using Game::Models::RevenueTargeting::IRevenueTargetingHolder;
using Game::Ui::HintView;
using Game::Ui::Container::AInventoryView;
using Game::Ui::Interact::InteractView;

// A plank lies beside the player. When it does not fit, a hint offers one more slot.
class LootPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    SubstituteAdsThatComplete();
    defaultItemsBase_ = Substitute<IDefaultItemsBase, Mock::DefaultItemBase>();
    SubstitutePrefs();
    Substitute<IDefaultStructureBase, Mock::DefaultStructureBase>();
    // Starts as None. A case that depends on the kind of player changes it through the kept
    // pointer before the game is loaded.
    revenueTargetingHolder_ =
        Substitute<IRevenueTargetingHolder, Mock::RevenueTargetingHolder>(ERevenueTargetingType::None);
    locationViewHolder_ = Substitute<ILocationViewHolder, Mock::LocationViewHolder>();
    // The one row of the loot table. SpawnLoot gives its place the same resource type and Collect
    // looks for the same object type, which is why both come from constants.
    Substitute<Db::Location::ILootBase, Db::Location::Impls::LootBase>()->lootVos = {
        {.resourceType = LOOT_RESOURCE_TYPE, .objectType = LOOT_OBJECT_TYPE, .chanceToFind = 100}};
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Collect_Loot() {
    co_await SpawnLoot();
    StartWith(DEFAULT_ITEMS_BASE_PATH);
    co_await GameplayUtils::Load();
    co_await Seconds(3);
    co_await GameHudWindow();
    co_await GameplayAssert::PlayerExists("PlayerExists");
    co_await LookAtLoot();
    // The plank is looked for in the first cell, so the starting items of this case have to leave
    // that cell to it.
    co_await Collect(0);
  }

  // Passes when the attempt leaves as many loot entities as there were before. The cases about the
  // hint continue right after it, while the hint is up, so a longer wait at its end would eat into
  // the time in which the hint can still be seen.
  Routine Collect_Loot_No_Place_Fail() {
    co_await SpawnLoot();
    StartWith(DEFAULT_ITEMS_BASE_INVENTORY_FULL_PATH);
    co_await GameplayUtils::Load();
    co_await GameHudWindow();
    co_await GameplayAssert::PlayerExists("PlayerExists");

    // Counted in the running game and not assumed to be 1, so other loot in the world does not
    // disturb the comparison.
    const std::size_t lootCount = LootCount();
    co_await LookAtLoot();
    co_await ReachForLoot();
    Assert::AreEqual(lootCount, LootCount());
    co_await GameHudWindow();
  }

  Routine Collect_Loot_ExpandInventory_Via_Hint_PayingUser() {
    // Has to come before the next line, which loads the game.
    revenueTargetingHolder_->SetPlayerType(ERevenueTargetingType::Paying);
    co_await Collect_Loot_No_Place_Fail();
    co_await GameplayUtils::AddCoinsForPlayer(100);
    // Read after the coins were added, so the last check sees the price alone: at a price of 20, a
    // balance of 150 must end at 130.
    const int coins = GameplayUtils::GetCoinsBalance();
    AssertSlotIsOffered();
    const int price = PriceOnHint();

    co_await AcceptHint();
    co_await CollectIntoNewSlot();
    Assert::AreEqual(coins - price, GameplayUtils::GetCoinsBalance());
  }

  Routine Gameplay_Collect_Loot_ExpandInventory_Via_Hint_PayingUser_Not_Enough_Coins() {
    using Game::Ui::Shop::FrictionlessIapPurchaseView;

    revenueTargetingHolder_->SetPlayerType(ERevenueTargetingType::Paying);
    co_await Collect_Loot_No_Place_Fail();
    // No coins are added in this case. It needs a balance below the price, since accepting the
    // hint is expected to open the shop window and not to give the slot at once.
    const int coins = GameplayUtils::GetCoinsBalance();
    AssertSlotIsOffered();
    const int price = PriceOnHint();

    co_await AcceptHint();
    co_await AssertUiViewActive<FrictionlessIapPurchaseView>();
    const auto& offer = Find<FrictionlessIapPurchaseView>();
    // Read while the window still shows the pack; the button pressed next starts the purchase.
    const int bought = RewardOf(offer);
    co_await Press(offer.ButtonBuy->object());
    co_await Seconds(1);
    co_await AssertObjectActive("[IapPurchaseStatusView] IndicatorLoad");
    co_await Seconds(3);

    co_await CollectIntoNewSlot();
    // Both movements show in the balance. With 5 coins, a pack of 100 and a price of 20, it must
    // be 85.
    Assert::AreEqual(coins + bought - price, GameplayUtils::GetCoinsBalance());
    co_await Seconds(1);
  }

  Routine Gameplay_Collect_Loot_ExpandInventory_Via_Hint_NonPayingUser() {
    revenueTargetingHolder_->SetPlayerType(ERevenueTargetingType::NonPaying);
    co_await Collect_Loot_No_Place_Fail();
    // The player gets the same 100 coins as the paying one and is still led to an ad, so it is the
    // kind of player that decides here, not the balance.
    co_await GameplayUtils::AddCoinsForPlayer(100);
    AssertSlotIsOffered();

    co_await AcceptHint();
    co_await AssertUiViewActive<Game::Ui::LoadAd::LoadView>(OnProjectCanvas);
    co_await Seconds(3);
    co_await CollectIntoNewSlot();
  }

  Routine Gameplay_Collect_Loot_Do_Not_Use_Hint() {
    co_await Collect_Loot_No_Place_Fail();
    // Both opacities are compared exactly, so neither check may fall into a fade: the hint is
    // fully there now and fully gone six seconds later.
    Assert::AreEqual(1.f, HintAlpha());
    co_await Seconds(6);
    Assert::AreEqual(0.f, HintAlpha());
  }

 private:
  static constexpr const char* DEFAULT_ITEMS_BASE_PATH = "BaseGameLoop/Loot/LootTest_DefaultItemsBase";
  static constexpr const char* DEFAULT_ITEMS_BASE_INVENTORY_FULL_PATH =
      "BaseGameLoop/Loot/LootTest_DefaultItemsBase_InventoryFull";
  static constexpr EObjectType LOOT_OBJECT_TYPE = EObjectType::Plank;
  static constexpr EResourceType LOOT_RESOURCE_TYPE = EResourceType::Food;

  // Replaces the list of the location double, so this place is the only one it offers. The list
  // holds the address of the component, which is why the object has to outlast the load that
  // follows.
  Routine SpawnLoot() {
    auto& place = CreateKeptObject("Test Loot Place", {0.5f, 1, 0}).Add<Game::Location::LootPlace>();
    place.resourceType = LOOT_RESOURCE_TYPE;
    locationViewHolder_->lootPlaces = {&place};
    co_await NextFrame();
  }

  void StartWith(std::string_view itemsPath) { defaultItemsBase_->SetItems(ItemsAt(itemsPath)); }

  // The HUD counts as open once both its touchpad and its movement view have appeared, each within
  // its own limit of 2.
  static Routine GameHudWindow() {
    co_await WaitFor(ObjectAppeared<Game::Ui::Input::TouchpadView>(), 2);
    co_await WaitFor(ObjectAppeared<Game::Ui::Input::MoveView>(), 2);
  }

  // The drag has to bring the place made by SpawnLoot into the player's view, and InteractView is
  // the sign that it did. Whoever moves the place must adjust the drag too.
  static Routine LookAtLoot() {
    co_await GameplayUtils::FakeTouchDown(300);
    co_await Seconds(1);
    co_await WaitFor(ObjectAppeared<InteractView>(), 2);
  }

  // The game's log tells how it went, either way.
  static Routine ReachForLoot() {
    co_await Press("[InteractView] Button - Interact");
    co_await WaitFor(ObjectAppeared<Game::Ui::DisplayLogView>(), 2);
    co_await Seconds(0.2);
    co_await GameplayAssert::AssertGameLog();
    co_await Seconds(1);
  }

  // Picks up the loot, then checks in the open inventory that the cell, counted from 0, holds the
  // plank with a count of 1. The window is closed again so that the routine ends on the HUD, as it
  // began.
  static Routine Collect(int cellIndex) {
    co_await ReachForLoot();
    co_await Press("[InteractView] Button - Inventory");
    co_await WaitFor(ObjectAppeared<AInventoryView>(), 2);
    co_await GameplayAssert::InventoryHasItem(cellIndex, LOOT_OBJECT_TYPE, 1);
    co_await Seconds(1);
    co_await Press("[CloseView] Button - Close");
    co_await AssertUiViewInactive<AInventoryView>();
    co_await GameHudWindow();
  }

  // Cells count from 0, so the old capacity is also the index of the added cell: with a capacity
  // of 10, the inventory must now have 11 and the plank must lie in cell 10.
  Routine CollectIntoNewSlot() const {
    AssetInventoryEntityCapacity(StartCapacity() + 1);
    co_await Seconds(1);
    co_await Collect(StartCapacity());
  }

  static Routine AcceptHint() {
    co_await Press("[HintView] Button - Accept");
    co_await Seconds(1);
    Assert::AreEqual(0.f, HintAlpha());
  }

  // The hint is fully visible while the capacity is still the one at the start, so the slot is
  // offered but not yet given.
  void AssertSlotIsOffered() const {
    Assert::AreEqual(1.f, HintAlpha());
    AssetInventoryEntityCapacity(StartCapacity());
  }

  // Fails unless the hint asks for coins, and for no ad.
  static int PriceOnHint() {
    const HintView& hint = Find<HintView>();
    Assert::IsTrue(hint.IsShow());
    Assert::IsFalse(hint.ImageVideo->ActiveSelf());
    Assert::IsTrue(hint.ImageCoins->ActiveSelf());
    return GameplayUtils::NumberIn(*hint.TextCoinPrice);
  }

  // Asks the inventory entity and not the window, so it works while the inventory is closed.
  static void AssetInventoryEntityCapacity(int expected) {
    Assert::AreEqual(expected, Inventory().capacity().Value);
  }

  // A hidden hint can still be found and answers 0; the cases rely on that after the hint has
  // gone.
  static float HintAlpha() { return Find<HintView>().Canvas->alpha(); }
  static std::size_t LootCount() {
    return Contexts::sharedInstance().game().GetGroup(GameMatcher::Loot()).size();
  }
  int StartCapacity() const { return inventorySettings_.ContainerSettings().StartCapacity; }

  // Kept so that a case can choose the items after the double has been registered.
  std::shared_ptr<Mock::DefaultItemBase> defaultItemsBase_;
  // No substitute: it is what the game's own table is expected to say.
  const Mock::InventorySettingsBase inventorySettings_{
      {.StartCapacity = 10, .MaxSlotsForAd = 5, .AddSlotsForCoinsPrice = 20}};
  std::shared_ptr<Mock::LocationViewHolder> locationViewHolder_;
  std::shared_ptr<Mock::RevenueTargetingHolder> revenueTargetingHolder_;
};

// The limit of 50 seconds has to cover the load and the fixed waits, and in the cases about the
// hint the whole failed attempt as well.
CASE(LootPlayableTest, Collect_Loot, .timeoutMs = 50'000);
CASE(LootPlayableTest, Collect_Loot_No_Place_Fail, .timeoutMs = 50'000);
CASE(LootPlayableTest, Collect_Loot_ExpandInventory_Via_Hint_PayingUser, .timeoutMs = 50'000);
CASE(LootPlayableTest, Gameplay_Collect_Loot_ExpandInventory_Via_Hint_PayingUser_Not_Enough_Coins,
     .timeoutMs = 50'000);
CASE(LootPlayableTest, Gameplay_Collect_Loot_ExpandInventory_Via_Hint_NonPayingUser, .timeoutMs = 50'000);
CASE(LootPlayableTest, Gameplay_Collect_Loot_Do_Not_Use_Hint, .timeoutMs = 50'000);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Loot
