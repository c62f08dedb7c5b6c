/*
 * Plays rewarded and interstitial ads through the whole project, either with the emulator or with
 * the fake kit and a fake network. A test asks for an ad, lets the game run and compares what the
 * offer heard, which windows are open and which ad states were signalled. ExpectSettled closes
 * such a round and demands that no window is left, so that another can follow in the same test. At
 * the end TearDown demands a log without troubles.
 */
#include "core/db/services/services.h"
#include "kits/ad_kit.h"
#include "monetization/ad_signal.h"
#include "monetization/ad_wrapper.h"
#include "monetization/ads/ad_emulator_settings.h"
#include "monetization/ads/ad_resolvers.h"
#include "monetization/ads_service.h"
#include "monetization/external_addresses.h"
#include "monetization/revenue_targeting_holder.h"
#include "project_fixture.h"
#include "ui/project/project_windows.h"
#include "web/network.h"

namespace {

using namespace Libs::AdWrapper;
using SimpleUi::EWindowLayer;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using Ending = kits::FakeAdKit::Ending;

// Writes down each answer as a word, so that order and repetition show. A load that fails gives
// "fail", an ad that fails while playing gives "broke", and a request that runs out of time leaves
// no entry.
struct Offer final : IAdCompleteListener,
                     IAdCloseListener,
                     IAdFailListener,
                     IAdFailToPlayListener,
                     IAdForbiddenListener {
  void HandleComplete() override { heard.push_back("complete"); }
  void HandleClose() override { heard.push_back("close"); }
  void HandleFail(bool offline) override { heard.push_back(offline ? "fail offline" : "fail"); }
  void HandleFailToPlay(bool offline) override { heard.push_back(offline ? "broke offline" : "broke"); }
  void HandleForbidden() override { heard.push_back("forbidden"); }

  std::vector<std::string> heard;
};

class Ads : public ProjectFixture {
 protected:
  void Begin() {
    EnterScene();
    // Subscribed before the wrappers are configured, so that signals sent while they start are
    // kept too.
    Project().signals().Subscribe<SignalAd>([this](const SignalAd& signal) { signals_.push_back(signal); });
    Project().Resolve<IRewardVideoWrapper>().Configure();
    Project().Resolve<IInterstitialWrapper>().Configure();
  }
  void BeginWithEmulator() {
    SwitchOn();
    Begin();
  }
  // Until the kit has its first ads.
  void BeginWithKit(bool isInEu = false) {
    SwitchOn(true);
    ExternalAddresses::Current().ipEcho = "https://echo.invalid";
    // The reply below is the same for each request, so only this address decides whether the game
    // learns that the player is in the EU.
    if (isInEu) ExternalAddresses::Current().geoLocation = "https://where.invalid";
    network_ = &device_->Part<web::Network>().Use<web::FakeTransport>();
    network_->reply = [](const web::Request&) {
      return web::FakeTransport::Reply{.body = R"({"geoplugin_inEU": 1})"};
    };
    Begin();
    Play(2);
  }

  void TearDown() override { EXPECT_THAT(log_.troubles, IsEmpty()); }

  // The request holds the offer's address, so an offer has to outlive its round unless a test
  // means it to vanish.
  void Show(Offer& offer) {
    scene_->Resolve<IRewardVideoService>().Show(AdRequest::Create("SpeedUp", &offer));
  }
  kits::FakeAdKit& Kit() { return device_->Part<kits::FakeAdKit>(); }
  auto AdsPlayed() { return std::ranges::count(Kit().calls, "ShowRewardedAd()"); }
  AdManagerEmulatorSettings& Emulator() {
    // The cast to a reference throws std::bad_cast if the project has bound other settings, as it
    // may when the kit is in use.
    return dynamic_cast<AdManagerEmulatorSettings&>(Project().Resolve<IAdEmulatorSettings>());
  }
  Names States() {
    Names states;
    // Empties the record as it reads, so each call gives only the states since the last one.
    // Anything else wanted from signals_ has to be read before.
    for (const SignalAd& signal : std::exchange(signals_, {}))
      states.push_back(types::EnumName(signal.State));
    return states;
  }

