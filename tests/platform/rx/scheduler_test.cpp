/*
 * Drives a scheduler frame by frame and checks when its timers, frame callbacks and posts run.
 * Step() plays one frame in the order the scheduler needs: BeginFrame(), then an optional hook,
 * then Update() and EndFrame(). Callbacks made by Note() add the frame number to their name, so
 * "one3" means that "one" ran in frame 3. What is started from inside a callback has to wait for a
 * later pass.
 */
#include "rx/scheduler.h"

#include <gmock/gmock.h>

#include <cmath>
#include <thread>

#include "captured_log.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SchedulerTest : public testing::Test {
 protected:
  void Step(double seconds = 0.5) {
    ++frame;
    scheduler.BeginFrame(seconds);
    // The hook is emptied before it is called, so it runs once and could set a successor.
    if (inFrame) std::exchange(inFrame, nullptr)();
    scheduler.Update();
    scheduler.EndFrame();
  }
  // Notes the frame in which it runs.
  std::function<void()> Note(std::string name) {
    return [this, name] { notes.push_back(name + std::to_string(frame)); };
  }

  int frame = 0;
  std::vector<std::string> notes;
  std::function<void()> inFrame;  // runs once, before the update pass
  // Declared last and so destroyed first, while the notes that its callbacks write to still exist.
  rx::Scheduler scheduler;
};

TEST_F(SchedulerTest, CountsGameSeconds) {
  scheduler.After(1, Note("one"));
  scheduler.After(0, Note("zero"));
  const auto ticks = scheduler.Every(1, Note("tick"));
  EXPECT_TRUE(ticks);
  // The seconds add up to 0.5, 0.5, 1, 1 and 2, so the timers of one second fall due in frame 3
  // and the second tick in frame 5.
  for (double seconds : {0.5, 0.0, 0.5, 0.0, 1.0}) Step(seconds);
  EXPECT_THAT(notes, ElementsAre("zero1", "one3", "tick3", "tick5"));
}

TEST_F(SchedulerTest, SecondsThatAreNoNumberCountAsZero) {
  scheduler.After(NAN, Note("nan"));
  scheduler.After(1, Note("one"));
  Step();
  Step();
  EXPECT_THAT(notes, ElementsAre("nan1", "one2"));
}

TEST_F(SchedulerTest, TimersWaitForTheNextFrameWhereverTheyAreStarted) {
  inFrame = [&] {
    scheduler.After(0, [&] {
      Note("first")();
      scheduler.After(0, Note("second"));
    });
  };
  for (int i = 0; i < 4; ++i) Step();
  EXPECT_THAT(notes, ElementsAre("first2", "second3"));
}

TEST_F(SchedulerTest, LongFramesKeepTheirTicks) {
  rx::Subscription ticks;
  ticks = scheduler.Every(1, Note("tick"));
  scheduler.After(2, Note("late"));
  scheduler.After(1, Note("early"));
  // Three ticks are owed after this frame, but each frame gives one at most, and a frame of no
  // seconds gives none. The other two come in frames 3 and 4. Timers due in the same frame run by
  // due time, not by order of start.
  Step(3);
  Step(0);
  for (int i = 0; i < 3; ++i) Step(0.01);
  EXPECT_THAT(notes, ElementsAre("tick1", "early1", "late1", "tick3", "tick4"));
}

TEST_F(SchedulerTest, RoundedDeltasAddUp) {
  scheduler.After(1, Note("done"));
  // A thirtieth has no exact binary value, so the sum may miss 1 by a rounding error. The timer
  // must not slip to frame 31 for that.
  for (int i = 0; i < 30; ++i) Step(1.0 / 30);
  EXPECT_THAT(notes, ElementsAre("done30"));
}

TEST_F(SchedulerTest, CountsFrames) {
  Step();
  inFrame = [&] {
    // Set in frame 2, so the next frame is 3 and three frames later is 5. The frame-end callbacks
    // come after the update pass, and one that is added during a frame end waits for the next.
    scheduler.NextFrame(Note("next"));
    scheduler.AfterFrames(3, Note("third"));
    scheduler.AfterFrames(1, Note("nextEnd"), rx::FramePass::FrameEnd);
    scheduler.AtFrameEnd([&] {
      Note("end")();
      scheduler.AtFrameEnd(Note("anotherEnd"));
    });
  };
  for (int i = 0; i < 6; ++i) Step(0);
  EXPECT_THAT(notes, ElementsAre("end2", "next3", "nextEnd3", "anotherEnd3", "third5"));
}

TEST_F(SchedulerTest, AWatchEndsItselfAndItsSuccessorTestsAFrameLater) {
  rx::Subscription watch;
  watch = scheduler.EveryFrame([&] {
    Note("watch")();
    if (frame < 2) return;
    // The callback goes on after ending its own subscription, so the scheduler must keep it alive
    // until it returns.
    watch.Dispose();
    watch = scheduler.EveryFrame(Note("successor"));
  });
  for (int i = 0; i < 3; ++i) Step();
  watch.Dispose();
  Step();
  EXPECT_THAT(notes, ElementsAre("watch1", "watch2", "successor3"));
}

TEST_F(SchedulerTest, LogsExceptionsAndGoesOn) {
  CapturedLog log;
  const auto fail = [](const char* text) { return [text] { throw std::runtime_error(text); }; };
  scheduler.Post(fail("post"));
  scheduler.Post(Note("post"));
  scheduler.After(0, fail("timer"));
  scheduler.After(0, Note("timer"));
  scheduler.NextFrame(fail("frame"));
  scheduler.NextFrame(Note("frame"));
  // In each pass the callback after the failing one still runs. Posts come first, then timers,
  // then frame callbacks.
  Step();
  Step();
  EXPECT_THAT(notes, ElementsAre("post1", "timer1", "frame1"));
  EXPECT_THAT(log.lines, ElementsAre("post", "timer", "frame"));
}

TEST_F(SchedulerTest, RunsPostsOfOtherThreadsInOrder) {
  std::thread([&] {
    scheduler.Post([&] {
      Note("a")();
      // A post made while posts are running waits for the next frame, so callbacks that post again
      // cannot hold up a frame for ever.
      scheduler.Post(Note("c"));
    });
    scheduler.Post(Note("b"));
  }).join();
  EXPECT_THAT(notes, IsEmpty());
  Step();
  Step();
  EXPECT_THAT(notes, ElementsAre("a1", "b1", "c2"));
}

TEST(Scheduler, LetsGoOfWhatItHeldWhenItEnds) {
  auto held = std::make_shared<int>();
  rx::Subscription timer, frames;
  {
    rx::Scheduler scheduler;
    timer = scheduler.After(100, [held] {});
    frames = scheduler.EveryFrame([held] {});
    EXPECT_EQ(held.use_count(), 3);
  }
  // The subscriptions still exist here, but they do not keep the callbacks alive. Ending one after
  // its scheduler is gone must do nothing.
  EXPECT_EQ(held.use_count(), 1);
  timer.Dispose();
}

}  // namespace
