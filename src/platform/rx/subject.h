#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "rx/callback.h"

namespace rx {

// Values that arrive over time, each made of T... (none for a mere event), and perhaps an end. A copy is the
// same stream, and it may outlive whoever feeds it.
template <class... T>
class Stream {
 public:
  using Receiver = std::function<void(const T&...)>;
  using Completed = std::function<void()>;
  using Begin = std::function<Subscription(Receiver, Completed)>;

  // Begin is called for each subscriber; the subscription that it returns ends what it began.
  explicit Stream(Begin begin) : begin_(std::move(begin)) {}

  Subscription Subscribe(Receiver next, Completed completed = nullptr) const {
    return begin_(std::move(next), std::move(completed));
  }

  // Only the values that pass.
  Stream Filter(std::function<bool(const T&...)> passes) const {
    return Stream([source = *this, passes = std::move(passes)](Receiver next, Completed completed) {
      return source.Subscribe(
          [passes, next = std::move(next)](const T&... value) {
            if (passes(value...)) next(value...);
          },
          std::move(completed));
    });
  }

  // The first value, then the end.
  Stream First() const {
    return Stream([source = *this](Receiver next, Completed completed) {
      struct State {
        Subscription subscription;
        bool taken = false;
      };
      auto state = std::make_shared<State>();
      Subscription subscription = source.Subscribe(
          [state, next = std::move(next), completed](const T&... value) {
            if (std::exchange(state->taken, true)) return;
            state->subscription.Dispose();
            next(value...);
            if (completed) completed();
          },
          [state, completed] {
            if (!std::exchange(state->taken, true) && completed) completed();
          });
      // The value may have come while subscribing.
      if (state->taken)
        subscription.Dispose();
      else
        state->subscription = subscription;
      return subscription;
    });
  }

 private:
  Begin begin_;
};

// A stream that is fed by hand. Subscribers are called in the order in which they came. One that comes during
// a delivery hears the next value; one that ends during it hears nothing more. An exception leaves the call.
template <class... T>
class Subject : public Stream<T...> {
 public:
  using typename Stream<T...>::Completed;

  Subject() : Subject(std::make_shared<State>()) {}
  Subject(const Subject&) = delete;
  Subject& operator=(const Subject&) = delete;

  void Next(const T&... value) {
    if (state_->observers.empty()) return;
    const auto state = state_;  // a subscriber may destroy the subject
    Delivery delivery(*state);
    for (std::size_t i = 0, count = state->observers.size(); i < count; ++i)
      state->observers[i]->Call(value...);
  }

  // Ends all subscriptions; whoever subscribes later is told at once. Values after the end are not delivered.
  void Complete() {
    const auto state = state_;
    if (std::exchange(state->completed, true)) return;
    Delivery delivery(*state);
    for (std::size_t i = 0, count = state->observers.size(); i < count; ++i) {
      Observer& observer = *state->observers[i];
      const Completed whenCompleted = std::exchange(observer.completed, nullptr);
      observer.End();
      if (whenCompleted) whenCompleted();
    }
  }

  bool IsCompleted() const { return state_->completed; }
  bool HasObservers() const {
    return std::any_of(state_->observers.begin(), state_->observers.end(),
                       [](const auto& observer) { return observer->IsLive(); });
  }

 private:
  struct Observer final : Callback<const T&...> {
    Observer(Stream<T...>::Receiver next, Completed completed)
        : Callback<const T&...>(std::move(next)), completed(std::move(completed)) {}
    void OnEnd() override {
      std::exchange(completed, nullptr);
      Callback<const T&...>::OnEnd();
    }
    Completed completed;
  };

  struct State {
    std::vector<std::shared_ptr<Observer>> observers;
    int deliveries = 0;
    bool completed = false;

    ~State() {
      for (const auto& observer : observers) observer->End();
    }

    Subscription Add(Stream<T...>::Receiver next, Completed whenCompleted) {
      if (completed) {
        if (whenCompleted) whenCompleted();
        return {};
      }
      auto observer = std::make_shared<Observer>(std::move(next), std::move(whenCompleted));
      if (observers.size() == observers.capacity()) Sweep();
      observers.push_back(observer);
      return Subscription(std::move(observer));
    }

    void Sweep() {
      if (deliveries == 0) std::erase_if(observers, [](const auto& observer) { return !observer->IsLive(); });
    }
  };

  struct Delivery {
    explicit Delivery(State& state) : state(state) { ++state.deliveries; }
    ~Delivery() {
      --state.deliveries;
      state.Sweep();
    }
    State& state;
  };

  explicit Subject(std::shared_ptr<State> state)
      : Stream<T...>([state](Stream<T...>::Receiver next, Completed completed) {
          return state->Add(std::move(next), std::move(completed));
        }),
        state_(std::move(state)) {}

  std::shared_ptr<State> state_;
};

// Something that a view offers to do and its subscribers carry out.
template <class... T>
class Command : public Subject<T...> {
 public:
  // False when nothing runs any more, because the command was completed.
  bool Execute(const T&... value) {
    if (this->IsCompleted()) return false;
    this->Next(value...);
    return true;
  }
};

}  // namespace rx
