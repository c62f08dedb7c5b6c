#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "rx/subscription.h"

namespace engine {
class Device;
}

namespace kits {

// The store's dialog in which the player rates the app without leaving it. Answers come on the main thread,
// late or never.
class IReviewManager {
 public:
  // A dialog that is prepared.
  struct ReviewInfo {
    int id = 0;
  };

  virtual ~IReviewManager() = default;
  // Answers with nothing on an error.
  virtual void RequestReviewFlow(std::function<void(const std::optional<ReviewInfo>&)> answer) = 0;
  // Answers when the dialog is over; whether the player rated is not told.
  virtual void LaunchReviewFlow(const ReviewInfo& info, std::function<void(bool isSuccess)> answer) = 0;
};

// Answers after a while, as it was set to when it was asked.
class FakeReviewManager final : public IReviewManager {
 public:
  explicit FakeReviewManager(engine::Device& device) : device_(device) {}

  // In game seconds.
  double answerSeconds = 0.5;
  bool failsRequests = false;
  bool failsLaunches = false;
  int requests = 0;
  int launches = 0;

  void RequestReviewFlow(std::function<void(const std::optional<ReviewInfo>&)> answer) override;
  void LaunchReviewFlow(const ReviewInfo& info, std::function<void(bool isSuccess)> answer) override;

 private:
  engine::Device& device_;
  // Each can be launched once.
  std::vector<int> prepared_;
  rx::SubscriptionGroup timers_;
};

}  // namespace kits
