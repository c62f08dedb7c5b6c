/*
 * Plays the chain of offers that follows Display(): store offers first, then offers paid for by
 * watching a video, each in a window that the tests close, buy from or watch. The test class
 * subscribes to the offer signals and then starts the chain, so told_ collects what happened as
 * short lines, in order, and the tests compare the whole list. The stored number "OffersDisplayed"
 * sets where the chain begins: tests that put 2 there start at the videos. Rows() and the
 * inherited helpers read the windows, the coins and the inbox.
 */
#include "core/signals/start_offers.h"

#include "core/binding/resource_substitute.h"
#include "core/db/tables/services.h"
#include "core/utils/storage/player_prefs.h"
#include "monetization/external_addresses.h"
#include "monetization/shop/resource_windows.h"
#include "shop_fixture.h"
#include "ui/inbox/inbox_adding_items.h"
#include "ui/signals/shop_signal_systems.h"
#include "web/network.h"

namespace {

using namespace Game::Signals::StartOffers;
using namespace Game::Ui::Shop;
using Db::EObjectType;
using Game::Services::StartOffers::IStartOffersService;
using Game::Ui::InboxAddingItems::InboxAddingItemsView;
using testing::ElementsAre;
using testing::IsEmpty;

// The fixture's threshold lets two offers of the store be shown.
class StartOffers : public ShopFixture {
 protected:
  // The subscriptions stand before the service's Display(), since the first offer is announced
  // from there and a later listener would miss it.
  void Display() {
    Begin();
    Note<SignalStartOfferDisplayed>("store");
    Note<SignalStartIapOfferPurchased>("bought");
    Note<SignalStartVideoOfferDisplayed>("video");
    Note<SignalStartVideoOfferCompleted>("watched");
    GameScene().signals().Subscribe<SignalStartSpecialOfferPurchased>([this] { told_.push_back("special"); });
    Get<IStartOffersService>().Display();
  }

  template <class View>
  Names Rows() {
    Names rows;
    for (const auto& row : *Get<View>().Resources)
      rows.push_back(row->TextItemName->text() + row->TextCount->text());
    return rows;
  }

  Names told_;

