/*
 * Steps a device's clock by hand to check a countdown that tells its remaining time once a second,
 * and a queue of delayed actions. Ticks and ends of the countdown go into one list, so their order
 * is checked too.
 */
#include "core/utils/time/timer_services.h"

#include <gmock/gmock.h>

#include <vector>

#include "engine/device/device.h"

namespace {

using testing::ElementsAre;

struct TimerServices : testing::Test {
  void Play(double seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) device.Step(0.1);
  }

  engine::Device device;
};

struct Countdown : TimerServices {
  Countdown() {
    countdown.RemainTimeUpdated().Subscribe(
        [this](const types::TimeSpan& remaining) { told.push_back(remaining.TotalSeconds()); });
    countdown.Elapsed().Subscribe([this] { told.push_back(AfterTheEnd); });
  }

  static constexpr double AfterTheEnd = -100;
  MvUtils::IntervalTimeManager::Impl::IntervalTimeManager countdown;
  std::vector<double> told;
};

TEST_F(Countdown, TellsEachSecondAndElapsesOneSecondAfterZero) {
  countdown.StartTimer(types::TimeSpan::FromSeconds(1.5));
  EXPECT_THAT(told, ElementsAre(1.5));
  // Ticks come 1 and 2 seconds after the start; the extra tenth leaves room for rounding in the
  // summed steps. The third tick ends the countdown instead of telling -1.5.
  Play(2.1);
  EXPECT_THAT(told, ElementsAre(1.5, 0.5, -0.5));
  Play(5);
  EXPECT_THAT(told, ElementsAre(1.5, 0.5, -0.5, AfterTheEnd));
}

TEST_F(Countdown, StartsAnewAlsoFromItsOwnEnd) {
  countdown.StartTimer(types::TimeSpan::FromSeconds(5));
  Play(1.5);
  countdown.StartTimer({});
  int restarts = 0;
  // The recorder subscribed first, so an end is written down before this restart tells 0 again.
  countdown.Elapsed().Subscribe([&] {
    if (restarts++ == 0) countdown.StartTimer({});
  });
  Play(5);
  EXPECT_THAT(told, ElementsAre(5, 4, 0, AfterTheEnd, 0, AfterTheEnd));
}

TEST_F(TimerServices, DelayedActionsWaitForGameTime) {
  MvUtils::ScheduledExecutorService::Impl::ScheduledExecutorService service;
  std::vector<int> ran;
  service.Schedule([&] { ran.push_back(2); }, 0.5f);
  // Even without a delay an action waits for the next step.
  service.Schedule([&] { ran.push_back(1); }, 0);
  service.Schedule(nullptr, 0);
  EXPECT_THAT(ran, ElementsAre());
  device.Step();
  EXPECT_THAT(ran, ElementsAre(1));

  device.clock().timeScale(0);
  Play(2);
  EXPECT_THAT(ran, ElementsAre(1));
  device.clock().timeScale(1);
  Play(1);
  EXPECT_THAT(ran, ElementsAre(1, 2));

  service.Schedule([&] { ran.push_back(3); }, 0.5f);
  // Disposal drops what still waits, so 3 is not added.
  service.Dispose();
  Play(1);
  EXPECT_THAT(ran, ElementsAre(1, 2));
}

}  // namespace
