/*
 * Fires despawn signals with a counter at the scene and follows what they lead to: the window that
 * asks for a rating, the states it signals, the launches of the store's dialog and the pages
 * opened on the phone. The question takes time to appear, so time is played after a despawn before
 * anything is checked.
 */
#include "core/signals/location.h"
#include "kits/review_manager.h"
#include "monetization/app_review_service.h"
#include "project_fixture.h"

namespace {

using AppReview::ERateUsState;
using AppReview::SignalRateUsState;
using engine::Platform;
using SimpleUi::EWindowLayer;
using testing::ElementsAre;
using testing::IsEmpty;

class Review : public ProjectFixture {
 protected:
  void Begin(engine::DeviceSettings settings = {}) {
    SwitchOn(false, settings);
    EnterScene();
    // Begin can run several times in one test, and each start counts its own states.
    states_.clear();
    scene_->signals().Subscribe<SignalRateUsState>(
        [this](const SignalRateUsState& signal) { states_.push_back(signal.State); });
  }
  void Despawn(int counter) {
    scene_->signals().Fire(Game::Signals::Location::SignalLocationDespawned{"Bay", counter});
  }
  kits::FakeReviewManager& Store() { return device_->Part<kits::FakeReviewManager>(); }
  void TearDown() override { EXPECT_THAT(log_.troubles, IsEmpty()); }

  std::vector<ERateUsState> states_;
};

TEST_F(Review, IsAskedForOncePerInstallationFromTheSecondDespawn) {
  Begin();
  Despawn(1);
  Play(10);
  EXPECT_THAT(states_, IsEmpty());
  Despawn(2);
  // Two despawns in a row still give a single window and a single Impression.
  Despawn(3);
  Play(10);
  EXPECT_THAT(Windows(EWindowLayer::Local), ElementsAre("RateUs"));
  Press("[RateUsView] Button - Close");
  EXPECT_THAT(states_, ElementsAre(ERateUsState::Impression, ERateUsState::Close));
  EXPECT_EQ(Store().launches, 0);

  // A new start of the same installation: a higher counter brings no second question.
  Begin();
  Despawn(4);
  Play(10);
  EXPECT_THAT(states_, IsEmpty());
}

TEST_F(Review, OpensTheStoresDialogOrElseItsPage) {
  // The defaults describe the fallback, in which no dialog is launched and the page opens; a row
  // names only what differs.
  const struct {
    const char* name;
    engine::DeviceSettings device = {};
    double answerSeconds = 1;
    bool failsRequest = false;
    bool failsLaunch = false;
    int launches = 0;
    bool opensPage = true;
  } cases[] = {{.name = "dialog", .launches = 1, .opensPage = false},
               {.name = "request fails", .failsRequest = true},
               {.name = "request too late", .answerSeconds = 9},
               {.name = "launch fails", .failsLaunch = true, .launches = 1},
               {.name = "old phone", .device = {.androidApiLevel = 20}},
               {.name = "editor", .device = {.platform = Platform::MacEditor}, .opensPage = false}};
  for (auto each : cases) {
    SCOPED_TRACE(each.name);
    // The question comes once per installation, so without a folder of its own each case after the
    // first would wait in vain.
    each.device.persistentData = folder_.path() / each.name;
    Begin(each.device);
    Store().answerSeconds = each.answerSeconds;
    Store().failsRequests = each.failsRequest;
    Store().failsLaunches = each.failsLaunch;
    Despawn(2);
    Play(10);
    Press("[RateUsView] Button - Rate");
    // Longer than the slowest answer of 9 seconds, so a dialog launched too late would be counted.
    Play(10);
    EXPECT_THAT(states_, ElementsAre(ERateUsState::Impression, ERateUsState::Click));
    EXPECT_THAT(Windows(EWindowLayer::Local), IsEmpty());
    EXPECT_EQ(Store().launches, each.launches);
    const Names page{"https://store.invalid/store/apps/details?id=com.moravel.velkaro"};
    EXPECT_EQ(Phone().openedUrls(), each.opensPage ? page : Names{});
  }
}

TEST_F(Review, IsNotAskedForOnAnIPhoneOrAfterTheSceneHasGone) {
  Begin({.platform = Platform::IPhonePlayer});
  Despawn(2);
  Play(10);
  EXPECT_THAT(states_, IsEmpty());

  Begin();
  Despawn(2);
  LeaveScene();
  Play(10);
  // Leaving before the window appears does not use up the one question.
  EXPECT_TRUE(Project().Resolve<AppReview::IAppReviewService>().NeedAppReview());
}

}  // namespace
