/*
 * Steps a device by hand and checks what runs in a frame, in which order and at what time.
 * Callbacks append their names to a list, which is compared with the expected order after Step.
 * The last tests check the end of a device: what is destroyed with it may still ask for it, and
 * running jobs finish before the parts they use are gone.
 */
#include <gmock/gmock.h>

#include <atomic>
#include <cmath>
#include <thread>

#include "engine/device/device.h"
#include "engine/device/routines.h"
#include "io/workers.h"
#include "rx/scheduler.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(FrameTest, MomentsFollowTheClock) {
  Device device;
  device.clock().fixedDeltaTime(0.1f);
  std::vector<std::string> moments;
  const auto note = [&](Moment moment, const char* name) {
    return device.frame().On(moment, [&moments, name] { moments.push_back(name); });
  };
  // Hooked in an order unlike that of the frame, so the expected list can only come from the
  // moments. The failing hook comes before tick, which must run all the same.
  Hook late = note(Moment::LateTick, "late");
  Hook failing = device.frame().On(Moment::Tick, [] { throw types::Error("The next one runs"); });
  Hook tick = note(Moment::Tick, "tick");
  Hook fixed = note(Moment::FixedTick, "fixed");
  Hook stepEnd = note(Moment::PhysicsStepEnd, "step end");

  // With fixed steps of 0.1 this makes two of them and leaves 0.05 over.
  device.Step(0.25);
  EXPECT_THAT(moments, ElementsAre("fixed", "step end", "fixed", "step end", "tick", "late"));

  moments.clear();
  // Resetting a Hook ends its calls.
  tick.reset();
  // Standing time gives no fixed steps, but the frame still has its late tick.
  device.clock().timeScale(0);
  device.Step(0.25);
  EXPECT_THAT(moments, ElementsAre("late"));
  EXPECT_FLOAT_EQ(device.clock().deltaTime(), 0);
  EXPECT_FLOAT_EQ(device.clock().unscaledDeltaTime(), 0.25f);
  EXPECT_DOUBLE_EQ(device.clock().time(), 0.25);

  moments.clear();
  device.clock().timeScale(2);
  // Doubled to 0.05, and with the 0.05 left over from the first frame, this fills exactly one
  // fixed step.
  device.Step(0.025);
  EXPECT_THAT(moments, ElementsAre("fixed", "step end", "late"));
  EXPECT_THROW(device.Step(NAN), types::ArgumentOutOfRangeError);
}

TEST(FrameTest, WallClockRunsOnFromWhereItWasSet) {
  Device device({.utcOffset = types::TimeSpan::FromSeconds(3600)});
  device.Step(1);
  // The second stepped before this no longer counts; the 30 seconds after it do.
  device.clock().SetUtcNow(types::DateTime::Parse("2026-12-20T13:05:00+00:00"));
  device.Step(30);
  EXPECT_EQ(device.clock().UtcNow().ToIso8601(), "2026-12-20T13:05:30+00:00");
  EXPECT_EQ(device.clock().Now().ToIso8601(), "2026-12-20T14:05:30+01:00");
}

TEST(FrameTest, TimersAndRoutinesHaveTheirPlaceInTheFrame) {
  Device device;
  std::vector<std::string> calls;
  const auto note = [&](const char* name) { return [&calls, name] { calls.push_back(name); }; };
  const Hook hooks[] = {
      device.frame().On(Moment::Update, note("update")), device.frame().On(Moment::Tick, note("tick")),
      device.frame().On(Moment::LateTick, note("late tick")), device.frame().On(Moment::Gui, note("gui"))};
  device.scheduler().AtFrameEnd(note("frame end"));
  // The callback is a parameter because the coroutine keeps its own copy of it. A capture would
  // belong to the temporary lambda, which is gone when the routine resumes.
  device.routines().Start([](std::function<void()> call) -> Routine {
    co_await NextFrame();
    call();
  }(note("routine")));
  device.scheduler().After(0, note("timer"));
  device.scheduler().Post(note("post"));
  device.workers().Start(note("job"));
  device.Step();
  EXPECT_THAT(calls, ElementsAre("job", "post", "update", "timer", "tick", "routine", "late tick", "gui",
                                 "frame end"));
}

TEST(DeviceTest, WhatGoesWithItMayStillAskForIt) {
  struct Other {};
  struct Leaving {
    ~Leaving() {
      if (Device::Exists()) Device::Current().Part<Other>();
    }
  };
  Device device;
  // One Leaving is a part of the device, the other is held by a timer that never comes due, so
  // both are destroyed along with the device.
  device.Part<Leaving>();
  device.scheduler().After(1, [held = std::make_shared<Leaving>()] {});
}

TEST(DeviceTest, ThreadsEndBeforeWhatTheyMayUse) {
  struct Store {
    ~Store() { EXPECT_TRUE(isWritten); }
    std::atomic<bool> isWritten = false;
  };
  Device device({.hasThreads = true});
  device.workers().Start([&store = device.Part<Store>()] {
    // The delay keeps the job running while the test body ends, so the device's destructor has to
    // wait for it before it destroys the Store.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    store.isWritten = true;
  });
}

}  // namespace
}  // namespace engine
