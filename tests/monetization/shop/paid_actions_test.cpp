/*
 * Checks how a paid action is offered, paid for with an ad, coins or keys, and reported back
 * through a completion callback. A test begins the game with some coins, executes one of the
 * services, presses buttons in the window that opens, and compares the recorded payments, the coin
 * balance and the window stack. Several tests go on into the shop, where a player short of coins
 * buys a pack and the action is then paid from it. Fakes, substitutes and the state of the store
 * are mostly set before the game begins.
 */
#include "core/binding/resource_substitute.h"
#include "core/signals/game.h"
#include "game_canvas.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "monetization/execute_action_services.h"
#include "monetization/shop/product_windows.h"
#include "shop_fixture.h"
#include "ui/generated/signal_context.h"
#include "ui/paid_actions/views.h"
#include "ui/project/dialog_windows.h"

namespace {

using namespace Ecs::Action::Services::ExecuteActionService;
using namespace Impl;
using namespace Game::Ui::Actions;
using namespace Game::Ui::Shop;
using Libs::AdWrapper::Listener;
using Paid = Core::Utils::CompleteActionSourceType;
using SimpleUi::EWindowLayer;
using testing::ElementsAre;
using testing::IsEmpty;

// Collects the source of each payment in the order of arrival, so a test can tell a missing
// payment from a double one.
class PaidActions : public ShopFixture {
 protected:
  template <class Service>
  void Offer(int price) {
    // The service is a temporary, so the offer has to live on without it. "SpeedUp" comes out
    // again as the place of the ad request, and ExpandContainer as the source of a sale that
    // follows from the offer.
    Service(contexts().signal())
        .Execute(
            "Now?", price, "SpeedUp", [this](Paid source) { paid_.push_back(source); },
            EIapSourceType::ExpandContainer);
    // The window opens in a later frame, not within the call.
    Step();
  }

  void Buy(const std::string& view) {
    Press("[" + view + "] Button - Buy");
    // A purchase covers the screen for two seconds; the extra 0.2 lets its result arrive.
    Play(2.2);
  }

