#pragma once

#include "core/loop/time_provider.h"
#include "ecs/systems.h"
#include "types/errors.h"

// Acts once for each whole interval of game time: several times in a long frame, and what is left counts
// toward the next.
class IntervalExecuteSystem : public Implements<ecs::IExecuteSystem> {
 public:
  // In seconds.
  float Interval() const { return interval_; }

  void Execute() override {
    accumulator_ += timeProvider_.DeltaTime();
    while (accumulator_ >= interval_) {
      accumulator_ -= interval_;
      UpdateInterval();
    }
  }

 protected:
  IntervalExecuteSystem(const MvUtils::TimeProvider::ITimeProvider& timeProvider, float interval)
      : timeProvider_(timeProvider), interval_(interval) {
    if (!(interval > 0)) throw types::ArgumentError("[IntervalExecuteSystem] The interval must be above 0");
  }

  virtual void UpdateInterval() = 0;

 private:
  const MvUtils::TimeProvider::ITimeProvider& timeProvider_;
  float interval_;
  float accumulator_ = 0;
};
