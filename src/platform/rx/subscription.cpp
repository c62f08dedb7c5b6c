#include "rx/subscription.h"

namespace rx {
namespace {

class Ending final : public Link {
 public:
  explicit Ending(std::function<void()> end) : end_(std::move(end)) {}

 protected:
  void OnEnd() override { std::exchange(end_, nullptr)(); }

 private:
  std::function<void()> end_;
};

}  // namespace

Subscription::Subscription(std::function<void()> end) : link_(std::make_shared<Ending>(std::move(end))) {}

void SubscriptionGroup::Add(Subscription subscription) {
  if (disposed_) return subscription.Dispose();
  // A group that lives long must not keep every timer that ever fired.
  if (subscriptions_.size() == subscriptions_.capacity()) {
    std::erase_if(subscriptions_, [](const Subscription& old) { return !old; });
  }
  subscriptions_.push_back(std::move(subscription));
}

void SubscriptionGroup::Clear() {
  // Ending one may end or add others.
  for (Subscription& subscription : std::exchange(subscriptions_, {})) subscription.Dispose();
}

void SubscriptionGroup::Dispose() {
  disposed_ = true;
  Clear();
}

void SerialSubscription::Set(Subscription next) {
  if (disposed_) return next.Dispose();
  std::exchange(current_, std::move(next)).Dispose();
}

void SerialSubscription::Dispose() {
  disposed_ = true;
  std::exchange(current_, {}).Dispose();
}

}  // namespace rx
