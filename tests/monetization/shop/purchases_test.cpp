/*
 * Checks buying in the shop from the open window to the granted reward, and what a subscription
 * and the player's type add to it. Tests open a product with a signal, press its button, let the
 * purchase run for a little over two seconds, and then read coins, inbox, windows and callbacks.
 * The simulated store can be offline, refuse products, fail, or deliver pending purchases. The
 * last tests cover the player's type, kept in the prefs between runs, and the subscription
 * bonuses, which have a limit on how often they are given.
 */
#include "actions/generated/action_context.h"
#include "core/db/tables/bonus.h"
#include "core/db/tables/products.h"
#include "core/generated/capacity_component.h"
#include "core/signals/game.h"
#include "core/signals/location.h"
#include "core/utils/storage/player_prefs.h"
#include "core/utils/time/date_time_service.h"
#include "inventory/generated/container_context.h"
#include "monetization/revenue_targeting_visibility.h"
#include "monetization/shop/product_windows.h"
#include "monetization/shop/purchase_service.h"
#include "shop_fixture.h"
#include "ui/generated/signal_context.h"
#include "ui/status/coins.h"

namespace {

using namespace Game::Models::RevenueTargeting;
using namespace Game::Ui::Shop;
using namespace Purchase::Services;
using Db::EObjectType;
using Db::Reward::ERewardType;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;
using testing::HasSubstr;
using Texts = std::vector<std::string>;

// Records both callbacks of an opened product in one list, so their order shows too. A sale gives
// "purchased" and then "execute"; a failure or a window left unused gives "execute" alone.
class Purchases : public ShopFixture {
 protected:
  void Offer(EProductName product) {
    contexts().signal().CreateEntity()->AddSignalOpenIap(
        {product, {}, [this] { heard_.push_back("purchased"); }, [this] { heard_.push_back("execute"); }});
    Step();
  }
  void PressBuy() { Press("[IapPurchaseView] Button - Buy"); }
  ERevenueTargetingType PlayerType() { return Get<IRevenueTargetingHolder>().Type(); }

