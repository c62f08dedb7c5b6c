#pragma once

#include <functional>

#include "core/signals/analytics_attributes.h"
#include "rx/subject.h"
#include "types/enums.h"
#include "types/record.h"

// Once per installation the player is asked to rate the game.
namespace AppReview {

ENUM(ERequestReviewStatus, (Success, 0), (ExternalError, 1))
ENUM(ELaunchReviewStatus, (Success, 0), (ExternalError, 1))

// The streams give one status.
struct IAppReviewService {
  virtual ~IAppReviewService() = default;
  // The platform takes reviews, and the player has not been asked yet.
  virtual bool NeedAppReview() = 0;
  // Prepares what the platform needs, from when the stream is subscribed to.
  virtual rx::Stream<ERequestReviewStatus> RequestReview() = 0;
  // Opens the window that asks the player.
  virtual rx::Stream<ELaunchReviewStatus> LaunchReview() = 0;
  // The player has been asked, whatever he answers.
  virtual void ReviewComplete() = 0;
};

// Both signals are declared in the game scene.
struct SignalOpenRateUsWindow {
  // What the rate button does.
  std::function<void()> RateUsCommand;
};

ENUM(ERateUsState, (Impression, 0), (Click, 1), (Close, 2))

struct SignalRateUsState {
  ERateUsState State{};

  RECORD(SignalRateUsState, (State))
  RECORD_ATTRIBUTES(Libs::Analytics::ISignalAnalytic{})
};

}  // namespace AppReview
