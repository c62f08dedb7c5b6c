/*
 * Runs two separate paths to a review: one starts by itself after a location is left, the other
 * opens a window on a signal and reports what the player did there. Both use the review service.
 */
#include "monetization/device/rate_us.h"

#include "core/signals/location.h"
#include "windows/window_signals.h"

namespace AppReview {

using Game::Signals::Location::SignalLocationDespawned;
using SimpleUi::EWindowLayer;

void ReviewLauncherManager::Initialize() {
  if (!appReviewService_.NeedAppReview()) return;
  subscriptions_.Add(
      signalBus_.Subscribe<SignalLocationDespawned>([this](const SignalLocationDespawned& despawn) {
        // A despawn with Counter 1 is let pass; 2 begins the review.
        if (despawn.Counter > 1) BeginReview();
      }));
}

void ReviewLauncherManager::BeginReview() {
  // Ends the wait for despawns, so later ones begin no second review. Clearing after the next line
  // would drop the request too.
  subscriptions_.Clear();
  subscriptions_.Add(appReviewService_.RequestReview().Subscribe([this](ERequestReviewStatus status) {
    if (status == ERequestReviewStatus::Success)
      subscriptions_.Add(appReviewService_.LaunchReview().Subscribe([](ELaunchReviewStatus) {}));
  }));
}

void RateUsController::Initialize() {
  requests_.Set(signalBus_.Subscribe<SignalOpenRateUsWindow>([this](const SignalOpenRateUsWindow& request) {
    // Kept before the window opens, since the click handler runs it later.
    rateUsCommand_ = request.RateUsCommand;
    SimpleUi::OpenWindow<RateUsWindow>(signalBus_, EWindowLayer::Local);
  }));
  OnClick(*View().rateUsButton, [this] {
    rateUsCommand_();
    CloseWith(ERateUsState::Click);
  });
  OnClick(*View().closeButton, [this] { CloseWith(ERateUsState::Close); });
}

void RateUsController::OnShow() {
  // Marked complete on showing, so closing the window without a click counts too.
  appReviewService_.ReviewComplete();
  signalBus_.Fire(SignalRateUsState{ERateUsState::Impression});
}

void RateUsController::CloseWith(ERateUsState state) {
  SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local);
  signalBus_.Fire(SignalRateUsState{state});
}

}  // namespace AppReview
