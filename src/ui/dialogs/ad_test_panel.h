/*
 * Lets a developer try out interstitial and rewarded ads by hand: a click on the view leads to the
 * controller, which shows an ad that is ready or else opens a loading window and starts the load.
 */
#pragma once

// The game itself does not use this.

#include <string_view>

#include "engine/canvas/widgets.h"
#include "monetization/ads_service.h"
#include "windows/controller.h"

// A developer's panel that loads ads.
namespace Game::Ui {

class AdTestView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Button> Banner;
  engine::Handle<engine::Button> Interstitial;
  engine::Handle<engine::Button> Video;

  RECORD(AdTestView, (Banner), (Interstitial), (Video))
};

class AdTestController final : public Extends<SimpleUi::UiController<AdTestView>, inject::IInitializable> {
 public:
  static constexpr std::string_view AdPlace = "ad_test.window";

  INJECT(AdTestController(inject::SignalBus& signalBus, IInterstitialService& interstitials,
                          IRewardVideoService& videos))
      : signalBus_(signalBus), interstitials_(interstitials), videos_(videos) {}

  void Initialize() override;

 private:
  // Takes the base that both services share, so that the interstitial and the video button run
  // through the same steps.
  void Preload(IAdsService& ads);

  inject::SignalBus& signalBus_;
  IInterstitialService& interstitials_;
  IRewardVideoService& videos_;
};

}  // namespace Game::Ui