  Names heard_;
};

TEST_F(Purchases, CoverTheScreenForTwoSecondsAndFillTheInbox) {
  Begin();
  Offer(EProductName::StartOffers1);
  PressBuy();
  Play(1);
  // Halfway through the purchase a tap outside must not close the window, which otherwise closes
  // that way.
  PressBesideTheWindow();
  EXPECT_TRUE(Get<IapPurchaseStatusView>().IndicatorLoad->ActiveInHierarchy());
  EXPECT_EQ(Windows(), Texts{"IapPurchase"});
  // Brings the total to 2.2 seconds, just past the two during which the screen is covered.
  Play(1.2);
  EXPECT_EQ(InInbox(EObjectType::Bandage), 5);
  EXPECT_EQ(InInbox(EObjectType::BottleOfWater), 3);
  EXPECT_EQ(heard_, (Texts{"purchased", "execute"}));
  EXPECT_EQ(Windows(), Texts{});
  EXPECT_EQ(PlayerType(), ERevenueTargetingType::Paying);
}

TEST_F(Purchases, ThatFailTellWhyAndCanBeTriedAgain) {
  Begin();
  const auto& sales = Record<Game::Signals::Iap::SignalIapSuccessPurchase>();
  Store().failure = kits::PurchaseFailureReason::PaymentDeclined;
  Offer(EProductName::CoinsPack1);
  PressBuy();
  Play(2.2);
  EXPECT_EQ(Get<IapPurchaseStatusView>().ErrorCode->text(), "ErrorCode: The payment was declined");
  // The failure is reported at once, without waiting for the player to close the message.
  EXPECT_EQ(heard_, Texts{"execute"});
  EXPECT_TRUE(sales.empty());
  EXPECT_EQ(Coins(), 0);
  EXPECT_EQ(PlayerType(), ERevenueTargetingType::None);

  // The product window is still open under the message, so the second try needs no new offer.
  Press("[IapPurchaseStatusView] Button - Close");
  Store().failure.reset();
  PressBuy();
  Play(2.2);
  EXPECT_EQ(Coins(), 100);
  EXPECT_EQ(sales.size(), 1u);
}

TEST_F(Purchases, AreRefusedWithTheReason) {
  Store().notForSale = {"key_pack"};
  Begin();
  const auto& signals = Record<SignalInAppPurchase>();
  using Code = InAppPurchaseErrorCode;
  // The order matters. The first two are refused and start nothing, coins_pack_1 starts a
  // purchase, and with no frame stepped in between coins_pack_2 meets it still waiting for
  // confirmation.
  for (const auto& [product, code] : {std::pair{EProductName::DiaryFull, Code::ProductNotFound},
                                      {EProductName::KeyPack, Code::ProductNotAvailable},
                                      {EProductName::CoinsPack1, Code::None},
                                      {EProductName::CoinsPack2, Code::WaitConfirmation}}) {
    Get<IPurchaseService>().PurchaseProduct(product);
    EXPECT_EQ(signals.back().ErrorCode, code);
  }
  // The store heard of one purchase; the refusals ended before it.
  EXPECT_EQ(Store().purchases, Texts{"coins_pack_1"});
}

TEST_F(Purchases, AreOnSaleSoonAfterThePhoneHasComeOnline) {
  Store().isReachable = false;
  Begin();
  // The phone stays offline for a while first, so that asking once at the start would not be
  // enough.
  Play(15);
  Offer(EProductName::CoinsPack1);
  // The window is on the stack but shows nothing, and the tap that follows is needed to leave it.
  EXPECT_FALSE(Get<IapPurchaseView>().Root->ActiveInHierarchy());
  PressBesideTheWindow();

  Store().isReachable = true;
  // The products have to be fetched within these ten seconds.
  Play(10);
  // Nobody asks again for what is on sale.
  Store().notForSale = {"coins_pack_1"};
  // Gives a repeated question time to show itself: it would find the pack gone, and the purchase
  // below would bring no coins.
  Play(10);
  Offer(EProductName::CoinsPack1);
  PressBuy();
  Play(2.2);
  EXPECT_EQ(Coins(), 100);
}

TEST_F(Purchases, ThatTheStoreDoesNotSellShowNothingButCanBeLeft) {
  Store().notForSale = {"key_pack"};
  Begin();
  for (const EProductName product : {EProductName::CoinsPack1, EProductName::KeyPack}) {
    Offer(product);
    // A product that is not for sale keeps its window on the stack with a hidden root, so a tap
    // beside it must still close it.
    EXPECT_EQ(Get<IapPurchaseView>().Root->ActiveInHierarchy(), product == EProductName::CoinsPack1);
    PressBesideTheWindow();
    EXPECT_EQ(Windows(), Texts{});
  }
  EXPECT_EQ(heard_, (Texts{"execute", "execute"}));
}

TEST_F(Purchases, FromTheCoinPanelOfAShopWindowLeaveNoEmptyWindowBehind) {
  Begin();
  Get<Game::Ui::CoinsViewController>().InitializeUi();
  Offer(EProductName::CoinsPack2);
  // The second press must not stack a second purchase window on the first.
  for (int i = 0; i < 2; ++i) Press("[CoinsView] Button - AddCoins");
  EXPECT_EQ(Windows(), (Texts{"FrictionlessIapPurchase", "IapPurchase"}));
  Press("[FrictionlessPurchaseView] Button - Buy");
  Play(2.2);
  EXPECT_EQ(Windows(), Texts{"IapPurchase"});
  PressBuy();
  Play(2.2);
  // 100 coins from the panel's pack and 550 from the shop's.
  EXPECT_EQ(Coins(), 650);
  EXPECT_EQ(Windows(), Texts{});
}

TEST_F(Purchases, ThatWerePendingAreGrantedAndLeaveTheHud) {
  Store().AddPendingPurchase("coins_pack_1");
  Begin();
  // One purchase was pending before the start and this one arrives during play. Both are granted,
  // 100 and 550, without a window.
  Store().AddPendingPurchase("coins_pack_2");
  Step(2);
  EXPECT_EQ(Coins(), 650);
  EXPECT_EQ(Windows(), Texts{});
}

TEST_F(Purchases, OfAnotherProductAreNotTakenForTheOneThatRuns) {
  Begin();
  Store().failure = kits::PurchaseFailureReason::UserCancelled;
  Offer(EProductName::CoinsPack2);
  PressBuy();
  // Arrives while the other product is being bought. It succeeds, but must not be reported as
  // "purchased" to the offer, whose own purchase is cancelled.
  Store().AddPendingPurchase("key_pack");
  Play(2.2);
  EXPECT_EQ(heard_, Texts{"execute"});
}

TEST_F(Purchases, GrantNothingForGasolineAndRefuseExperience) {
  Begin();
  contexts().action().CreateEntity()->AddClaimReward({ERewardType::Gasoline, 3}, "Test");
  contexts().action().CreateEntity()->AddClaimReward({ERewardType::Experience, 3}, "Test");
  Step(2);
  // Gasoline is accepted silently and gives nothing, while experience leaves the one error below.
  EXPECT_EQ(InInbox(EObjectType::Gasoline), 0);
  EXPECT_EQ(TakeErrors(), Texts{"[RewardService] Cannot find resolver for reward: RewardType: Experience, "
                                "ObjectType: None, Amount: 3"});
}

TEST_F(Purchases, AndTheFirstLocationDecideThePlayersType) {
  Begin();
  const auto leave = [this](int counter) {
    // The type is read right after the signal, with no frame in between.
    GameScene().signals().Fire(Game::Signals::Location::SignalLocationDespawned{"Village", counter});
    return PlayerType();
  };
  // A counter of 2 does not settle the type; a counter of 1 does.
  EXPECT_EQ(leave(2), ERevenueTargetingType::None);
  EXPECT_EQ(leave(1), ERevenueTargetingType::NonPaying);
  EXPECT_EQ(Get<IPlayerPrefsManager>().GetValue<int>("RevenueTargetingPlayerType"), 2);
  Store().AddPendingPurchase("coins_pack_1");
  Step();
  // Leaving the first location again must not turn a paying player back into a non-paying one.
  EXPECT_EQ(leave(1), ERevenueTargetingType::Paying);
}

// The types listed with a part are those that get to see it, whatever the attribute's name
// suggests: the test below expects the part marked Paying to show and the other to be hidden.
struct TargetedView final : Extends<SimpleUi::UiView, IRevenueTargetingUiVisibility> {
  engine::Handle<engine::Button> ForPaying, ForOthers;

  RECORD(TargetedView, (ForPaying, InvisibleByRevenueTargetingAttribute{ERevenueTargetingType::Paying}),
         (ForOthers, InvisibleByRevenueTargetingAttribute({ERevenueTargetingType::None,
                                                           ERevenueTargetingType::NonPaying})))
};

TEST_F(Purchases, OfEarlierRunsDecideWhatViewsShow) {
  // Written before the game begins, as if an earlier run had left it there.
  Project().Resolve<IPlayerPrefsManager>().SetValue("RevenueTargetingPlayerType", 1);
  auto& view = engine::SceneObject::Create()->Add<TargetedView>();
  for (auto* part : {&view.ForPaying, &view.ForOthers})
    *part = &engine::SceneObject::Create()->Add<engine::Button>();
  Override([&](inject::Container& container) {
    container.Bind<IRevenueTargetingUiVisibility>().FromInstance(view);
  });
  Begin();
  EXPECT_TRUE(view.ForPaying->object().ActiveSelf());
  EXPECT_FALSE(view.ForOthers->object().ActiveSelf());
}

using Bonuses = ShopFixture;

// Rewards are given again once the stored time is more than a day away in either direction, or
// cannot be read. The day has 86,400 seconds: 86,390 ago gives nothing and 86,401 ago gives 5
// coins. A minute ahead gives nothing, more than a day ahead gives 5.
TEST_F(Bonuses, ComeOnceInTwentyFourHours) {
  Begin();
  auto& prefs = Get<IPlayerPrefsManager>();
  const auto ago = [this](double seconds) {
    const auto now = Get<MvUtils::DateTimeService::IDateTimeService>().UtcNow();
    return (now - types::TimeSpan::FromSeconds(seconds)).ToString();
  };
  // Returns the gain instead of the balance, since the coins of earlier turns stay with the
  // player.
  const auto coinsAtAStart = [this] {
    const int before = Coins();
    contexts().action().CreateEntity()->isAddSubscriptionRewards(true);
    Step(2);
    return Coins() - before;
  };
  EXPECT_EQ(coinsAtAStart(), 5);
  EXPECT_EQ(InInbox(EObjectType::BottleOfWater), 1);
  EXPECT_EQ(coinsAtAStart(), 0);
  // The times are all worked out before the first turn, so time that passes in earlier turns eats
  // into the spare seconds of later entries.
  for (const auto& [stored, coins] : {std::pair{ago(86'390), 0},
                                      {ago(86'401), 5},
                                      {ago(-60), 0},
                                      {ago(-86'401), 5},
                                      {"13/45/2026", 5},
                                      {"soon", 5}}) {
    prefs.SetValue("LastDateTimeRewarded", stored);
    EXPECT_EQ(coinsAtAStart(), coins) << stored;
  }
  // The two unreadable texts are each logged once.
  EXPECT_THAT(LogLines(), testing::Contains(HasSubstr("LastDateTimeRewarded is damaged")).Times(2));
}

TEST_F(Bonuses, WidenTheInventoryOnce) {
  // Set before the game begins, so the bonus is worked out from 4 slots.
  Table<Db::Bonus::Impls::BonusBase>().settings.ExtraInventorySlots = 4;
  Begin();
  const auto capacity = [this] { return contexts().container().inventoryEntity()->capacity().Value; };
  const int before = capacity();
  for (int start = 0; start < 2; ++start) {
    contexts().action().CreateEntity()->isAddOneTimeSubscriptionBonuses(true);
    Step();
    // The same sum is expected after both starts; a bonus given twice would make it 8 more.
    EXPECT_EQ(capacity(), before + 4);
  }
}

}  // namespace
