/*
 * Lets the game play reward videos and interstitials through one ad kit, and starts that kit once
 * the phone is online. Configure hooks a manager to the kit's events and, unless a start is under
 * way, begins one, which waits for a connection check to succeed. Kit events then come in through
 * OnKitEvent and leave as ad states through InvokeState to the manager's listener. The start flags
 * belong to the device, so the managers share them and report no ad as loaded before the kit has
 * started.
 */
#include "monetization/ads/yodo1_adapter.h"

#include <utility>

#include "engine/device/device.h"
#include "monetization/device/network_connection_checker.h"
#include "rx/scheduler.h"
#include "types/class_name.h"
#include "types/log.h"
#include "types/text.h"

namespace Libs::AdWrapper::Yodo1 {
namespace {

using kits::AdEvent;
using MvUtils::NetworkConnectionChecker::Check;

Yodo1Initializer& Initializer() { return engine::Device::Current().Part<Yodo1Initializer>(); }

}  // namespace

// The flag goes up before the first check, so a manager configured during the wait does not begin
// a second start. If that check fails, another is made every 2 seconds. The settings are copied
// into the callbacks, but the kit is held by reference and must outlive the wait.
void Yodo1Initializer::InitializeSdk(kits::IAdKit& kit, const Yodo1Settings& settings) {
  startInitialization_ = true;
  const auto start = [this, &kit, settings] { InternalInitializeSdk(kit, settings); };
  const auto startLate = [start] {
    types::Log::Info("[Yodo1Initializer] InternalInitializeSdk after internet connection was established");
    start();
  };
  const auto keepTrying = [this, startLate] {
    waiting_.Add(engine::Device::Current().scheduler().Every(
        UPDATE_INTERVAL, [this, startLate] { waiting_.Add(Check(startLate, nullptr)); }));
  };
  waiting_.Add(Check(start, keepTrying));
}

void Yodo1Initializer::InternalInitializeSdk(kits::IAdKit& kit, const Yodo1Settings& settings) {
  types::Log::Info("[Yodo1Initializer] InternalInitializeSdk on Startup");
  // Ends the interval and the open checks; a later success would otherwise start the kit again.
  waiting_.Clear();
  sdkInitialized_ = true;
  startInitialization_ = false;
  // The privacy flags are set first, so that the kit starts with them.
  kit.SetCOPPA(settings.TagForUnderAgeOfConsent);
  kit.SetCCPA(false);
  kit.InitializeSdk();
}

void AbstractYodo1Manager::Configure() {
  if (std::exchange(isConfigured_, true)) return;
  SetKitDelegate(std::bind_front(&AbstractYodo1Manager::OnKitEvent, this));
  Yodo1Initializer& initializer = Initializer();
  Log("Configure -> StartInitialization: " + types::TextOf(initializer.StartInitialization()));
  if (!initializer.StartInitialization()) {
    initializer.InitializeSdk(kit_, yodo1Settings_);
    consentDialog_.Configure();
  }
  Log("Configured");
}

void AbstractYodo1Manager::RequestAllow(const AdRequest&, std::function<void()> success) {
  consentDialog_.RequestAllow(std::move(success), [this] { InvokeState(EAdState::Forbidden); });
}

bool AbstractYodo1Manager::IsLoaded(const AdRequest&) {
  if (!Initializer().SdkInitialized() || !KitHasAd()) return false;
  InvokeState(EAdState::Preload);
  InvokeState(EAdState::Loaded);
  return true;
}

void AbstractYodo1Manager::Preload(const AdRequest& request) {
  if (!IsLoaded(request)) InvokeState(EAdState::Fail);
}

void AbstractYodo1Manager::OnKitEvent(AdEvent adEvent, const std::string& error) {
  switch (adEvent) {
    case AdEvent::AdOpened:
      Log("OnAdOpening");
      return InvokeState(EAdState::Open);
    case AdEvent::AdClosed:
      Log("OnAdClosed");
      return InvokeState(EAdState::Close);
    case AdEvent::AdError:
      Log("OnFailedToPlayEvent, error: " + error);
      return InvokeState(EAdState::FailToPlay, error);
    default:
      throw types::ArgumentOutOfRangeError(
          "adEvent", types::EnumName(adEvent),
          "[AbstractYodo1Manager] Unexpected adEvent " + types::EnumName(adEvent));
  }
}

void AbstractYodo1Manager::InvokeState(EAdState state, const std::string& error) {
  // Calls a copy, so a listener may replace itself through ListenState while it runs.
  if (const StateCallback callback = state_) callback(state, error, AdResponse::Empty());
}

void AbstractYodo1Manager::Log(const std::string& text) const {
  types::Log::Info(types::Format("[{0}] {1}", types::ClassName(typeid(*this)), text));
}

void Yodo1RewardVideoManager::Show(const AdRequest&) {
  const auto fail = [this] { InvokeState(EAdState::FailToPlay, "No internet connection"); };
  if (!Initializer().SdkInitialized()) return fail();
  // Held here so that CancelShow can drop the check before the ad opens.
  connectionCheck_.Set(Check([this] { kit_.ShowRewardedAd(); }, fail));
}

void Yodo1RewardVideoManager::Dispose() {
  CancelShow();
  // The kit outlives this manager, and its delegate holds a bare pointer to it.
  SetKitDelegate(nullptr);
}

void Yodo1RewardVideoManager::OnKitEvent(AdEvent adEvent, const std::string& error) {
  if (adEvent != AdEvent::AdReward) return AbstractYodo1Manager::OnKitEvent(adEvent, error);
  Log("OnAdRewarded and OnAdClosed");
  // One kit event stands for both states, and the listener hears of the reward before the close.
  InvokeState(EAdState::Complete);
  InvokeState(EAdState::Close);
}

}  // namespace Libs::AdWrapper::Yodo1