  std::vector<Paid> paid_;
};

TEST_F(PaidActions, AreOfferedForAnAdByDefault) {
  Begin();
  // Asks for the interface instead of a concrete service, which shows that the ad is what a player
  // gets without a substitute.
  Get<IExecuteActionService>().Execute("Now?", 30, "SpeedUp",
                                       [this](Paid source) { paid_.push_back(source); }, {});
  Step();
  EXPECT_THAT(Windows(), ElementsAre("ActionForAd"));
  EXPECT_EQ(Get<ActionForVideoView>().Message->text(), "Now?");
  Press("[ActionView] Button - ShowAd");
  // While the ad runs, the loading window stands in the project's layer, not in the local one with
  // the offer.
  EXPECT_THAT(Windows(EWindowLayer::Project), ElementsAre("Load"));
  Play(2);
  EXPECT_THAT(paid_, ElementsAre(Paid::Ads));
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(PaidActions, AreOfferedByASubstituteClassAlsoWithoutACompletion) {
  // Has to precede Begin, so that the substitute is known when the game's services are bound.
  DiUtil::Test::Extensions::ResourceSubstitute::AddSubstitute<IExecuteActionService,
                                                              ExecuteActionForCoinsService>();
  Begin(30);
  // The completion is null here. The price must be taken all the same: 30 coins less 30 leaves 0.
  Get<IExecuteActionService>().Execute("Now?", 30, "", nullptr, {});
  Step();
  EXPECT_EQ(Get<ActionForCoinsView>().CoinsCount->text(), "30");
  Press("[ActionForCoins] Button - Take for coins");
  EXPECT_EQ(Coins(), 0);
  EXPECT_THAT(Windows(), IsEmpty());
}

// Tries six ends of an ad in three windows, 18 turns in all. An ad that completes or breaks pays
// and closes the window. Being offline or cut off pays nothing and leaves the window open for
// another try, while closing the ad or being forbidden to show it closes the window unpaid.
TEST_F(PaidActions, JudgeEachEndOfAnAdInEachWindow) {
  struct Ending {
    const char* name;
    void (*report)(const Listener&);
    bool pays;
    bool closes;
  };
  const Ending endings[] = {
      {"complete", [](const Listener& to) { to.CompleteListener.Get()->HandleComplete(); }, true, true},
      {"broken", [](const Listener& to) { to.FailListener.Get()->HandleFail(false); }, true, true},
      {"offline", [](const Listener& to) { to.FailListener.Get()->HandleFail(true); }, false, false},
      {"cut off", [](const Listener& to) { to.FailToPlayListener.Get()->HandleFailToPlay(true); }, false,
       false},
      {"closed", [](const Listener& to) { to.CloseListener.Get()->HandleClose(); }, false, true},
      {"forbidden", [](const Listener& to) { to.ForbiddenListener.Get()->HandleForbidden(); }, false, true}};
  const std::pair<std::function<void()>, const char*> windows[] = {
      {[this] { Offer<ExecuteActionForAdsService>(5); }, "[ActionView] Button - ShowAd"},
      {[this] { Offer<ExecuteActionForAdOrCoinsService>(5); }, "[VideoAdOrCoinsView] Button - ShowAd"},
      {[this] { Offer<ExecuteActionForKeysService>(5); }, "[ActionView] Button - ShowAd"}};

  // The fake keeps the request instead of showing an ad, so the test itself can choose how the ad
  // ends.
  Fake<IRewardVideoService>(ad_);
  Begin();
  for (const auto& [offer, button] : windows) {
    for (const Ending& ending : endings) {
      offer();
      SCOPED_TRACE(Windows().at(0) + ", " + ending.name);
      Press(button);
      EXPECT_EQ(ad_.request.GetPlace().value().Place, "SpeedUp");
      // Taking the request out leaves an empty one behind, so a turn cannot pass on the request of
      // the turn before.
      ending.report(std::exchange(ad_.request, {}).GetListener());
      EXPECT_EQ(Windows().empty(), ending.closes);
      // The window must be gone before the next turn, or the next offer would not start from the
      // bare HUD.
      if (!ending.closes) Press("[ActionView] Button - CloseTopRight");
      EXPECT_THAT(Windows(), IsEmpty());
      // The flag serves as the length of the vector: true expects one payment by ad, false expects
      // none. The exchange also empties the record for the next turn.
      EXPECT_EQ(std::exchange(paid_, {}), std::vector(ending.pays, Paid::Ads));
    }
  }
}

TEST_F(PaidActions, ThatComeInOneFrameLeaveOneWindowWithTheLatest) {
  Begin(30);
  // No frame is stepped before the second offer, so both wait for the same one. The later offer
  // wins: 30 coins less 20 leaves 10, and the earlier completion must never run.
  ExecuteActionForCoinsService(contexts().signal())
      .Execute("Earlier?", 5, "", [](Paid) { ADD_FAILURE() << "Nobody paid for this"; }, {});
  Offer<ExecuteActionForCoinsService>(20);
  EXPECT_THAT(Windows(), ElementsAre("ActionForCoins"));
  Press("[ActionForCoins] Button - Take for coins");
  EXPECT_THAT(paid_, ElementsAre(Paid::Coins));
  EXPECT_EQ(Coins(), 10);
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(PaidActions, LeaveTheHudWhenTheirWindowWentBehindTheAd) {
  Fake<IRewardVideoService>(ad_);
  Begin();
  Offer<ExecuteActionForAdsService>(5);
  Press("[ActionView] Button - ShowAd");
  // Closes the offer while the ad is still running. The reward that comes afterwards must still
  // pay, but must not close the next window down, which is the HUD.
  SimpleUi::BackWindow(GameScene().signals(), EWindowLayer::Local);
  ad_.request.GetListener().CompleteListener.Get()->HandleComplete();
  EXPECT_THAT(paid_, ElementsAre(Paid::Ads));
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(PaidActions, AndPurchasesCloseNoWindowButTheirOwn) {
  Begin();
  Offer<ExecuteActionForCoinsService>(20);
  // This purchase has nothing to do with the open offer, so granting it must leave the offer's
  // window alone.
  Store().AddPendingPurchase("key_pack");
  Step(2);
  EXPECT_THAT(Windows(), ElementsAre("ActionForCoins"));

  Press("[ActionForCoins] Button - Take for coins");
  Press("[FrictionlessPurchaseView] Button - Buy");
  // Puts a foreign window on top while the purchase runs. Code that simply closed the top window
  // would take this one away.
  SimpleUi::OpenWindow<EmptyHud>(GameScene().signals(), EWindowLayer::Local);
  Play(2.2);
  EXPECT_THAT(paid_, ElementsAre(Paid::Coins));
  EXPECT_THAT(Windows(),
              ElementsAre("IapPurchase", EmptyHud().Name(), "FrictionlessIapPurchase", "ActionForCoins"));
  // Two closes clear four entries: the two windows below the foreign one have finished and need no
  // close of their own.
  for (int closes = 0; closes < 2; ++closes) SimpleUi::BackWindow(GameScene().signals(), EWindowLayer::Local);
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(PaidActions, TakeKeysOrAsManyCoins) {
  Begin(2);
  auto& containers = Get<Game::Models::Container::IContainerService>();
  const Uid inventory = GetInventoryUid(contexts().container());
  containers.AddItem(Db::EObjectType::DropContainerKey, 1, 10, inventory, {});
  // There is one key for a price of two, so paying with keys ends in an alert and the offer stays
  // open. The two coins then pay in full.
  Offer<ExecuteActionForKeysService>(2);
  EXPECT_EQ(Get<KeysCoinsOrAdsView>().KeysCount->text(), "2");
  Press("[ActionView] Button - Take for keys");
  EXPECT_EQ(Get<AlertView>().Message->text(), "Not enough keys");
  Press("[Alert] Button - Close");
  EXPECT_THAT(paid_, IsEmpty());
  Press("[ActionView] Button - Take for coins");
  EXPECT_EQ(Coins(), 0);

  // At a price of one the single key is enough. The payments add up over both offers, hence coins
  // first and keys second below.
  Offer<ExecuteActionForKeysService>(1);
  Press("[ActionView] Button - Take for keys");
  Step(2);
  EXPECT_EQ(containers.GetCurrentItemCountInContainerByType(Db::EObjectType::DropContainerKey, inventory), 0);
  EXPECT_THAT(paid_, ElementsAre(Paid::Coins, Paid::Keys));
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(PaidActions, LeadAPlayerWithoutCoinsThroughTheShop) {
  Begin();
  const auto& balances = Record<Game::Signals::SignalChangeVirtualCurrencyBalance>();
  const auto& sales = Record<Game::Signals::Iap::SignalIapSuccessPurchase>();
  Offer<ExecuteActionForAdOrCoinsService>(20);
  Press("[ActionForCoins] Button - Take for coins");
  EXPECT_THAT(Windows(), ElementsAre("FrictionlessIapPurchase", "VideoAdOrCoins"));
  EXPECT_EQ(Get<FrictionlessIapPurchaseView>().ProductName->text(), "HANDFUL OF COINS");
  EXPECT_EQ(Get<FrictionlessIapPurchaseView>().PriceAndCurrency->text(), "$0.99");

  Buy("FrictionlessPurchaseView");
  EXPECT_THAT(paid_, ElementsAre(Paid::Coins));
  // The pack brings 100 coins and the waiting action takes 20 at once. Both together change the
  // balance with one signal.
  EXPECT_EQ(Coins(), 80);
  EXPECT_EQ(balances.size(), 1u);
  // The shop follows up with a further offer, a pack of 550: 80 and 550 make 630.
  EXPECT_THAT(Windows(), ElementsAre("IapPurchase"));

  Buy("IapPurchaseView");
  EXPECT_EQ(Coins(), 630);
  EXPECT_THAT(Windows(), IsEmpty());
  EXPECT_FALSE(Get<IapPurchaseStatusView>().IsShow());
  ASSERT_EQ(sales.size(), 2u);
  // The follow-up sale keeps the source of the first offer and adds its own to it.
  EXPECT_EQ(sales[1].SourceTypes, "ExpandContainer|AfterIap");
}

TEST_F(PaidActions, TellAPlayerWithoutCoinsThatThereIsNoStore) {
  Store().isReachable = false;
  Begin();
  Offer<ExecuteActionForAdOrCoinsService>(20);
  Press("[ActionForCoins] Button - Take for coins");
  EXPECT_EQ(Get<AlertView>().Message->text(), "The store cannot be reached.");
  // The offer stays open behind the alert, so the player can still choose the ad.
  EXPECT_THAT(Windows(), ElementsAre("VideoAdOrCoins"));
}

TEST_F(PaidActions, StayUnpaidWhenEvenTheLargestPackIsTooSmall) {
  Begin(10);
  Offer<ExecuteActionForCoinsService>(600);
  Press("[ActionForCoins] Button - Take for coins");
  // No pack covers 600, so the largest is offered. It makes 10 into 560, which is still too
  // little, and the action stays unpaid with its window open.
  EXPECT_EQ(Get<FrictionlessIapPurchaseView>().RewardAmount->text(), "550");
  Buy("FrictionlessPurchaseView");
  EXPECT_THAT(paid_, IsEmpty());
  EXPECT_THAT(Windows(), ElementsAre("IapPurchase", "ActionForCoins"));

  // The second pack lifts 560 to 1110, and only a new press pays: 1110 less 600 leaves 510.
  Buy("IapPurchaseView");
  Press("[ActionForCoins] Button - Take for coins");
  EXPECT_THAT(paid_, ElementsAre(Paid::Coins));
  EXPECT_EQ(Coins(), 510);
}

}  // namespace
