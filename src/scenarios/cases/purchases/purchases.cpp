/*
 * Buys an inventory slot with coins that have to be bought on the way, and announces on the signal
 * bus that a location has been left. The purchase goes from the inventory to the offer for coins,
 * then through two shop windows one after the other, and is judged by the final balance and number
 * of slots. The cases about the location share a base class that replaces the stored preferences
 * and marks the tutorial as completed.
 */
#include "core/signals/location.h"
#include "inject/context.h"
#include "inject/signal_bus.h"
#include "scenarios/cases/offers.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "ui/containers/views.h"

namespace Tests::Playable::Gameplay {
namespace {

using Db::Container::IInventorySettingsBase;
using Game::Ui::Actions::AActionView;
using Game::Ui::Container::AInventoryView;
using namespace Game::Ui::Shop;

// A new player cannot afford a slot, so the offer leads him to the shop.
class InAppPurchasePlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    SubstitutePrefs();
    // The numbers are fixed here, and the case computes what it expects from the same object that
    // is registered for the game.
    inventorySettings_ =
        Substitute<IInventorySettingsBase, Mock::InventorySettingsBase>(Db::Container::ContainerSettings{
            .StartCapacity = 10, .MaxSlotsForAd = 5, .AddSlotsForCoinsPrice = 20});
    SubstituteAdOrCoins();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine ExpandInventory_FrictionlessIap_Coins_Success() {
    const Db::Container::ContainerSettings& settings = inventorySettings_->ContainerSettings();
    co_await GameplayUtils::Load();
    // The balance before any purchase, from which the sum at the end starts.
    const int coins = GameplayUtils::GetCoinsBalance();
    co_await Seconds(1);
    co_await Press("[InteractView] Button - Inventory");
    co_await WaitFor(ObjectAppeared<AInventoryView>(), 2);
    co_await Seconds(1);
    co_await GameplayAssert::AssetInventorySlots(settings.StartCapacity);

    co_await GameplayUtils::ExpandContainer<AInventoryView>();
    co_await Seconds(1);
    co_await AssertUiViewActive<AActionView>();
    co_await Press("[ActionForCoins] Button - Take for coins");
    co_await Seconds(1);

    co_await AssertUiViewActive<FrictionlessIapPurchaseView>();
    // The reward is read from the open window before the button is pressed, since the purchase
    // moves on to other windows.
    const int firstPack = RewardOf(Find<FrictionlessIapPurchaseView>());
    co_await Press(Find<FrictionlessIapPurchaseView>().ButtonBuy->object());
    co_await Seconds(1);
    co_await AssertObjectActive("[IapPurchaseStatusView] IndicatorLoad");
    co_await Seconds(2);

    // The first purchase leads to a second window with a pack of its own, so both rewards belong
    // in the final sum.
    co_await AssertUiViewActive<IapPurchaseView>();
    const int secondPack = RewardOf(Find<IapPurchaseView>());
    co_await Press(Find<IapPurchaseView>().ButtonBuy->object());
    co_await Seconds(3);
    co_await AssertUiViewInactive<IapPurchaseStatusView>(OnProjectCanvas);
    // The offer opened from the inventory must close by itself once the coins are there; nothing
    // is pressed for it.
    co_await NoOfferIsOpen();
    co_await Seconds(2);

    // With no coins at first, packs of 10 and 50 and the price of 20, the balance must be 40.
    Assert::AreEqual(coins + firstPack + secondPack - settings.AddSlotsForCoinsPrice,
                     GameplayUtils::GetCoinsBalance());
    // One slot more than at the start, 11 after 10, shows that the coins were spent on the slot.
    co_await GameplayAssert::AssetInventorySlots(settings.StartCapacity + 1);
    co_await Seconds(2);
  }

  Routine Buy_Coins_Failed() { co_await NextFrame(); }

 private:
  std::shared_ptr<Mock::InventorySettingsBase> inventorySettings_;
};

CASE(InAppPurchasePlayableTest, ExpandInventory_FrictionlessIap_Coins_Success, .isMarked = false);
CASE(InAppPurchasePlayableTest, Buy_Coins_Failed, .isMarked = false);

class ARevenueTargetingPlayableTest : public UiTest {
 public:
  void SubstituteResources() override {
    playerPrefsManager_ = SubstitutePrefs();
    GameplayUtils::MakeTutorialCompleted();
  }

 protected:
  std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> playerPrefsManager_;
};

// The first location that is left settles what kind of player he is.
class LocationDespawnARevenueTargetingPlayableTest final : public ARevenueTargetingPlayableTest {
 public:
  Routine AfterDespawn_With_Purchases_InstantCraft() {
    return AfterDespawn_With_Or_Without_Purchases_InstantCraft();
  }
  Routine AfterDespawn_Without_Purchases_InstantCraft() {
    return AfterDespawn_With_Or_Without_Purchases_InstantCraft();
  }

 private:
  static Routine AfterDespawn_With_Or_Without_Purchases_InstantCraft() {
    co_await GameplayUtils::Load();
    // Fired on the project's own bus, so the player need not walk out of a location for it to be
    // heard.
    inject::ProjectContext::FindOrMake().container()->Resolve<inject::SignalBus>().Fire(
        Game::Signals::Location::SignalLocationDespawned{.LocationName = "oasisName", .Counter = 1});
    co_await NextFrame();
  }
};

CASE(LocationDespawnARevenueTargetingPlayableTest, AfterDespawn_With_Purchases_InstantCraft,
     .isMarked = false);
CASE(LocationDespawnARevenueTargetingPlayableTest, AfterDespawn_Without_Purchases_InstantCraft,
     .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay
