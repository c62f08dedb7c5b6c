/*
 * Declares the services through which a scene preloads and shows its ads. AbstractAdsService holds
 * the whole course of a request and shares one load window controller with whatever else uses it.
 * The derived classes only choose the kind of wrapper, and DefaultAdsService stands in with empty
 * actions.
 */
#pragma once

#include "inject/service.h"
#include "monetization/ad_wrapper.h"
#include "monetization/ads_service.h"
#include "rx/subscription.h"

namespace Game::Ui::LoadAd {
// Declared only, since a reference needs no more; the source file includes the full class.
class LoadController;
}

// Belongs to a scene, and leaves nothing of it behind in the project's wrapper and windows.
class AbstractAdsService : public Implements<IAdsService, inject::IInitializable, inject::IDisposable> {
 public:
  using AdRequest = Libs::AdWrapper::AdRequest;
  using LoadController = Game::Ui::LoadAd::LoadController;

  // The limit is in game seconds.
  AbstractAdsService(float adResponseLimitTime, Libs::AdWrapper::IAdWrapper& adWrapper,
                     LoadController& loadAdController)
      : adResponseLimitTime_(adResponseLimitTime),
        adWrapper_(adWrapper),
        loadAdController_(loadAdController) {}

  void Initialize() override;
  void Dispose() override;

  bool IsLoaded(const AdRequest& request) override { return adWrapper_.IsLoaded(request); }
  // The ad plays as soon as it has come, without the load window.
  void Preload(const AdRequest& request) override { adWrapper_.Preload(request); }
  void Show(const AdRequest& request) override;

 private:
  void InternalShow(const AdRequest& request);
  void WaitPreload(const AdRequest& request);
  // Returns whether the request was handed over for playing. On false nothing has changed, and the
  // caller has to load an ad.
  bool ShowIfLoaded(const AdRequest& request);
  void OnResponseLimitOver();
  void HandleChangeState(Libs::AdWrapper::EAdState state, const AdRequest& request);
  // Stops the timer and the connection check as well as the wrapper's request, but leaves the load
  // window open.
  void DropRequest();
  void CloseLoadWindow();
  void Log(const std::string& text) const;

  float adResponseLimitTime_;
  Libs::AdWrapper::IAdWrapper& adWrapper_;
  LoadController& loadAdController_;
  // True from WaitPreload until CloseLoadWindow. It marks the window as opened by this service.
  bool hasOpenedLoadWindow_ = false;
  // Runs from WaitPreload until the first state other than Preload, or until the request is
  // dropped.
  rx::SerialSubscription adResponseLimitTimer_;
  // The check that InternalShow makes before it loads. Dropping the request cancels it, so its
  // answer cannot start an old load.
  rx::SerialSubscription connectionCheck_;
};

class RewardVideoService final : public Extends<AbstractAdsService, IRewardVideoService> {
 public:
  INJECT(RewardVideoService(float adResponseLimitTime, Libs::AdWrapper::IRewardVideoWrapper& adWrapper,
                            LoadController& loadAdController))
      : Extends(adResponseLimitTime, adWrapper, loadAdController) {}
};

class InterstitialService final : public Extends<AbstractAdsService, IInterstitialService> {
 public:
  INJECT(InterstitialService(float adResponseLimitTime, Libs::AdWrapper::IInterstitialWrapper& adWrapper,
                             LoadController& loadAdController))
      : Extends(adResponseLimitTime, adWrapper, loadAdController) {}
};

// For a build without ads.
class DefaultAdsService final : public Implements<IAdsService> {
 public:
  // Answers true although Show plays nothing and calls no listener.
  bool IsLoaded(const Libs::AdWrapper::AdRequest&) override { return true; }
  void Preload(const Libs::AdWrapper::AdRequest&) override {}
  void Show(const Libs::AdWrapper::AdRequest&) override {}
};
