#pragma once

// The game itself does not use this.

#include <functional>

#include "rx/subject.h"
#include "types/date_time.h"

// Both count scaled game seconds on the main thread.

namespace MvUtils::IntervalTimeManager {

// A countdown that reports once a second.
struct IIntervalTimeManager {
  virtual ~IIntervalTimeManager() = default;
  // One second after the time still to run has reached 0.
  virtual const rx::Stream<>& Elapsed() const = 0;
  // The time still to run: the whole interval at once, then second by second.
  virtual const rx::Stream<types::TimeSpan>& RemainTimeUpdated() const = 0;
  // Ends the countdown that was running.
  virtual void StartTimer(types::TimeSpan interval) = 0;
};

}  // namespace MvUtils::IntervalTimeManager

namespace MvUtils::ScheduledExecutorService {

struct IScheduledExecutorService {
  virtual ~IScheduledExecutorService() = default;
  // Runs the action once, after so many seconds.
  virtual void Schedule(std::function<void()> action, float delay) = 0;
};

}  // namespace MvUtils::ScheduledExecutorService
