/*
 * Checks the coroutines that the device runs for an owner component: what they can wait for, in
 * which part of a frame they go on, how errors leave them and when they end. The routines write
 * words into steps_ through Note, and Frame steps the device once and gives back the words of that
 * frame. A routine runs up to its first wait inside Start, so words written there are read with
 * Take before the next Frame, which drops them.
 */
#include "engine/device/routines.h"

#include <gmock/gmock.h>

#include <cmath>

#include "captured_log.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Owner : Component {};

class RoutinesTest : public testing::Test {
 public:
  RunningRoutine Start(Routine routine) { return device_.routines().Start(*owner_, std::move(routine)); }
  void Note(const std::string& step) { steps_.push_back(step); }
  std::vector<std::string> Take() { return std::exchange(steps_, {}); }
  // The steps of the next frame.
  std::vector<std::string> Frame(double seconds = 0.25) {
    Take();
    device_.Step(seconds);
    return Take();
  }

  Device device_;
  Handle<SceneObject> object_ = SceneObject::Create("owner");
  Handle<Owner> owner_ = &object_->Add<Owner>();
  std::vector<std::string> steps_;
};

TEST_F(RoutinesTest, WaitsForFramesTimeAndConditions) {
  bool holds = false;
  // The lambda captures nothing and gets what it needs as parameters. A coroutine keeps its
  // parameters in its own frame, while captures stay in the lambda object, which may be gone when
  // the routine goes on.
  const auto routine = [](RoutinesTest& test, bool& condition) -> Routine {
    test.Note("first");
    co_await NextFrame();
    test.Note("second");
    co_await Seconds(0.5);
    test.Note("later");
    co_await While([&] { return condition; });
    test.Note("at once");
    condition = true;
    co_await While([&] { return condition; });
    test.Note("last");
  };
  RunningRoutine running = Start(routine(*this, holds));
  EXPECT_THAT(Take(), ElementsAre("first"));
  EXPECT_THAT(Frame(), ElementsAre("second"));
  EXPECT_THAT(Frame(), IsEmpty());
  // Frames last 0.25 seconds, so the wait of 0.5 begun in the frame of "second" ends two frames
  // later. The condition is still false then, so the first While does not wait and "at once"
  // follows in the same frame.
  EXPECT_THAT(Frame(), ElementsAre("later", "at once"));
  EXPECT_THAT(Frame(), IsEmpty());
  EXPECT_TRUE(running.IsRunning());
  // The routine set this variable to true through its reference and has been waiting on it since.
  holds = false;
  EXPECT_THAT(Frame(), ElementsAre("last"));
  EXPECT_FALSE(running.IsRunning());
}

TEST_F(RoutinesTest, SecondsThatAreNoNumberCountAsZero) {
  const auto routine = [](RoutinesTest& test) -> Routine {
    // Every ordered comparison with NaN is false, so a bare check that enough time has passed
    // would never succeed.
    co_await Seconds(NAN);
    test.Note("on");
  };
  Start(routine(*this));
  EXPECT_THAT(Frame(), ElementsAre("on"));
}

TEST_F(RoutinesTest, ResumesAtTheEndOfPhysicsStepsAndOfFrames) {
  device_.clock().fixedDeltaTime(0.1f);
  Hook tick = device_.frame().On(Moment::Tick, [this] { Note("tick"); });
  const auto steps = [](RoutinesTest& test) -> Routine {
    while (true) {
      co_await PhysicsStepEnd();
      test.Note("step end");
    }
  };
  const auto frames = [](RoutinesTest& test) -> Routine {
    co_await FrameEnd();
    test.Note("frame end");
    co_await NextFrame();
    test.Note("next");
  };
  Start(steps(*this));
  Start(frames(*this));
  // A frame of 0.2 seconds holds two physics steps of 0.1, both ahead of the tick, and the frame's
  // end comes last.
  EXPECT_THAT(Frame(0.2), ElementsAre("step end", "step end", "tick", "frame end"));
  EXPECT_THAT(Frame(0.1), ElementsAre("step end", "tick", "next"));
}

