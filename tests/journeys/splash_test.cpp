#include "composition/splash.h"

#include <thread>

#include "journey.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Analytics final : Plugins::MvAnalytics::IMvAnalytics,
                         Plugins::MvAnalytics::Services::IThirdPartyIdMvService {
  IThirdPartyIdMvService& ThirdParty() override { return *this; }
  void SetAppmetricaDeviceId(const std::string& id) override {
    ids.push_back(id);
    thread = std::this_thread::get_id();
  }

  std::vector<std::string> ids;
  std::thread::id thread;
};

class SplashScreen : public Journey {
 protected:
  // With a kit that answers only when it is told to.
  void WaitInSplash() {
    SwitchOn({.deviceId = "4711"});
    inject::ProjectContext::FindOrMake().container()->Bind<Plugins::MvAnalytics::IMvAnalytics>().FromInstance(
        analytics_);
    Kit().deviceId.reset();
    Play(1);
    ASSERT_THAT(LoadedScenes(), ElementsAre("Splash"));
  }
  kits::FakeAppMetrica& Kit() { return device_->Part<kits::FakeAppMetrica>(); }

  Analytics analytics_;
};

TEST_F(SplashScreen, ShowsVersionAndIdUntilTheKitAnswersFromItsThread) {
  WaitInSplash();
  const Splash::SplashView& view = *device_->scenes().FindAll<Splash::SplashView>().at(0);
  EXPECT_EQ(view.TextVersion->text(), "App version:1.2.3");
  EXPECT_EQ(view.Id->text(), "ID: 4711");

  std::thread([&kit = Kit()] { kit.Answer({"kit-1"}); }).join();
  FinishLoading();
  EXPECT_THAT(analytics_.ids, ElementsAre("kit-1"));
  EXPECT_EQ(analytics_.thread, std::this_thread::get_id());
  Play(11);
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(SplashScreen, LoadsTheGameThoughTheKitFails) {
  WaitInSplash();
  Kit().Answer({"", "NETWORK"});
  FinishLoading();
  EXPECT_THAT(log_.troubles, ElementsAre("[SplashManager] RequestAppMetricaDeviceID error: NETWORK"));
  EXPECT_THAT(analytics_.ids, IsEmpty());
}

TEST_F(SplashScreen, WaitsTenSecondsAndHandsOnALaterAnswer) {
  WaitInSplash();
  Play(8.9);
  EXPECT_EQ(WindowOf(Project()), "Empty");
  Play(2);
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));

  Kit().Answer({"late"});
  Play(1);
  EXPECT_THAT(analytics_.ids, ElementsAre("late"));
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));
  EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("has not answered")));
}

TEST_F(SplashScreen, DoesNotAskTheKitInAnEditor) {
  StartGame({.platform = engine::Platform::WindowsEditor});
  EXPECT_EQ(Kit().deviceIdRequests, 0);
}

TEST_F(SplashScreen, ReportsOnlyTheVeryFirstStart) {
  StartGame({.persistentData = folder_.path()});
  EXPECT_THAT(Kit().events, ElementsAre("FirstAppLaunch"));
  StartGame({.persistentData = folder_.path()});
  EXPECT_THAT(Kit().events, IsEmpty());
}

}  // namespace
