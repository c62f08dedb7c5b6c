/*
 * Presses through the ad scene's buttons twice, once with an emulator that completes its ads and
 * once with one that fails them. SubstituteResources swaps in the scene's loading manager and the
 * emulator's settings, each case sets the outcome and the delay before loading, and
 * PressAllButtons goes through both panels. The cases differ only in what they expect of a video.
 */
#include "composition/splash.h"
#include "engine/device/device.h"
#include "scenarios/ad_scene/ad_scene.h"
#include "scenarios/doubles/services.h"
#include "scenarios/harness/case.h"
#include "ui/project/dialog_windows.h"
#include "ui/project/load_window.h"

namespace Tests::Playable::Ads {
namespace {

using Game::Ui::LoadAd::LoadView;
using Libs::AdWrapper::EAdState;

constexpr const char* Video = "[Ads] Video";
constexpr const char* Interstitial = "[Ads] Interstitial";
constexpr const char* OpenInterstitialButton = "[Video] Button - Interstitial";
constexpr const char* VideoPreloadAndShowButton = "[Video] Button - PreloadAndShow";
constexpr const char* VideoPreloadButton = "[Video] Button - Preload";
constexpr const char* VideoShowButton = "[Video] Button - Show";
constexpr const char* InterstitialPreloadAndShowButton = "[Interstitial] Button - PreloadAndShow";
constexpr const char* InterstitialPreloadButton = "[Interstitial] Button - Preload";
constexpr const char* InterstitialShowButton = "[Interstitial] Button - Show";
constexpr const char* AlertCloseButton = "[Alert] Button - Close";

// Game time runs ten times faster: an ad of 2 game seconds takes 0.2 real ones.
constexpr float TimeScale = 10;
// How long an ad takes to load, in game seconds.
constexpr float Delay = 2;

// The load window and the alert come and go as the two ad services ask, over the emulator.
class ShowAdsPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    SetTimeScale(TimeScale);
    // With this manager the splash leads to the ad scene instead of the game.
    ResourceSubstitute::AddSubstitute<ISceneLoadingManager, Utils::AdsSceneLoadingManager>();
    emulatorSettings_ = Substitute<Libs::AdWrapper::IAdEmulatorSettings, Mock::AdEmulatorSettings>(true);
  }

  void TearDown() override {
    // The scale belongs to the device's clock and not to the test, so it would otherwise carry
    // over into the cases that follow.
    SetTimeScale(1);
    UiTest::TearDown();
  }

  Routine ShowAd_Success() {
    emulatorSettings_->SetAdEmulatorState(EAdState::Complete).SetDelay(Delay);
    co_await LoadMainScene();
    co_await PressAllButtons(LoadAdSuccess);
  }

  Routine ShowAds_Fail() {
    emulatorSettings_->SetAdEmulatorState(EAdState::Fail).SetDelay(Delay);
    co_await LoadMainScene();
    SetTimeScale(TimeScale);
    co_await PressAllButtons(LoadVideoAdFail);
  }

 private:
  static void SetTimeScale(float scale) { engine::Device::Current().clock().timeScale(scale); }

  static Routine LoadMainScene() {
    co_await GameplayUtils::LoadSplash();
    co_await WaitFor(ObjectDisappeared<Splash::SplashView>(), 7);
    // The panel's view stands for the scene being ready; pressing before it appears would find no
    // buttons.
    co_await WaitFor(ObjectAppeared<Utils::AdsPlayableView>(), 3);
  }

  // The order matters: the scene opens on the video panel, and the interstitial buttons come into
  // view only after the switch. The caller passes the check for a video's outcome, while
  // interstitials share one check in both cases.
  static Routine PressAllButtons(Routine (*loadVideo)(float delay)) {
    co_await AssertObjectActive(Video);
    co_await Press(VideoPreloadAndShowButton);
    co_await NextFrame();
    co_await loadVideo(Delay);
    co_await Seconds(1);

    co_await Press(VideoPreloadButton);
    co_await NextFrame();
    // Pressed one frame after the preload, while the ad is still loading, so the load window is
    // expected here as well.
    co_await Press(VideoShowButton);
    co_await loadVideo(Delay);
    co_await Seconds(1);

    co_await Press(OpenInterstitialButton);
    co_await AssertObjectActive(Interstitial);
    co_await Press(InterstitialPreloadAndShowButton);
    co_await NextFrame();
    co_await LoadShowInterstitialAd();
    co_await Seconds(1);

    co_await Press(InterstitialPreloadButton);
    co_await NextFrame();
    co_await Press(InterstitialShowButton);
    co_await LoadShowInterstitialAd();
  }

  static Routine LoadAdSuccess(float delay) {
    co_await AssertUiViewActive<LoadView>(OnProjectCanvas);
    // The extra second leaves room after loading: with a delay of 2 the check comes at 3, when the
    // window must be gone.
    co_await Seconds(delay + 1);
    co_await AssertUiViewInactive<LoadView>(OnProjectCanvas);
  }

  static Routine LoadVideoAdFail(float delay) {
    co_await AssertUiViewActive<LoadView>(OnProjectCanvas);
    co_await Seconds(delay + 1);
    // A failed video ends in an alert, which stays until its button is pressed.
    co_await AssertUiViewActive<AlertView>(OnProjectCanvas);
    co_await Seconds(0.5);
    co_await Press(AlertCloseButton);
    co_await Seconds(0.5);
    co_await AssertUiViewInactive<AlertView>(OnProjectCanvas);
  }

  static Routine LoadShowInterstitialAd() {
    // One second is shorter than the delay of 2, so this looks while the ad would still be
    // loading: an interstitial must bring up neither window, even when it is going to fail.
    co_await Seconds(1);
    co_await AssertUiViewInactive<LoadView>(OnProjectCanvas);
    co_await AssertUiViewInactive<AlertView>(OnProjectCanvas);
  }

  std::shared_ptr<Mock::AdEmulatorSettings> emulatorSettings_;
};

CASE(ShowAdsPlayableTest, ShowAd_Success, .isMarked = false);
CASE(ShowAdsPlayableTest, ShowAds_Fail, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Ads