 private:
  template <class Signal>
  void Note(std::string what) {
    // The word is captured by copy because it is a parameter of Note(), which has returned before
    // the signal comes.
    GameScene().signals().Subscribe<Signal>(
        [this, what](const Signal& signal) { told_.push_back(what + " " + std::to_string(signal.Number)); });
  }
};

TEST_F(StartOffers, GoOnAsTheyAreClosedAndThenLeaveTheStoreOut) {
  Display();
  for (int i = 0; i < 2; ++i) Press("[IapPurchaseResourcesView] Button - Close");
  for (int i = 0; i < 3; ++i) Press("[ResourcesForVideoView] Button - Close");
  EXPECT_THAT(Windows(), IsEmpty());

  const auto system = GameScene().Make<Ecs::Signal::Systems::SignalDisplayOffersSystem>();
  // Asked for again through the signal, the chain leaves out the store, whose two showings are
  // used up, and starts over at video 1.
  contexts().signal().CreateEntity()->isSignalDisplayOffers(true);
  static_cast<ecs::IExecuteSystem&>(*system).Execute();
  EXPECT_THAT(told_, ElementsAre("store 1", "store 2", "video 1", "video 2", "video 3", "video 1"));
}

TEST_F(StartOffers, FollowAPurchaseWithTheSpecialOne) {
  Display();
  Press("[IapPurchaseResourcesView] Button - Buy");
  Play(3);
  // No window stands while the notice of added items is up. The special offer is there once the
  // notice's alpha has gone from 1 to 0, in the same view class as the store's offers.
  EXPECT_THAT(Windows(), IsEmpty());
  EXPECT_EQ(Get<InboxAddingItemsView>().notificationsText->text(), "2");
  EXPECT_EQ(Get<InboxAddingItemsView>().CanvasGroup->alpha(), 1);
  Play(3);
  EXPECT_EQ(Get<InboxAddingItemsView>().CanvasGroup->alpha(), 0);
  EXPECT_THAT(Rows<IapPurchaseResourcesView>(), ElementsAre("Coin+250", "Fighting axe+1", "Bandage+5"));

  Press("[IapPurchaseResourcesView] Button - Buy");
  Play(6);
  EXPECT_EQ(Coins(), 250);
  // Neither "store 2" nor a video follows: after a purchase the chain goes to the special offer
  // and ends with it.
  EXPECT_THAT(told_, ElementsAre("store 1", "bought 1", "special"));
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(StartOffers, ShowTheNextVideoInTheSameWindowWhenAnAdIsDeclined) {
  Project().Resolve<MvUtils::PlayerPrefs::IPlayerPrefsManager>().SetValue("OffersDisplayed", 2);
  Fake<IRewardVideoService>(ad_);
  Display();
  Press("[ResourcesForVideoView] Button - Video");
  // An ad closed early counts as declined, so video 2 takes over the window and nothing is paid
  // for video 1.
  ad_.request.GetListener().CloseListener.Get()->HandleClose();
  EXPECT_EQ(Windows().size(), 1u);
  EXPECT_THAT(Rows<ResourcesForVideoView>(), ElementsAre("Coin+10", "Nail+10"));

  Press("[ResourcesForVideoView] Button - Video");
  ad_.request.GetListener().CompleteListener.Get()->HandleComplete();
  Play(4);
  EXPECT_THAT(Windows(), IsEmpty());
  EXPECT_EQ(Coins(), 10);
  EXPECT_EQ(InInbox(EObjectType::Nail), 10);
  EXPECT_EQ(InInbox(EObjectType::Bandage), 0);
  EXPECT_THAT(told_, ElementsAre("video 1", "video 2", "watched 2"));
}

TEST_F(StartOffers, LeaveTheHudWhenTheirWindowWentBehindTheAd) {
  Project().Resolve<MvUtils::PlayerPrefs::IPlayerPrefsManager>().SetValue("OffersDisplayed", 2);
  Fake<IRewardVideoService>(ad_);
  Display();
  Press("[ResourcesForVideoView] Button - Video");
  // The window goes while the ad is still held. Its completion must still count as watched, and
  // must not bring a window back.
  SimpleUi::BackWindow(GameScene().signals(), SimpleUi::EWindowLayer::Local);
  ad_.request.GetListener().CompleteListener.Get()->HandleComplete();
  EXPECT_THAT(told_, ElementsAre("video 1", "watched 1"));
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(StartOffers, KeepTheirWindowInOrderUnderTheQuestionOfConsent) {
  using namespace Db::BuildSetting;
  engine::Device& device = engine::Device::Current();
  DiUtil::Test::Extensions::ResourceSubstitute::AddSubstitute<IBuildSetting>(
      device.resources().Load<Impls::BuildSetting>("ReleaseBuildSetting"));
  ExternalAddresses::Current().geoLocation = "https://where.invalid";
  // Each web request gets the same answer, which places the player in the EU.
  device.Part<web::Network>().Use<web::FakeTransport>().reply = [](const web::Request&) {
    return web::FakeTransport::Reply{.body = R"({"geoplugin_inEU": 1})"};
  };
  Project().Resolve<MvUtils::PlayerPrefs::IPlayerPrefsManager>().SetValue("OffersDisplayed", 2);
  Display();
  Play(2);
  // Refusing works like declining an ad: video 2 follows video 1, still in a single window.
  // Accepting then lets video 2 run to its end, which pays its 10 coins.
  for (const std::string answer : {"Refuse", "Accept"}) {
    EXPECT_EQ(Windows().size(), 1u);
    Press("[ResourcesForVideoView] Button - Video");
    Press("[Consent] Button - " + answer);
    Play(2);
  }
  EXPECT_THAT(told_, ElementsAre("video 1", "video 2", "watched 2"));
  EXPECT_EQ(Coins(), 10);
  EXPECT_THAT(Windows(), IsEmpty());
}

TEST_F(StartOffers, HaveNoPriceWithoutTheStore) {
  Store().isReachable = false;
  Display();
  EXPECT_EQ(Get<IapPurchaseResourcesView>().PriceAndCurrency->text(), "#Error");
  Press("[IapPurchaseResourcesView] Button - Buy");
  EXPECT_EQ(Get<IapPurchaseStatusView>().ErrorCode->text(), "ErrorCode: NotInitialized");
  // Closes the error window, so that the offer beneath can be pressed again. The failed purchase
  // has left that offer open, and closing it leads on to "store 2".
  PressBesideTheWindow();
  Press("[IapPurchaseResourcesView] Button - Close");
  EXPECT_THAT(told_, ElementsAre("store 1", "store 2"));
}

}  // namespace
