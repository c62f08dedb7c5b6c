/*
 * Settles each answer from the flags at the time of the call, then hands it over through a timer.
 */
#include "kits/review_manager.h"

#include "engine/device/device.h"
#include "rx/scheduler.h"

namespace kits {

void FakeReviewManager::RequestReviewFlow(std::function<void(const std::optional<ReviewInfo>&)> answer) {
  ++requests;
  std::optional<ReviewInfo> info;
  // Failed requests count too: after one failure the next dialog has id 2.
  if (!failsRequests) info = ReviewInfo{prepared_.emplace_back(requests)};
  timers_.Add(device_.scheduler().After(answerSeconds, std::bind_front(std::move(answer), info)));
}

void FakeReviewManager::LaunchReviewFlow(const ReviewInfo& info, std::function<void(bool)> answer) {
  ++launches;
  // Erasing comes first, so a launch that is set to fail also uses up its dialog.
  const bool isSuccess = std::erase(prepared_, info.id) > 0 && !failsLaunches;
  timers_.Add(device_.scheduler().After(answerSeconds, std::bind_front(std::move(answer), isSuccess)));
}

}  // namespace kits
