/*
 * Imitates an ad kit by timers on the device's scheduler. A slot goes from Load to isLoaded, and
 * Show uses it up, plays it and leads to End, which loads the next ad and reports the outcome to
 * the slot's delegate. The settings and the public calls are written to calls, whether or not they
 * have an effect.
 */
#include "kits/ad_kit.h"

#include <utility>

#include "engine/device/device.h"
#include "rx/scheduler.h"
#include "types/text.h"

namespace kits {

void FakeAdKit::SetCOPPA(bool underAgeOfConsent) {
  calls.push_back(types::Format("SetCOPPA({0})", underAgeOfConsent));
}

void FakeAdKit::SetCCPA(bool doNotSell) { calls.push_back(types::Format("SetCCPA({0})", doNotSell)); }

void FakeAdKit::SetGDPR(bool consent) { calls.push_back(types::Format("SetGDPR({0})", consent)); }

void FakeAdKit::InitializeSdk() {
  calls.push_back("InitializeSdk()");
  // A repeated start is recorded but loads nothing.
  if (std::exchange(isStarted_, true)) return;
  Load(rewarded_);
  Load(interstitial_);
}

void FakeAdKit::ShowRewardedAd() {
  calls.push_back("ShowRewardedAd()");
  Show(rewarded_);
}

void FakeAdKit::ShowInterstitialAd() {
  calls.push_back("ShowInterstitialAd()");
  Show(interstitial_);
}

void FakeAdKit::Load(Slot& slot) {
  After(loadSeconds, [&slot] { slot.isLoaded = true; });
}

void FakeAdKit::Show(Slot& slot) {
  if (!IsLoaded(slot)) return After(0, [&slot] { Send(slot, AdEvent::AdError, "No ad is ready"); });
  // Cleared at once and not when the ad opens, so a second show before the next load gets the
  // error.
  slot.isLoaded = false;
  // The ending is fixed at the time of the show; changing it later affects only later ads.
  After(0, [this, &slot, how = ending] {
    if (how == Ending::NeverOpens) return End(slot, how);
    After(playSeconds, [this, &slot, how] { End(slot, how); });
    Send(slot, AdEvent::AdOpened);
  });
}

void FakeAdKit::End(Slot& slot, Ending how) {
  Load(slot);
  if (how == Ending::BreaksOff || how == Ending::NeverOpens)
    return Send(slot, AdEvent::AdError, "The ad cannot be played");
  // Interstitial ads give no reward, even when watched to the end.
  if (how == Ending::Watched && &slot == &rewarded_) Send(slot, AdEvent::AdReward);
  Send(slot, AdEvent::AdClosed);
}

void FakeAdKit::After(double seconds, std::function<void()> action) {
  timers_.Add(device_.scheduler().After(seconds, std::move(action)));
}

void FakeAdKit::Send(const Slot& slot, AdEvent adEvent, const std::string& error) {
  // A copy, since the delegate may set another.
  if (const Delegate delegate = slot.delegate) delegate(adEvent, error);
}

}  // namespace kits
