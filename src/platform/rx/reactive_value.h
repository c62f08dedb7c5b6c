#pragma once

#include <memory>
#include <utility>

#include "rx/subject.h"

namespace rx {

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
      : Stream<T>([state](Stream<T>::Receiver next, Stream<T>::Completed completed) {
          // Subscribed first: the subscriber may change the value when it is given the present one.
          Subscription subscription = state->changes.Subscribe(next, std::move(completed));
          next(state->value);
          return subscription;
        }),
        state_(std::move(state)) {}

  std::shared_ptr<State> state_;
};

}  // namespace rx
