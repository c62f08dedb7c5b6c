#pragma once

#include <functional>
#include <utility>

#include "rx/subscription.h"

namespace rx {

// A function that is called until it is ended. What it holds is let go when it ends, or, when it ends itself,
// as soon as it has returned.
template <class... A>
class Callback : public Link {
 public:
  explicit Callback(std::function<void(A...)> function) : function_(std::move(function)) {}

  // Does nothing once it has ended.
  void Call(A... arguments) {
    if (!IsLive()) return;
    Running running(*this);
    function_(arguments...);
  }

  // Ends it with this call.
  void CallLast(A... arguments) {
    if (!IsLive()) return;
    Running running(*this);
    End();
    function_(arguments...);
  }

 protected:
  void OnEnd() override {
    if (calls_ == 0) std::exchange(function_, nullptr);
  }

 private:
  struct Running {
    explicit Running(Callback& callback) : callback(callback) { ++callback.calls_; }
    ~Running() {
      if (--callback.calls_ == 0 && !callback.IsLive()) std::exchange(callback.function_, nullptr);
    }
    Callback& callback;
  };

  std::function<void(A...)> function_;
  int calls_ = 0;
};

}  // namespace rx
