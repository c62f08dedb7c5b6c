#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace rx {

// Something that was begun and can be ended: a subscription, a timer. Ending it twice is harmless, and so is ending it
// from its own callback. A subscription that is dropped goes on; whoever wants it to end says so, or puts it into a
// group.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end)
      : end_(std::make_shared<std::function<void()>>(std::move(end))) {}

  void Dispose() {
    if (!end_) return;
    // Taken out first, so that a nested call finds nothing to do.
    if (auto end = std::exchange(*end_, nullptr)) end();
  }

 private:
  std::shared_ptr<std::function<void()>> end_;
};

// Ends what was added to it: all so far with Clear, or also everything added later with Dispose.
class SubscriptionGroup {
 public:
  SubscriptionGroup() = default;
  SubscriptionGroup(const SubscriptionGroup&) = delete;
  SubscriptionGroup& operator=(const SubscriptionGroup&) = delete;
  ~SubscriptionGroup() { Dispose(); }

  void Add(Subscription subscription);
  void Clear();
  void Dispose();

 private:
  std::vector<Subscription> subscriptions_;
  bool disposed_ = false;
};

}  // namespace rx
