/*
 * Covers the wait in the splash screen for the analytics kit's answer: given from another thread,
 * failed, late or not asked for at all. The fake kit is told when to answer, and a listener on the
 * log notes which ids were handed on.
 */
#include "composition/splash.h"

#include <thread>

#include "journey.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class SplashScreen : public Journey {
 protected:
  // With a kit that answers only when it is told to.
  void WaitInSplash() {
    SwitchOn({.deviceId = "4711"});
    // Takes away the ready answer before the first frame, while the kit can not yet have been
    // asked.
    Kit().deviceId.reset();
    Play(1);
    ASSERT_THAT(LoadedScenes(), ElementsAre("Splash"));
  }
  kits::FakeAppMetrica& Kit() { return device_->Part<kits::FakeAppMetrica>(); }

  // What the analytics client, which has no server and only logs, was told on the main thread.
  std::vector<std::string> handedIds_;
  // The id is whatever follows the last space of the message. Only this thread is listened to, so
  // an id handed on from the kit's thread would be missing from the list.
  types::Log::Listening listening_ = types::Log::ListenToThisThread([this](const types::LogEntry& entry) {
    if (entry.message.starts_with("[ThirdPartyIdMvServiceWrapper]"))
      handedIds_.push_back(entry.message.substr(entry.message.rfind(' ') + 1));
  });
};

TEST_F(SplashScreen, ShowsVersionAndIdUntilTheKitAnswersFromItsThread) {
  WaitInSplash();
  const Splash::SplashView& view = *device_->scenes().FindAll<Splash::SplashView>().at(0);
  EXPECT_EQ(view.TextVersion->text(), "App version:1.2.3");
  EXPECT_EQ(view.Id->text(), "ID: 4711");

  // join makes sure that the answer is in before the next frame, so the order is the same in each
  // run although a second thread takes part.
  std::thread([&kit = Kit()] { kit.Answer({"kit-1"}); }).join();
  FinishLoading();
  EXPECT_THAT(handedIds_, ElementsAre("kit-1"));
  // Goes past the limit of ten seconds, to show that an answer in time also puts an end to the
  // waiting.
  Play(11);
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(SplashScreen, LoadsTheGameThoughTheKitFails) {
  WaitInSplash();
  Kit().Answer({"", "NETWORK"});
  FinishLoading();
  EXPECT_THAT(log_.troubles, ElementsAre("[SplashManager] RequestAppMetricaDeviceID error: NETWORK"));
  EXPECT_THAT(handedIds_, IsEmpty());
}

TEST_F(SplashScreen, WaitsTenSecondsAndHandsOnALaterAnswer) {
  WaitInSplash();
  // With the second already played this makes 9.9, just short of the limit; the two that follow
  // lead past it.
  Play(8.9);
  EXPECT_EQ(WindowOf(Project()), "Empty");
  Play(2);
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));

  // A late answer is still handed on, but it must not begin a second change of scenes.
  Kit().Answer({"late"});
  Play(1);
  EXPECT_THAT(handedIds_, ElementsAre("late"));
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));
  EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("has not answered")));
}

TEST_F(SplashScreen, DoesNotAskTheKitInAnEditor) {
  StartGame({.platform = engine::Platform::WindowsEditor});
  EXPECT_EQ(Kit().deviceIdRequests, 0);
}

TEST_F(SplashScreen, ReportsOnlyTheVeryFirstStart) {
  const auto firstLaunch = testing::Field(&kits::ReportedEvent::name, "FirstAppLaunch");
  StartGame({.persistentData = folder_.path()});
  EXPECT_THAT(Kit().events, testing::Contains(firstLaunch).Times(1));
  // The new device has a new kit with an empty list of events, while the folder still tells of the
  // first start.
  StartGame({.persistentData = folder_.path()});
  EXPECT_THAT(Kit().events, testing::Contains(firstLaunch).Times(0));
}

}  // namespace