Routine Countdown(int from) {
  if (from == 0) {
    // Waiting here makes the innermost of the four nested routines throw when it is resumed, not
    // while Start is still running. The error then passes through each co_await up to the catch in
    // the outer routine.
    co_await NextFrame();
    throw types::Error("bottom");
  }
  co_await Countdown(from - 1);
}

TEST_F(RoutinesTest, ErrorsRiseThroughNestedRoutines) {
  CapturedLog log;
  const auto outer = [](RoutinesTest& test) -> Routine {
    try {
      co_await Countdown(3);
    } catch (const types::Error& error) {
      test.Note(error.what());
    }
    // Many routines that end at once need no stack.
    const auto nothing = []() -> Routine { co_return; };
    for (int i = 0; i < 100'000; ++i) co_await nothing();
    throw types::Error("outermost");
  };
  Start(outer(*this));
  EXPECT_THAT(Frame(), ElementsAre("bottom"));
  // Nobody awaits the outer routine, so its own error ends up in the log and does not leave Step.
  EXPECT_THAT(log.lines, ElementsAre("outermost"));
}

TEST_F(RoutinesTest, EndsWhenStoppedOrWithItsOwner) {
  // The pointer is taken by value and so lives in the coroutine's frame. Its use count falls back
  // to 1 once that frame has been destroyed, which shows that an ended routine keeps nothing
  // alive.
  const auto forever = [](RoutinesTest& test, std::shared_ptr<int> held) -> Routine {
    while (true) {
      co_await NextFrame();
      test.Note(std::to_string(*held));
    }
  };
  const auto first = std::make_shared<int>(1);
  const auto second = std::make_shared<int>(2);
  RunningRoutine running = Start(forever(*this, first));
  Start(forever(*this, second));
  EXPECT_THAT(Frame(), ElementsAre("1", "2"));
  running.Stop();
  EXPECT_THAT(Frame(), ElementsAre("2"));
  EXPECT_EQ(first.use_count(), 1);
  Destroy(*owner_);
  EXPECT_THAT(Frame(), IsEmpty());
  EXPECT_EQ(second.use_count(), 1);
}

// Makes the call after the given number of frames and then idles for ever, so the routine ends
// only from outside. With 0 frames the call happens inside Start. The unnamed pointer is released
// together with the coroutine's frame.
Routine Calling(std::function<void()> call, int frames, std::shared_ptr<void> /*held*/ = nullptr) {
  for (int i = 0; i < frames; ++i) co_await NextFrame();
  call();
  while (true) co_await NextFrame();
}

TEST_F(RoutinesTest, WhatAStoppedRoutineHeldMayStartOthers) {
  // A shared_ptr built with a deleter runs it even for a null pointer, so releasing the stopped
  // routine's frame starts eight new routines from within the runner's own cleanup.
  std::shared_ptr<void> held(nullptr, [this](void*) {
    for (int i = 0; i < 8; ++i) Start(Calling([this] { Note("heir"); }, 1));
  });
  RunningRoutine stopped = Start(Calling([] {}, 0, std::move(held)));
  const RunningRoutine other = Start(Calling([] {}, 0));
  stopped.Stop();
  EXPECT_THAT(Frame(), IsEmpty());
  EXPECT_EQ(Frame().size(), 8u);
  EXPECT_TRUE(other.IsRunning());
}

TEST_F(RoutinesTest, ARoutineMayStopAll) {
  for (const int frames : {0, 1}) {
    const RunningRoutine stopping = Start(Calling([this] { device_.routines().StopAll(); }, frames));
    Start(Calling([this] { Note("later"); }, 1));
    // With 0 frames StopAll runs before the second routine is started, which therefore still notes
    // "later". With 1 frame both are due in the same frame and the one started first stops the
    // other before its turn.
    EXPECT_EQ(Frame().size(), frames == 0 ? 1u : 0u);
    EXPECT_FALSE(stopping.IsRunning());
  }
}

}  // namespace
}  // namespace engine
