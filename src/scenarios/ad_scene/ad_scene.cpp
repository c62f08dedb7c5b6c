/*
 * Puts the ad services behind a small window of buttons in a scene of their own. AdsInstaller
 * binds the window, the services and AdsWindowManager, which configures the ad wrappers and opens
 * the window; the window brings AdsPlayableController, which ties the view's buttons to the
 * services. Two separate button components show an ad without a listener. AdsSceneLoadingManager
 * leads from the splash to this scene.
 */
#include "scenarios/ad_scene/ad_scene.h"

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/device/routines.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"
#include "monetization/ad_wrapper.h"
#include "monetization/ads/registration.h"
#include "monetization/ads_service.h"
#include "scenarios/ad_scene/registration.h"
#include "ui/project/load_window.h"
#include "windows/binding.h"

namespace Tests::Playable::Ads::Utils {
namespace {

using namespace Libs::AdWrapper;

// Shared by the controller and both button components, so their requests all name the same place.
const AdPlace Place{"TestAdView"};

// As a listener it hears of no state.
class AdsPlayableController final
    : public Extends<SimpleUi::UiController<AdsPlayableView>, inject::IInitializable, IStateListener> {
 public:
  INJECT(AdsPlayableController(IRewardVideoService& rewardVideoService,
                               IInterstitialService& interstitialService))
      : rewardVideoService_(rewardVideoService), interstitialService_(interstitialService) {}

  void Initialize() override {
    const AdsPlayableView& view = View();
    // Sets both panels, so that the video's is the one shown at first, whatever the prefab had
    // active.
    Switch(*view.Interstitial, *view.Video);
    // The capture refers to the view itself and not to the local name, so the handler outlives
    // this method but needs the view to live.
    OnClick(*view.OpenVideoButtons, [&view] { Switch(*view.Interstitial, *view.Video); });
    OnClick(*view.OpenInterstitialButtons, [&view] { Switch(*view.Video, *view.Interstitial); });

    // Three of the handlers keep a copy of this request, while showing a video makes a new one at
    // each press. In both cases the controller is the listener, so it must outlive the requests.
    const AdRequest request = AdRequest::Create(Place, this);
    OnClick(*view.VideoPreloadAndShow, [this] { rewardVideoService_.Show(AdRequest::Create(Place, this)); });
    OnClick(*view.VideoPreload, [this, request] { rewardVideoService_.Preload(request); });
    OnClick(*view.InterstitialPreloadAndShow, [this, request] { interstitialService_.Show(request); });
    OnClick(*view.InterstitialPreload, [this, request] { interstitialService_.Preload(request); });
  }

 private:
  static void Switch(engine::SceneObject& from, engine::SceneObject& to) {
    from.SetActive(false);
    to.SetActive(true);
  }

  IRewardVideoService& rewardVideoService_;
  IInterstitialService& interstitialService_;
};

// Shows a rewarded video after a second of the load window. An ad that is ready would open and close that
// within one call, and nobody could see it.
class ShowVideoButton final : public engine::Component,
                              public engine::PointerClickHandler,
                              public virtual inject::Injected {
 public:
  void Inject(inject::Container& container) override { container.Fill(load_, rewardVideoService_); }
  void OnPointerClick(const engine::PointerEvent&) override {
    // A click handler cannot wait, so the pause runs as a routine and the click returns at once.
    engine::Device::Current().routines().Start(*this, Show());
  }

 private:
  engine::Routine Show() {
    load_->Show();
    co_await engine::Seconds(1);
    // Closed before the ad is requested, so that whatever the service does with the load window
    // afterwards starts from a closed one.
    load_->Close();
    rewardVideoService_->Show(AdRequest::Create(Place));
  }

  // Both pointers are null until Inject fills them, and a click needs both.
  Game::Ui::LoadAd::LoadController* load_ = nullptr;
  IRewardVideoService* rewardVideoService_ = nullptr;
};

// Requests an interstitial directly on the click, with no load window or pause of its own, unlike
// ShowVideoButton.
class ShowInterstitialButton final : public engine::Component,
                                     public engine::PointerClickHandler,
                                     public virtual inject::Injected {
 public:
  void Inject(inject::Container& container) override { container.Fill(interstitialService_); }
  void OnPointerClick(const engine::PointerEvent&) override {
    interstitialService_->Show(AdRequest::Create(Place));
  }

 private:
  IInterstitialService* interstitialService_ = nullptr;
};

class AdsPlayableWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "AdsPlayable"; }

 protected:
  void AddControllers() override { AddController<AdsPlayableController>(); }
};

// Starts the scene: the wrappers are configured first and the window opened last, so that no
// button can be pressed before the wrappers are set up.
class AdsWindowManager final : public Implements<inject::IInitializable> {
 public:
  INJECT(AdsWindowManager(inject::SignalBus& signalBus, IRewardVideoWrapper& video,
                          IInterstitialWrapper& interstitial))
      : signalBus_(signalBus), video_(video), interstitial_(interstitial) {}

  void Initialize() override {
    // In the game the player's spawn sees to this.
    video_.Configure();
    interstitial_.Configure();
    SimpleUi::OpenWindow<AdsPlayableWindow>(signalBus_, SimpleUi::EWindowLayer::Local);
  }

 private:
  inject::SignalBus& signalBus_;
  IRewardVideoWrapper& video_;
  IInterstitialWrapper& interstitial_;
};

class AdsInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    container.BindSelfAndInterfaces<AdsPlayableWindow>().Single();
    Modules::Monetization::Ads::BindServices(container);
    // Nothing here asks for the manager, so without NonLazy it would not be created and the window
    // would not open.
    container.BindInterfaces<AdsWindowManager>().Single().NonLazy();
  }
};

class AdsPrefabsInstaller final : public inject::InstallerAsset {
 public:
  std::shared_ptr<engine::Template> canvas;
  std::shared_ptr<engine::Template> adsPlayable;

  void InstallBindings(inject::Container& container) override {
    // The canvas is instantiated while the bindings are made, once for each run of this installer.
    // Both templates are required, and the canvas is dereferenced without a check.
    SimpleUi::BindUiView<AdsPlayableController, AdsPlayableView>(container, adsPlayable,
                                                                 &engine::Instantiate(*canvas));
  }

  RECORD(AdsPrefabsInstaller, (canvas), (adsPlayable))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace

// Single mode replaces the scenes that are loaded. Going to the game from the menu ends here too.
void AdsSceneLoadingManager::LoadGameFromSplash() {
  engine::Device::Current().scenes().Load("TestAdScene", engine::LoadMode::Single);
}

// The scene stands alone, so any way to the menu, from the splash or from the game, ends in this
// error.
void AdsSceneLoadingManager::LoadMenuFromSplash() {
  throw types::NotImplementedError("[AdsSceneLoadingManager] There is no way to the menu");
}

}  // namespace Tests::Playable::Ads::Utils

// Registers what the scene and its assets carry. The controller, the window and the manager are
// absent because the bindings and the window bring them.
void Modules::Scenarios::AdScene::RegisterClasses() {
  using namespace Tests::Playable::Ads::Utils;
  engine::RegisterComponent<AdsPlayableView>();
  engine::RegisterComponent<ShowVideoButton>();
  engine::RegisterComponent<ShowInterstitialButton>();
  engine::RegisterComponent<AdsInstaller>();
  engine::RegisterAsset<AdsPrefabsInstaller>();
}
