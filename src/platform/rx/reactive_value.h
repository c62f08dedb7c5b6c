#pragma once

#include <memory>
#include <utility>

#include "rx/subject.h"

namespace rx {

// The present value for each new subscriber, then the changes. One that raises an error on the present value
// is not subscribed.
template <class T, class Present>
Stream<T> WithPresent(Stream<T> changes, Present present) {
  return Stream<T>([changes = std::move(changes), present = std::move(present)](auto next, auto completed) {
    // Subscribed first: the subscriber may change the value when it is given the present one.
    Subscription subscription = changes.Subscribe(next, std::move(completed));
    try {
      next(present());
    } catch (...) {
      subscription.Dispose();
      throw;
    }
    return subscription;
  });
}

// A value whose changes can be heard. A subscriber is given the present value at once, then every change.
template <class T>
class ReactiveValue : public Stream<T> {
 public:
  explicit ReactiveValue(T value = {}) : ReactiveValue(std::make_shared<State>(std::move(value))) {}
  ReactiveValue(const ReactiveValue&) = delete;
  ReactiveValue& operator=(const ReactiveValue&) = delete;

  const T& value() const { return state_->value; }
  void value(T value) {
    if (!(state_->value == value)) SetAndNotify(std::move(value));
  }
  // Tells the subscribers also when the value stays the same.
  void SetAndNotify(T value) {
    const auto state = state_;  // a subscriber may destroy the reactive value
    state->value = std::move(value);
    // Passed as it stands, so that whoever hears of a change late, after a subscriber made another, hears the
    // present value last.
    state->changes.Next(state->value);
  }

 private:
  struct State {
    explicit State(T value) : value(std::move(value)) {}
    T value;
    Subject<T> changes;
  };

  explicit ReactiveValue(std::shared_ptr<State> state)
      : Stream<T>(WithPresent<T>(state->changes, [state]() -> const T& { return state->value; })),
        state_(std::move(state)) {}

  std::shared_ptr<State> state_;
};

}  // namespace rx