  // Long after every time-out the game runs, under at most one alert that a finger closes.
  void ExpectSettled(bool hasAlert) {
    // Longer than the slowest answers in these tests, which take 22 seconds, so late ones have
    // arrived as well before the windows are checked.
    Play(25);
    EXPECT_FALSE(isPaused_);
    EXPECT_EQ(Windows(), hasAlert ? Names{"Alert"} : Names{});
    EXPECT_THAT(Windows(EWindowLayer::Local), IsEmpty());
    if (hasAlert) Press("[Alert] Button - Close");
    EXPECT_THAT(Windows(), IsEmpty());
  }

  // Borrowed from the device and set only by BeginWithKit; it stays null in tests that use the
  // emulator alone.
  web::FakeTransport* network_ = nullptr;
  std::vector<SignalAd> signals_;
  Offer offer_;
};

TEST_F(Ads, WaitBehindTheLoadWindowForTheFirstAdAndHaveTheNextReady) {
  BeginWithEmulator();
  Show(offer_);
  Play(1);
  EXPECT_THAT(Windows(), ElementsAre("Load"));
  EXPECT_TRUE(isPaused_);
  ExpectSettled(false);
  EXPECT_THAT(offer_.heard, ElementsAre("complete"));
  // With no ad loaded yet, the first signal is the Preload, which has no duration. The last is the
  // Loaded of the following ad, with the 1.5 seconds that its load took.
  EXPECT_EQ(signals_.at(0).AdPlace, AdPlace{"SpeedUp"});
  EXPECT_FALSE(signals_.at(0).Duration);
  EXPECT_NEAR(signals_.back().Duration.value(), 1.5, 0.05);
  EXPECT_THAT(States(), ElementsAre("Preload", "Open", "Complete", "Close", "Loaded"));

  Show(offer_);
  // No time is played in between: with an ad ready, the emulator goes through opening, completion
  // and closing within the call to Show.
  EXPECT_THAT(States(), ElementsAre("Open", "Complete", "Close"));
  ExpectSettled(false);
  EXPECT_THAT(offer_.heard, ElementsAre("complete", "complete"));
}

TEST_F(Ads, EndOnceInEveryWayThatTheKitHas) {
  // One round with the kit: before prepares the world, after changes it when the request is
  // already under way. An empty heard means that the offer is told nothing and the player sees
  // only the alert.
  struct Case {
    const char* name;
    std::function<void()> before;
    std::function<void()> after;
    Names heard;
    bool hasAlert;
  };
  const auto nothing = [] {};
  const auto ending = [this](Ending how) { return [this, how] { Kit().ending = how; }; };
  const auto noAds = [this] { Kit().hasAds = false; };
  const auto offline = [this] { Phone().isReachable(false); };
  const auto both = [](auto first, auto second) { return [=] { first(), second(); }; };
  // The table is built before the first BeginWithKit, while network_ is still null. This and
  // slowNetwork therefore capture the fixture and read the pointer only when the case runs.
  const auto echoStatus = [this](int status) {
    return
        [this, status] { network_->reply = [status](auto&) { return web::FakeTransport::Reply{status}; }; };
  };
  // Comes to 660 frames, 22 seconds at 30 frames a second, which is more than the game waits.
  const auto slowNetwork = [this] { network_->frames = 22 * 30; };
  // What counts is on which side of Show a change falls. A slow network set before it delays the
  // check that the request begins with; set after it, only the later question of who is to blame
  // for the failure. In the case where the network goes, one step passes first, so the first check
  // still gets its good answer and the 503 meets the later one.
  const Case cases[] = {
      {"watched", nothing, nothing, {"complete"}, false},
      {"asked for twice", nothing, [this] { Show(offer_); }, {"complete"}, false},
      {"closed early", ending(Ending::ClosedEarly), nothing, {"close"}, false},
      {"never opens", ending(Ending::NeverOpens), nothing, {"broke"}, true},
      {"breaks off", ending(Ending::BreaksOff), nothing, {"broke"}, true},
      {"breaks off with the network",
       ending(Ending::BreaksOff),
       both([this] { Play(0.5); }, offline),
       {"broke offline"},
       true},
      {"ready but offline", offline, nothing, {"broke offline"}, true},
      {"none to be had", noAds, nothing, {"fail"}, true},
      {"none and offline", both(noAds, offline), nothing, {}, true},
      {"none behind a portal", both(noAds, echoStatus(204)), nothing, {}, true},
      {"none, then the network goes",
       noAds,
       both([this] { device_->Step(); }, echoStatus(503)),
       {"fail offline"},
       true},
      {"comes during the check", noAds, [this] { Kit().hasAds = true; }, {"complete"}, false},
      {"ready, the check too late", slowNetwork, nothing, {}, true},
      {"none, the check too late", both(noAds, slowNetwork), [this] { Kit().hasAds = true; }, {}, true},
      {"none, the blame too late", noAds, slowNetwork, {}, true},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    BeginWithKit();
    // All cases share this offer, so the words of the last one have to go first.
    offer_.heard.clear();
    each.before();
    Show(offer_);
    each.after();
    ExpectSettled(each.hasAlert);
    EXPECT_EQ(offer_.heard, each.heard);
    if (each.heard.empty()) {
      // A request that ended in silence must not have played an ad either, as the player would
      // have watched it for nothing.
      EXPECT_EQ(AdsPlayed(), 0);
    }

    // Nothing of it stands in the way of the next.
    Kit().hasAds = true;
    // Every switch that a case can touch is set back here, so a failure from now on can only come
    // from what the first request left behind.
    Kit().ending = Ending::Watched;
    Phone().isReachable(true);
    network_->frames = 1;
    network_->reply = nullptr;
    Offer next;
    Show(next);
    ExpectSettled(false);
    EXPECT_THAT(next.heard, ElementsAre("complete"));
    // Compared once more, because a late answer to the first request could otherwise reach its
    // offer while the second is served.
    EXPECT_EQ(offer_.heard, each.heard);
  }
}

TEST_F(Ads, KeepAnAdThatComesAfterTheTimeOutForTheNextRequest) {
  BeginWithEmulator();
  // Beyond the time-out: at 19.8 seconds the window still waits, and the ad arrives at 22, when
  // the request has been given up.
  Emulator().delayTimeS = 22;
  Show(offer_);
  Play(19.8);
  EXPECT_THAT(Windows(), ElementsAre("Load"));
  ExpectSettled(true);
  EXPECT_THAT(offer_.heard, IsEmpty());
  Offer next;
  Show(next);
  // Heard without any time played, so the late ad was kept and no new load was needed.
  EXPECT_THAT(next.heard, ElementsAre("complete"));
}

TEST_F(Ads, TryAFailedLoadAgainInTheBackgroundAfterTwoSeconds) {
  BeginWithEmulator();
  Emulator().loadFailsInRow = 2;
  Show(offer_);
  // Fails after 1.5 s and, unheard, after 3 s; the third load takes from 5 s to 6.5 s.
  Play(6.3);
  // Two loads have failed by now, but only the first had a listener.
  EXPECT_THAT(offer_.heard, ElementsAre("fail"));
  EXPECT_EQ(signals_.back().NetworkOrHttpError, false);
  // The tries in the background send no signals: three loads have begun, yet one Preload and one
  // Fail are recorded.
  EXPECT_THAT(States(), ElementsAre("Preload", "Fail"));
  auto& service = scene_->Resolve<IRewardVideoService>();
  EXPECT_FALSE(service.IsLoaded(AdRequest::Empty));
  // Brings the time to 6.8 seconds, past the end of the third load at 6.5.
  Play(0.5);
  EXPECT_TRUE(service.IsLoaded(AdRequest::Empty));
  // The alert is that of the first failure; the later success does not take it away.
  ExpectSettled(true);
}

TEST_F(Ads, LeaveNothingBehindWhenTheSceneIsLeftMeanwhile) {
  for (const EAdState outcome : {EAdState::Complete, EAdState::Fail}) {
    // The ad's answer falls before the scene's end, or after it.
    for (const double leavingSeconds : {0.2, 2.0}) {
      BeginWithEmulator();
      Emulator().adState = outcome;
      offer_.heard.clear();
      Show(offer_);
      // Opened on the project's layer, so it has to outlive the change of scene, while the windows
      // of the ad must not.
      SimpleUi::OpenWindow<LoadingWindow>(Project().signals(), EWindowLayer::Project);
      Play(leavingSeconds);
      LeaveScene();
      EnterScene();
      EXPECT_EQ(Windows().at(0), "Loading");
      SimpleUi::BackWindow(Project().signals(), EWindowLayer::Project);
      // No alert is expected even when the ad fails, since whatever the request had opened belongs
      // to the scene that was left.
      ExpectSettled(false);
      // The load takes 1.5 seconds. Leaving after 0.2 cuts the offer off before any answer,
      // leaving after 2.0 comes when it has had its one answer.
      EXPECT_EQ(offer_.heard.size(), leavingSeconds < 1.5 ? 0u : 1u);
    }
  }
}

TEST_F(Ads, PassOverAListenerThatHasGone) {
  BeginWithEmulator();
  // The temporary offer dies at the end of this statement, while the ad is still loading. The ad
  // is shown all the same and completes with nobody to tell.
  Show(*std::make_unique<Offer>());
  ExpectSettled(false);
  EXPECT_THAT(States(), Contains("Complete"));
}

TEST_F(Ads, AskForConsentInTheEuUntilItIsGiven) {
  BeginWithKit(true);
  Offer refused;
  Show(refused);
  Press("[Consent] Button - Privacy");
  EXPECT_THAT(Phone().openedUrls(), ElementsAre("https://ads.invalid/privacy"));
  // Reading the privacy page is no answer, so the question stays open.
  EXPECT_THAT(Windows(EWindowLayer::Local), ElementsAre("ConsentWindow"));
  Press("[Consent] Button - Refuse");
  ExpectSettled(false);
  EXPECT_THAT(States(), ElementsAre("Forbidden"));
  EXPECT_EQ(AdsPlayed(), 0);
  EXPECT_THAT(Kit().calls, Not(Contains("SetGDPR(True)")));

  Show(offer_);
  Press("[Consent] Button - Accept");
  ExpectSettled(false);
  // Checked only after the second offer was accepted, which also shows that the refused one hears
  // nothing more.
  EXPECT_THAT(refused.heard, ElementsAre("forbidden"));
  EXPECT_THAT(offer_.heard, ElementsAre("complete"));
  EXPECT_THAT(Kit().calls, Contains("SetGDPR(True)"));

  BeginWithKit(true);
  // Consent outlasts a new start: the kit is told of it during the start, without asking the
  // player.
  EXPECT_THAT(Kit().calls, Contains("SetGDPR(True)"));
  EXPECT_FALSE(Project().Resolve<IRewardVideoWrapper>().IsAdsForbidden());
}

TEST_F(Ads, StartTheKitOnceWhenAConnectionComes) {
  SwitchOn(true);
  // Cut off before Begin, so that the kit cannot start during the first frames.
  Phone().isReachable(false);
  Begin();
  Play(5);
  EXPECT_THAT(Kit().calls, IsEmpty());
  Phone().isReachable(true);
  Play(10);
  // The full list is compared, so a second start, or a setting made after the start, would show.
  EXPECT_THAT(Kit().calls, ElementsAre("SetCOPPA(False)", "SetCCPA(False)", "InitializeSdk()"));
}

TEST_F(Ads, AreEmulatedOnAnIPhoneAlsoInAReleaseBuild) {
  // With the same first argument BeginWithKit gets the kit; here the platform alone makes it the
  // emulator.
  SwitchOn(true, {.platform = engine::Platform::IPhonePlayer});
  Begin();
  Show(offer_);
  ExpectSettled(false);
  EXPECT_EQ(signals_.at(0).SdkType, ESdkType::Emulator);
}

TEST_F(Ads, FollowEveryNthCloseForAPlayerWhoNeverPaid) {
  using namespace Game::Models::RevenueTargeting;
  for (const bool hasKit : {false, true}) {
    hasKit ? BeginWithKit() : BeginWithEmulator();
    const int period =
        Project().Resolve<Db::Services::IShowAdsSettingsBase>().ShowInterstitialAfterCloseTimes();
    // Clears the signals first and lets the round settle, so that States afterwards speaks of
    // these closes only.
    const auto close = [&](ERevenueTargetingType player, int times) {
      signals_.clear();
      Project().Resolve<IRevenueTargetingHolder>().SetPlayerType(player);
      for (int i = 0; i < times; ++i) scene_->Resolve<IInterstitialAdUIResolver>().TryDisplayAdAfterClosed();
      ExpectSettled(false);
    };
    close(ERevenueTargetingType::NonPaying, period - 1);
    EXPECT_THAT(States(), IsEmpty());
    close(ERevenueTargetingType::Paying, period);
    EXPECT_THAT(States(), IsEmpty());
    // Completes the period. If it were 3, the first two closes would bring nothing and this one
    // the ad; the paying player's closes in between show none and do not upset the count. The
    // period - 1 closes that follow are quiet again.
    close(ERevenueTargetingType::NonPaying, 1);
    EXPECT_EQ(signals_.at(0).AdPlace, AdPlace{"AfterClose"});
    EXPECT_EQ(signals_.at(0).AdType, EAdType::Interstitial);
    // Other states are left open, as loads are signalled at different moments by the kit and the
    // emulator.
    EXPECT_THAT(States(), Contains("Open").Times(1));
    close(ERevenueTargetingType::NonPaying, period - 1);
    EXPECT_THAT(States(), IsEmpty());
  }
}

TEST_F(Ads, AlertWhenAnInterstitialFails) {
  BeginWithKit();
  Kit().hasAds = false;
  // The request names no listener, and the player is alerted even so.
  scene_->Resolve<IInterstitialService>().Show(AdRequest::Create("AfterClose"));
  ExpectSettled(true);
}

TEST_F(Ads, AreDecidedByOpeningsAndByBattleConditions) {
  BeginWithEmulator();
  const int period =
      Project().Resolve<Db::Services::IShowAdsSettingsBase>().ShowInterstitialWhenCraftOpenedTimes();
  auto& openings = scene_->Resolve<IAdGameResolver>();
  // Covers two periods, so that the count is seen to start over: a period of 3 gives an ad at
  // openings 3 and 6 only.
  for (int opening = 1; opening <= 2 * period; ++opening)
    EXPECT_EQ(openings.ResolveDisplayAdWhenCraftOpened(), opening % period == 0);

  using namespace Game::Models::Ads::AdBattleResolver;
  Impl::SessionCondition denies, rescues, unset;
  denies.activated = rescues.activated = true;
  denies.SetComparision(0);
  rescues.SetComparision(1);
  rescues.logicOperator = LogicOperator::Or;
  auto& battles = scene_->Resolve<IAdBattleResolver>();
  for (const int index : {-1, 1}) {
    // The list puts rescues first both times, so it is the index that orders the conditions. At -1
    // the denial has the last word; at 1 the "or" comes after it and turns the result to true.
    rescues.index = index;
    EXPECT_EQ(battles.ResolveDisplayAd({&rescues, &denies, &unset}), index > 0);
  }
}

TEST(AdPlaces, NameAnEventWithAtMostOneValue) {
  EXPECT_EQ(AdPlace{"a"}.GetEvent(), AdPlace::Event("a"));
  // Empty parts between dots do not count: "a..b" has two, a name and its value, while "a.b.c" has
  // three and is refused.
  EXPECT_EQ(AdPlace{"a..b"}.GetEvent(), AdPlace::Event(std::map<std::string, std::string>{{"a", "b"}}));
  EXPECT_THROW(AdPlace{"a.b.c"}.GetEvent(), types::Error);
}

}  // namespace
