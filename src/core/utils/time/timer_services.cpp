#include "core/utils/time/timer_services.h"

#include "engine/device/device.h"
#include "rx/scheduler.h"

namespace MvUtils::IntervalTimeManager::Impl {

void IntervalTimeManager::StartTimer(types::TimeSpan interval) {
  remainTimeInterval_ = interval;
  timer_.Set(engine::Device::Current().scheduler().Every(1, [this] { Tick(); }));
  remainTimeUpdated_.Next(interval);
}

// Whoever is told may start the next countdown or drop this object, so that comes last, and tells of a copy.
void IntervalTimeManager::Tick() {
  if (remainTimeInterval_ <= types::TimeSpan{}) {
    timer_.Clear();
    elapsed_.Next();
    return;
  }
  const types::TimeSpan remaining = remainTimeInterval_ - types::TimeSpan::FromSeconds(1);
  remainTimeInterval_ = remaining;
  remainTimeUpdated_.Next(remaining);
}

}  // namespace MvUtils::IntervalTimeManager::Impl

namespace MvUtils::ScheduledExecutorService::Impl {

void ScheduledExecutorService::Schedule(std::function<void()> action, float delay) {
  if (action) timers_.Add(engine::Device::Current().scheduler().After(delay, std::move(action)));
}

void ScheduledExecutorServiceEmpty::Schedule(std::function<void()> action, float) {
  if (action) action();
}

}  // namespace MvUtils::ScheduledExecutorService::Impl
