/*
 * Drives the banner wrapper over a scripted manager. Calls go down from the wrapper and are
 * written to the manager's list; states go up through Report and come out by two ways, to the
 * listener named in a request and as SignalAd on the container's bus. The tests compare all three
 * records, and time moves only when a test steps the device.
 */
#include "monetization/ad_wrapper.h"

#include <gmock/gmock.h>

#include "engine/device/device.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "monetization/ads/ad_manager.h"
#include "monetization/ads/other_networks.h"
#include "monetization/ads/registration.h"

// The wrapper over a manager that does what neither the emulator nor the adapter does.
namespace {

using namespace Libs::AdWrapper;
using testing::ElementsAre;

// IsLoaded denies every time, so the wrapper can learn of a loaded ad only from a reported state.
struct ScriptedManager final : IBannerManager {
  void Configure() override {}
  bool PreloadAutomatically() const override { return isAutomatic; }
  void ListenState(StateCallback callback) override { report = std::move(callback); }
  ESdkType GetSdkType() const override { return ESdkType::Mopub; }
  EAdType GetAdType() const override { return EAdType::Banner; }
  void RequestAllow(const AdRequest&, std::function<void()>) override {}
  bool IsAdsForbidden() override { return false; }
  bool IsLoaded(const AdRequest&) override { return false; }
  void Preload(const AdRequest&) override { calls.push_back("Preload"); }
  void Show(const AdRequest&) override { calls.push_back("Show"); }
  void Hide() override { calls.push_back("Hide"); }

  bool isAutomatic = false;
  // Empty until the wrapper calls ListenState; calling it before that would throw
  // std::bad_function_call.
  StateCallback report;
  std::vector<std::string> calls;
};

struct AdWrapper : testing::Test, IAdStateChangedListener {
  AdWrapper() {
    container->Bind<IBannerManager>().FromInstance(manager);
    Modules::Monetization::Ads::BindWrappers(*container);
    container->signals().Subscribe<SignalAd>([this](const SignalAd& signal) { signals.push_back(signal); });
    Wrapper().Configure();
  }

  IBannerWrapper& Wrapper() { return container->Resolve<IBannerWrapper>(); }
  void Report(EAdState state) { manager.report(state, "", AdResponse::Empty()); }
  void HandleChangeState(EAdState state, const AdRequest&) override { heard.push_back(state); }

  engine::Device device;
  ScriptedManager manager;
  // Declared after the manager and so released before it, as the container is bound to that very
  // instance.
  std::shared_ptr<inject::Container> container = std::make_shared<inject::Container>();
  std::vector<SignalAd> signals;
  std::vector<EAdState> heard;
};

TEST_F(AdWrapper, LoadsUnheardAndShowsOnlyWhatIsLoaded) {
  Wrapper().PreloadOnly();
  Wrapper().Show(AdRequest::Create("Top", this));
  Wrapper().PreloadOnly();
  Report(EAdState::Loaded);
  // One call stands for three: the early Show is not passed on, nor is the second PreloadOnly
  // while the first load runs.
  EXPECT_THAT(manager.calls, ElementsAre("Preload"));
  EXPECT_TRUE(signals.empty() && heard.empty());
  Wrapper().Show(AdRequest::Create("Top", this));
  Report(EAdState::Close);
  Wrapper().Hide();
  EXPECT_THAT(manager.calls, ElementsAre("Preload", "Show", "Hide"));
  EXPECT_THAT(heard, ElementsAre(EAdState::Close));
}

TEST_F(AdWrapper, TriesAgainLessAndLessOftenUntilSomebodyWantsAnAd) {
  // Between a failure and the next try, in seconds.
  const auto pause = [&] {
    // Cleared before the failure, so that the first entry to appear is the new try. Without one
    // the count ends at 100.
    manager.calls.clear();
    Report(EAdState::Fail);
    int seconds = 0;
    for (; manager.calls.empty() && seconds < 100; ++seconds) device.Step(1);
    return seconds;
  };
  Wrapper().PreloadOnly();
  // The pause doubles up to a limit of 60: after 32 would come 64, which is cut to 60.
  for (const int expected : {2, 4, 8, 16, 32, 60, 60}) EXPECT_EQ(pause(), expected);
  // A request with a listener starts the row afresh, so the next unheard failure waits 2 seconds
  // again, not 60.
  Wrapper().Preload(AdRequest::Create("Top", this));
  Report(EAdState::Fail);
  Wrapper().PreloadOnly();
  EXPECT_EQ(pause(), 2);
}

TEST_F(AdWrapper, OnlySignalsClicksAndExpiryAndPassesOnWhatTheKitSaysOfAFailure) {
  manager.isAutomatic = true;
  const AdRequest request = AdRequest::Create("Top", this);
  Wrapper().Preload(request);
  EXPECT_THROW(Report(EAdState{11}), types::ArgumentOutOfRangeError);
  for (const EAdState state : {EAdState::None, EAdState::Clicked, EAdState::Expire}) Report(state);
  // The test has asked only once so far; the second Preload is the wrapper's own answer to the
  // reported states.
  EXPECT_THAT(manager.calls, ElementsAre("Preload", "Preload"));

  Wrapper().Preload(request);
  manager.report(EAdState::Fail, "No fill",
                 std::make_shared<RewardVideoMopubAdRequestResponse>("unit", "coins", 5));
  device.Step();
  EXPECT_THAT(heard, ElementsAre(EAdState::Fail));
  // Two signals come from the states reported above, the third from the failure.
  ASSERT_EQ(signals.size(), 3u);
  EXPECT_EQ(signals[2].Error, "No fill");
  // The failure carries a response with three values, whereas the first signal has an empty one,
  // for which the given default text steps in.
  EXPECT_EQ(MopubAdResponse::To(signals[2].AdResponse, "default")->GetArguments().size(), 3u);
  EXPECT_EQ(MopubAdResponse::To(signals[0].AdResponse, "default")->GetArguments().at(0).second.ToText(),
            "default");
}

}  // namespace
