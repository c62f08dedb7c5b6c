/*
 * Emulated ad managers, one class for each kind of ad, which share all their loading and showing
 * logic in a common base. Behaviour comes from the settings, and results leave through the
 * callback given to ListenState, which should be set before Preload or Show because states are not
 * kept for later. Each manager has its own loaded flag and its own count of failures.
 */
#pragma once

#include "inject/service.h"
#include "monetization/ads/ad_emulator_settings.h"
#include "monetization/ads/ad_manager.h"
#include "rx/subscription.h"

namespace Libs::AdWrapper {

// In place of an ad kit: loads by a timer, and plays an ad to its end within the call that shows it.
class AdManagerEmulator : public Implements<IAdManager, inject::IDisposable> {
 public:
  explicit AdManagerEmulator(IAdEmulatorSettings& settings) : settings_(settings) {}

  void Configure() override {}
  bool PreloadAutomatically() const override { return settings_.PreloadAutomatically(); }
  void ListenState(StateCallback callback) override { state_ = std::move(callback); }
  ESdkType GetSdkType() const override { return ESdkType::Emulator; }
  // Taken from the settings, not from the derived class: a reward video manager whose settings say
  // Banner reports Banner.
  EAdType GetAdType() const override { return settings_.AdType(); }
  // It needs no consent, and never asks.
  bool IsAdsForbidden() override { return false; }
  void RequestAllow(const AdRequest&, std::function<void()>) override {}

  bool IsLoaded(const AdRequest&) override { return isLoaded_; }
  void Preload(const AdRequest& request) override;
  void Show(const AdRequest& request) override;
  // Pending loads capture this, so their timers must not outlive the manager.
  void Dispose() override { timers_.Dispose(); }

 private:
  void FinishLoad();
  void Report(EAdState state);

  IAdEmulatorSettings& settings_;
  StateCallback state_;
  bool isLoaded_ = false;
  // Failed loads since the count was last reset; stays between 0 and LoadFailsInRow while that
  // setting is unchanged.
  int failsSoFar_ = 0;
  rx::SubscriptionGroup timers_;
};

class RewardVideoAdManagerEmulator final : public Extends<AdManagerEmulator, IRewardVideoManager> {
 public:
  INJECT(RewardVideoAdManagerEmulator(IAdEmulatorSettings& settings)) : Extends(settings) {}
};

class InterstitialAdManagerEmulator final : public Extends<AdManagerEmulator, IInterstitialManager> {
 public:
  INJECT(InterstitialAdManagerEmulator(IAdEmulatorSettings& settings)) : Extends(settings) {}
};

class BannerAdManagerEmulator final : public Extends<AdManagerEmulator, IBannerManager> {
 public:
  INJECT(BannerAdManagerEmulator(IAdEmulatorSettings& settings)) : Extends(settings) {}

  void Hide() override;
};

}  // namespace Libs::AdWrapper
