/*
 * Puts a countdown and delayed actions on the game's scheduler. The countdown keeps the time still
 * to run, which a repeating timer lowers and publishes until a tick finds nothing left and reports
 * the end. The executor gathers its timers in a group so that they can be cancelled together; the
 * empty variant ignores the delay and holds no timers.
 */
#pragma once

#include "core/utils/time/timers.h"
#include "inject/service.h"

namespace MvUtils::IntervalTimeManager::Impl {

class IntervalTimeManager final : public Implements<IIntervalTimeManager> {
 public:
  const rx::Stream<>& Elapsed() const override { return elapsed_; }
  const rx::Stream<types::TimeSpan>& RemainTimeUpdated() const override { return remainTimeUpdated_; }
  void StartTimer(types::TimeSpan interval) override;

 private:
  void Tick();

  rx::Subject<> elapsed_;
  rx::Subject<types::TimeSpan> remainTimeUpdated_;
  // An interval of 3 seconds is told as 3, 2, 1, 0, and the fourth tick reports the end.
  types::TimeSpan remainTimeInterval_;
  rx::SerialSubscription timer_;
};

}  // namespace MvUtils::IntervalTimeManager::Impl

namespace MvUtils::ScheduledExecutorService::Impl {

class ScheduledExecutorService final : public Implements<IScheduledExecutorService, inject::IDisposable> {
 public:
  void Schedule(std::function<void()> action, float delay) override;
  // Cancels what has not run yet.
  void Dispose() override { timers_.Dispose(); }

 private:
  rx::SubscriptionGroup timers_;
};

// Runs every action at once.
class ScheduledExecutorServiceEmpty final : public Implements<IScheduledExecutorService> {
 public:
  void Schedule(std::function<void()> action, float delay) override;
};

}  // namespace MvUtils::ScheduledExecutorService::Impl
