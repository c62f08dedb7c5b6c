#include "rx/subscription.h"

namespace rx {

void SubscriptionGroup::Add(Subscription subscription) {
  if (disposed_) return subscription.Dispose();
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

}  // namespace rx
