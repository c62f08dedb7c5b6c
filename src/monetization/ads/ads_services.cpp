/*
 * Plays an ad for a waiting player, with a load window and a time limit around the wait. Show asks
 * for permission where ads are forbidden, opens the window, and then plays a ready ad or loads one
 * if there is a connection. The wrapper reports back to HandleChangeState, which plays the loaded
 * ad, closes the window or shows an alert. Initialize has to come first, as it connects that
 * report, and Dispose undoes it.
 */
#include "monetization/ads/ads_services.h"

#include <utility>

#include "engine/device/device.h"
#include "monetization/device/network_connection_checker.h"
#include "rx/scheduler.h"
#include "types/class_name.h"
#include "types/log.h"
#include "types/text.h"
#include "types/value.h"
#include "ui/project/load_window.h"

using Libs::AdWrapper::EAdState;

void AbstractAdsService::Initialize() {
  adWrapper_.SetChangeStateAction(std::bind_front(&AbstractAdsService::HandleChangeState, this));
}

void AbstractAdsService::Dispose() {
  DropRequest();
  // The wrapper would otherwise keep calling this object after its end.
  adWrapper_.SetChangeStateAction(nullptr);
  // Asked first, because the window may be open on behalf of another service.
  if (hasOpenedLoadWindow_) CloseLoadWindow();
}

void AbstractAdsService::Show(const AdRequest& request) {
  if (adWrapper_.IsAdsForbidden())
    adWrapper_.RequestAllowAds(request, [this, request] { InternalShow(request); });
  else
    InternalShow(request);
}

void AbstractAdsService::InternalShow(const AdRequest& request) {
  // Otherwise the look for an ad could start one for the request before.
  DropRequest();
  // Also for an ad that is ready: the timer then covers one that never reports a state after Show.
  WaitPreload(request);
  if (ShowIfLoaded(request)) return;
  connectionCheck_.Set(MvUtils::NetworkConnectionChecker::Check(
      [this, request] {
        Log("InternalShow -> net connection available");
        // An ad that has come meanwhile would not be reported again.
        if (!ShowIfLoaded(request)) adWrapper_.Preload(request);
      },
      [this] {
        Log("InternalShow -> net connection is not available");
        // Raised here and not by the wrapper, so no listener or signal hears of it; the player
        // gets the alert. The empty request will do, as only Loaded uses it.
        HandleChangeState(EAdState::Fail, AdRequest::Empty);
      }));
}

void AbstractAdsService::WaitPreload(const AdRequest& request) {
  hasOpenedLoadWindow_ = true;
  loadAdController_.Show();
  Log(" WaitPreload, place: " + request.PlaceText());
  adResponseLimitTimer_.Set(
      engine::Device::Current().scheduler().After(adResponseLimitTime_, [this] { OnResponseLimitOver(); }));
}

bool AbstractAdsService::ShowIfLoaded(const AdRequest& request) {
  if (!IsLoaded(request)) return false;
  adWrapper_.Show(request);
  return true;
}

void AbstractAdsService::OnResponseLimitOver() {
  // Has to be read before the window is closed below.
  const bool isPlayerWaiting = loadAdController_.IsActive();
  Log(" WaitPreload, response limit over, _loadAdController.IsActive: " + types::TextOf(isPlayerWaiting));
  // Without this, an ad that comes after the limit would still start to play.
  DropRequest();
  CloseLoadWindow();
  if (isPlayerWaiting) loadAdController_.ShowAdAlert();
}

void AbstractAdsService::HandleChangeState(EAdState state, const AdRequest& request) {
  Log("HandleChangeState -> newState: " + types::EnumName(state));
  // Loading has only begun, so the limit must keep running.
  if (state == EAdState::Preload) return;
  adResponseLimitTimer_.Clear();
  if (state == EAdState::Loaded) {
    adWrapper_.Show(request);
  } else if (state == EAdState::Fail || state == EAdState::FailToPlay) {
    // An alert on top of a change of scenes would be closed in place of that one's window.
    const bool isCovered = loadAdController_.IsCovered();
    CloseLoadWindow();
    if (!isCovered) loadAdController_.ShowAdAlert();
  } else if (state == EAdState::Open || hasOpenedLoadWindow_) {
    // Also for an ad that ends without having opened: the timer is gone.
    CloseLoadWindow();
  }
}

void AbstractAdsService::DropRequest() {
  adResponseLimitTimer_.Clear();
  connectionCheck_.Clear();
  adWrapper_.DropRequest();
}

void AbstractAdsService::CloseLoadWindow() {
  hasOpenedLoadWindow_ = false;
  loadAdController_.Close();
}

// The typeid of the object gives the derived class, so each service logs under its own name.
void AbstractAdsService::Log(const std::string& text) const {
  types::Log::Info(types::Format("[{0}] {1}", types::ClassName(typeid(*this)), text));
}
