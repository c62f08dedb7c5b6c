#pragma once

#include <functional>
#include <memory>
#include <string>

#include "monetization/ad_signal.h"
#include "types/interfaces.h"

// What the adapter of an ad kit offers to the wrappers.
namespace Libs::AdWrapper {

// For one kind of ad. It may report states from within any of its calls.
struct IAdManager : Implements<IAdBasic> {
  using StateCallback = std::function<void(EAdState state, const std::string& error,
                                           const std::shared_ptr<const IAdResponse>& response)>;

  virtual void Configure() = 0;
  // The kit loads the next ad by itself.
  virtual bool PreloadAutomatically() const = 0;
  // Replaces the callback before.
  virtual void ListenState(StateCallback callback) = 0;
  virtual ESdkType GetSdkType() const = 0;
  virtual EAdType GetAdType() const = 0;
  // Asks the player; a refusal is reported as Forbidden.
  virtual void RequestAllow(const AdRequest& request, std::function<void()> success) = 0;
  virtual bool IsAdsForbidden() = 0;
  // For a manager whose Show waits for something first: the ad is no longer wanted.
  virtual void CancelShow() {}
};

struct IRewardVideoManager : Implements<IAdManager> {};

struct IInterstitialManager : Implements<IAdManager> {};

struct IBannerManager : Implements<IAdManager> {
  virtual void Hide() = 0;
};

struct IConsentDialog {
  virtual ~IConsentDialog() = default;
  // Tells the kit of a consent that was given earlier.
  virtual void Configure() = 0;
  // The player must consent before he sees an ad.
  virtual bool IsRequired() = 0;
  virtual void RequestAllow(std::function<void()> accept, std::function<void()> refuse) = 0;
};

}  // namespace Libs::AdWrapper
