#pragma once

#include "inject/service.h"
#include "kits/ad_kit.h"
#include "monetization/ads/ad_manager.h"
#include "rx/subscription.h"

// Joins the wrappers to the ad kit of the phone.
namespace Libs::AdWrapper::Yodo1 {

struct Yodo1Settings {
  bool LogEnable = false;
  bool TagForUnderAgeOfConsent = false;

  RECORD(Yodo1Settings, (LogEnable), (TagForUnderAgeOfConsent))
};

// Starts the kit as soon as there is a connection. A part of the device, since the kit outlives the project.
class Yodo1Initializer {
 public:
  // A start is under way.
  bool StartInitialization() const { return startInitialization_; }
  bool SdkInitialized() const { return sdkInitialized_; }
  void InitializeSdk(kits::IAdKit& kit, const Yodo1Settings& settings);

 private:
  // In seconds, between looks for a connection.
  static constexpr double UPDATE_INTERVAL = 2;

  void InternalInitializeSdk(kits::IAdKit& kit, const Yodo1Settings& settings);

  bool startInitialization_ = false;
  bool sdkInitialized_ = false;
  // The interval, and the checks that have not answered yet.
  rx::SubscriptionGroup waiting_;
};

class AbstractYodo1Manager : public Implements<IAdManager> {
 public:
  AbstractYodo1Manager(kits::IAdKit& kit, IConsentDialog& consentDialog, const Yodo1Settings& settings)
      : kit_(kit), consentDialog_(consentDialog), yodo1Settings_(settings) {}

  void Configure() final;
  bool PreloadAutomatically() const final { return true; }
  void ListenState(StateCallback callback) final { state_ = std::move(callback); }
  ESdkType GetSdkType() const final { return ESdkType::Yodo1; }
  void RequestAllow(const AdRequest& request, std::function<void()> success) final;
  bool IsAdsForbidden() final { return consentDialog_.IsRequired(); }
  // The kit does not tell when it has loaded an ad: finding one reports Preload and Loaded.
  bool IsLoaded(const AdRequest& request) final;
  // Nor can it be asked to load: this fails at once unless it has one.
  void Preload(const AdRequest& request) final;

 protected:
  virtual void SetKitDelegate(kits::IAdKit::Delegate delegate) = 0;
  virtual bool KitHasAd() const = 0;
  virtual void OnKitEvent(kits::AdEvent adEvent, const std::string& error);

  void InvokeState(EAdState state, const std::string& error = {});
  void Log(const std::string& text) const;

  kits::IAdKit& kit_;

 private:
  IConsentDialog& consentDialog_;
  Yodo1Settings yodo1Settings_;
  StateCallback state_;
  bool isConfigured_ = false;
};

class Yodo1RewardVideoManager final
    : public Extends<AbstractYodo1Manager, IRewardVideoManager, inject::IDisposable> {
 public:
  INJECT(Yodo1RewardVideoManager(kits::IAdKit& kit, IConsentDialog& consentDialog, Yodo1Settings& settings))
      : Extends(kit, consentDialog, settings) {}

  EAdType GetAdType() const override { return EAdType::Video; }
  void Show(const AdRequest& request) override;
  void CancelShow() override { connectionCheck_.Clear(); }
  void Dispose() override;

 private:
  void SetKitDelegate(kits::IAdKit::Delegate delegate) override {
    kit_.SetRewardedAdDelegate(std::move(delegate));
  }
  bool KitHasAd() const override { return kit_.IsRewardedAdLoaded(); }
  void OnKitEvent(kits::AdEvent adEvent, const std::string& error) override;

  rx::SerialSubscription connectionCheck_;
};

class Yodo1InterstitialManager final
    : public Extends<AbstractYodo1Manager, IInterstitialManager, inject::IDisposable> {
 public:
  INJECT(Yodo1InterstitialManager(kits::IAdKit& kit, IConsentDialog& consentDialog, Yodo1Settings& settings))
      : Extends(kit, consentDialog, settings) {}

  EAdType GetAdType() const override { return EAdType::Interstitial; }
  void Show(const AdRequest&) override { kit_.ShowInterstitialAd(); }
  void Dispose() override { SetKitDelegate(nullptr); }

 private:
  void SetKitDelegate(kits::IAdKit::Delegate delegate) override {
    kit_.SetInterstitialAdDelegate(std::move(delegate));
  }
  bool KitHasAd() const override { return kit_.IsInterstitialAdLoaded(); }
};

}  // namespace Libs::AdWrapper::Yodo1
