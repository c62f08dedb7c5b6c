#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace rx {

// What a subscription holds on to: something that was begun and can be ended, once.
class Link {
 public:
  virtual ~Link() = default;
  bool IsLive() const { return live_; }
  void End() {
    if (std::exchange(live_, false)) OnEnd();
  }

 protected:
  virtual void OnEnd() = 0;

 private:
  bool live_ = true;
};

// Something that was begun and can be ended: a subscription, a timer. Ending it twice is harmless, and so is
// ending it from its own callback. A subscription that is dropped goes on; whoever wants it to end says so,
// or puts it into a group.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::shared_ptr<Link> link) : link_(std::move(link)) {}
  explicit Subscription(std::function<void()> end);

  // True while there is something to end: false for an empty one, after Dispose, and once a timer has fired
  // for good.
  explicit operator bool() const { return link_ && link_->IsLive(); }

  void Dispose() {
    if (auto link = std::exchange(link_, nullptr)) link->End();
  }

 private:
  std::shared_ptr<Link> link_;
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

// Holds one subscription at a time: setting the next one ends the last.
class SerialSubscription {
 public:
  SerialSubscription() = default;
  SerialSubscription(const SerialSubscription&) = delete;
  SerialSubscription& operator=(const SerialSubscription&) = delete;
  ~SerialSubscription() { Dispose(); }

  void Set(Subscription next);
  void Clear() { Set({}); }
  // Ends also whatever is set later.
  void Dispose();

 private:
  Subscription current_;
  bool disposed_ = false;
};

}  // namespace rx
