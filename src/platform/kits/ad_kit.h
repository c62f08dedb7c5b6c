#pragma once

#include <functional>
#include <string>
#include <vector>

#include "rx/subscription.h"
#include "types/enums.h"

namespace engine {
class Device;
}

namespace kits {

ENUM(AdEvent, (AdError, -1), (AdOpened, 1001), (AdClosed, 1002), (AdReward, 2001))

// The kit that loads and plays ads.
class IAdKit {
 public:
  // Called on the main thread; there is a text with AdError alone.
  using Delegate = std::function<void(AdEvent adEvent, const std::string& error)>;

  virtual ~IAdKit() = default;
  virtual void SetCOPPA(bool underAgeOfConsent) = 0;
  virtual void SetCCPA(bool doNotSell) = 0;
  virtual void SetGDPR(bool consent) = 0;
  // From then on it loads ads by itself.
  virtual void InitializeSdk() = 0;

  // Null for none.
  virtual void SetRewardedAdDelegate(Delegate delegate) = 0;
  virtual bool IsRewardedAdLoaded() const = 0;
  virtual void ShowRewardedAd() = 0;

  virtual void SetInterstitialAdDelegate(Delegate delegate) = 0;
  virtual bool IsInterstitialAdLoaded() const = 0;
  virtual void ShowInterstitialAd() = 0;
};

// Has one ad of each kind ready some time after it was started, and again after each that it played. An ad
// opens in the next frame and ends as it is set to.
class FakeAdKit final : public IAdKit {
 public:
  enum class Ending {
    // A rewarded ad sends its reward before it closes.
    Watched,
    ClosedEarly,
    BreaksOff,
    // An error in place of the opening.
    NeverOpens
  };

  explicit FakeAdKit(engine::Device& device) : device_(device) {}

  // In game seconds.
  double loadSeconds = 1;
  double playSeconds = 1;
  // False while nobody has an ad to offer.
  bool hasAds = true;
  Ending ending = Ending::Watched;
  // Settings, starts and shows in order, as "SetGDPR(True)".
  std::vector<std::string> calls;

  void SetCOPPA(bool underAgeOfConsent) override;
  void SetCCPA(bool doNotSell) override;
  void SetGDPR(bool consent) override;
  void InitializeSdk() override;
  void SetRewardedAdDelegate(Delegate delegate) override { rewarded_.delegate = std::move(delegate); }
  bool IsRewardedAdLoaded() const override { return IsLoaded(rewarded_); }
  void ShowRewardedAd() override;
  void SetInterstitialAdDelegate(Delegate delegate) override { interstitial_.delegate = std::move(delegate); }
  bool IsInterstitialAdLoaded() const override { return IsLoaded(interstitial_); }
  void ShowInterstitialAd() override;

 private:
  struct Slot {
    bool isLoaded = false;
    Delegate delegate;
  };

  bool IsLoaded(const Slot& slot) const { return hasAds && slot.isLoaded; }
  void Load(Slot& slot);
  void Show(Slot& slot);
  void End(Slot& slot, Ending how);
  void After(double seconds, std::function<void()> action);
  static void Send(const Slot& slot, AdEvent adEvent, const std::string& error = {});

  engine::Device& device_;
  bool isStarted_ = false;
  Slot rewarded_;
  Slot interstitial_;
  rx::SubscriptionGroup timers_;
};

}  // namespace kits
