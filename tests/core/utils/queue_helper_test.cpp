/*
 * Queues actions on a helper that spaces them in time, and records the frame in which each one
 * runs. Time moves only through StepTo, so the resulting text gives exact distances. Plain and
 * conditional actions are covered, along with failures, a reset and the end of the helper.
 */
#include "core/utils/time/queue_helper.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/device/device.h"
#include "inject/container.h"
#include "types/errors.h"

namespace {

using Game::Utils::Queue::IQueueHelper;

struct QueueHelper : testing::Test {
  QueueHelper() {
    container.BindInterfaces<Game::Utils::Queue::Impl::QueueHelper>().Transient();
    queue = container.ResolveShared<IQueueHelper>();
  }

  // An action that notes its name and the frame in which it runs.
  std::function<void()> Note(const std::string& name) {
    return [this, name] { ran += name + std::to_string(frame) + " "; };
  }
  // Ten frames are a second.
  void StepTo(int last) {
    while (frame < last) {
      // Counted up before the step, so an action that runs within it notes the number of that
      // frame.
      ++frame;
      device.Step(0.1);
    }
  }

  engine::Device device;
  inject::Container container;
  std::shared_ptr<IQueueHelper> queue;
  int frame = 0;
  std::string ran;
};

// A runs at once, in frame 0. Its 1.7 seconds are 17 frames and hold for B and C too, whose own
// pauses are ignored. D still has to wait until 34 + 17 = 51, but by frame 70 that pause is over
// and E runs at once.
TEST_F(QueueHelper, SpacesActionsByThePauseOfTheFirst) {
  queue->AddToQueue(Note("A"), 1.7f);
  queue->AddToQueue(Note("B"), 5);
  queue->AddToQueue(Note("C"), 0);
  StepTo(50);
  queue->AddToQueue(Note("D"), 1);
  StepTo(70);
  queue->AddToQueue(Note("E"), 1);
  EXPECT_EQ(ran, "A0 B17 C34 D51 E70 ");
}

TEST_F(QueueHelper, KeepsItsPaceWhenActionsAddOthersOrFail) {
  queue->AddToQueue(Note("A"), 1);
  queue->AddToQueue([&] { queue->AddToQueue(Note("C"), 1); }, 1);
  // The failing action takes up its turn in frame 20, and B follows in frame 30 as if nothing had
  // happened.
  queue->AddToQueue([] { throw types::Error("No text"); }, 1);
  queue->AddToQueue(Note("B"), 1);
  StepTo(60);
  EXPECT_EQ(ran, "A0 B30 C40 ");
}

// B and C are held to the condition of A: it is true again from frame 20, so B waits until then,
// and C runs although its own condition is false. D comes when the queue has run dry and brings
// its own condition.
TEST_F(QueueHelper, WaitsForTheConditionOfTheFirst) {
  queue->AddToQueueCondition(
      Note("A"), [&] { return frame == 3 || frame >= 20; }, 1);
  queue->AddToQueueCondition(
      Note("B"), [] { return true; }, 5);
  queue->AddToQueueCondition(
      Note("C"), [] { return false; }, 5);
  StepTo(50);
  queue->AddToQueueCondition(
      Note("D"), [&] { return frame == 55; }, 1);
  StepTo(60);
  EXPECT_EQ(ran, "A3 B20 C30 D55 ");
}

TEST_F(QueueHelper, KeepsWaitingActionsOverAResetButNotBeyondItsEnd) {
  const auto always = [] { return true; };
  queue->AddToQueue(Note("A"), 1);
  queue->AddToQueue(Note("B"), 1);
  queue->AddToQueueCondition(Note("X"), always, 1);
  queue->Reset();
  StepTo(30);
  // B has waited since the reset and is not run by time alone. The new action goes first, and B
  // follows after its pause of 20 frames.
  queue->AddToQueue(Note("C"), 2);
  StepTo(50);

  queue->AddToQueue(Note("Y"), 1);
  queue->AddToQueueCondition(Note("Z"), always, 1);
  // This resets the pointer and not the queue: the helper itself goes, and Y and Z with it.
  queue.reset();
  StepTo(100);
  EXPECT_EQ(ran, "A0 C30 B50 ");
}

}  // namespace
