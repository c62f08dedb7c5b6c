/*
 * Plays the part of an ad kit by sending states to the one registered callback. A load reports
 * Preload at once and its outcome when the timer fires, while Show reports its states before it
 * returns.
 */
#include "monetization/ads/ad_emulator.h"

#include "engine/device/device.h"
#include "rx/scheduler.h"
#include "types/log.h"

namespace Libs::AdWrapper {

void AdManagerEmulator::Preload(const AdRequest&) {
  Report(EAdState::Preload);
  timers_.Add(engine::Device::Current().scheduler().After(settings_.DelayTimeS(), [this] { FinishLoad(); }));
}

void AdManagerEmulator::FinishLoad() {
  types::Log::Info("[AdManagerEmulator] Preload " + types::EnumName(GetAdType()));
  // With LoadFailsInRow at 2, the first two loads fail here, and the third resets the count and
  // goes by AdState.
  if (failsSoFar_ < settings_.LoadFailsInRow()) {
    ++failsSoFar_;
    return Report(EAdState::Fail);
  }
  failsSoFar_ = 0;
  isLoaded_ = settings_.AdState() != EAdState::Fail && settings_.AdState() != EAdState::Forbidden;
  Report(isLoaded_ ? EAdState::Loaded : EAdState::Fail);
}

void AdManagerEmulator::Show(const AdRequest&) {
  types::Log::Info("[AdManagerEmulator] Show ad of type " + types::EnumName(GetAdType()) + " and complete");
  // First, so that a listener that raises or asks for the next ad does not find this one still ready.
  isLoaded_ = false;
  for (const EAdState state : {EAdState::Open, EAdState::Complete, EAdState::Close}) Report(state);
}

void AdManagerEmulator::Report(EAdState state) {
  // Calls a copy, so a listener may replace state_ through ListenState while the callback is still
  // running.
  if (const StateCallback callback = state_) callback(state, "", AdResponse::Empty());
}

void BannerAdManagerEmulator::Hide() { types::Log::Info("[AdManagerEmulator] Banner hide"); }

}  // namespace Libs::AdWrapper
