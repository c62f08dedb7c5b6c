/*
 * Plays frames of chosen lengths through the scheduler's systems and counts how often an action
 * runs. The advancing system is the only one that is given the clock; the systems for intervals,
 * timers and elapsed entries follow it and work on the same context. Frames returns one count for
 * each length.
 */
#include <gmock/gmock.h>

#include "captured_log.h"
#include "core/find_entities.h"
#include "core/scheduler/scheduled_actions.h"
#include "core/scheduler/scheduler_systems.h"
#include "manual_time.h"

namespace {

using testing::ElementsAre;

class Scheduler : public testing::Test {
 protected:
  Scheduler() {
    for (ecs::ISystem* system : std::vector<ecs::ISystem*>{&advance_, &intervals_, &timers_, &elapsed_}) {
      systems_.Add(*system);
    }
  }

  // How often the counting action runs in each frame.
  std::vector<int> Frames(const std::vector<float>& lengths) {
    std::vector<int> counts;
    for (const float seconds : lengths) {
      time_.Pass(seconds);
      systems_.Execute();
      // Takes the count and sets it back to zero, so that the next frame starts afresh.
      counts.push_back(std::exchange(fired_, 0));
    }
    return counts;
  }

  int fired_ = 0;
  const std::function<void()> count_ = [this] { ++fired_; };
  Contexts contexts_;
  SchedulerContext& context_ = contexts_.scheduler();
  ManualTime time_;
  ExecuteScheduledActionSystem advance_{context_, time_};
  IntervalSystem intervals_{context_};
  TimerSystem timers_{context_};
  ElapsedSystem elapsed_{context_};
  ecs::Systems systems_;
};

TEST_F(Scheduler, FiresAnIntervalOnceAFrameAndKeepsTheRest) {
  SchedulerEntity* const interval = CreateIntervalAction(context_, count_, 2);
  // The times reached are 1.5, then 2, which fires and leaves 0. The 5 fires once and leaves 3,
  // the next frame fires without any new time and leaves 1, then nothing is due until the last
  // second makes 2 again.
  EXPECT_THAT(Frames({1.5, 0.5, 5, 0, 0, 1}), ElementsAre(0, 1, 1, 1, 0, 1));
  interval->isPaused(true);
  EXPECT_THAT(Frames({9}), ElementsAre(0));
  interval->isPaused(false);
  // The 9 seconds of the pause are not made up for: a full interval of 2 has to pass first.
  EXPECT_THAT(Frames({1, 1}), ElementsAre(0, 1));
}

TEST_F(Scheduler, FiresATimerOnceAndEndsItInThatFrame) {
  CreateTimerAction(context_, count_, 0);
  const SchedulerEntity* const timer = CreateTimerAction(context_, count_, 2);
  EXPECT_THAT(Frames({0.5, 1, 0.5}), ElementsAre(1, 0, 1));
  EXPECT_TRUE(timer->isDestroyed());
  EXPECT_THAT(Frames({9}), ElementsAre(0));
}

TEST_F(Scheduler, FiresATimerOfNoTimeThatAnActionMakesInTheNextFrame) {
  CreateTimerAction(
      context_, [this] { CreateTimerAction(context_, count_, 0); }, 1);
  // The outer timer fires in the first frame, but the one it makes waits for the second, although
  // it is due at once.
  EXPECT_THAT(Frames({1, 0.5, 1}), ElementsAre(0, 1, 0));
}

TEST_F(Scheduler, LetsActionsCancelOthersAndThemselves) {
  const auto cancel = [&, uids = std::vector{Uid(-10), Uid(-11)}] {
    // The action ends its own entity and then still reads uids, so the running function must stay
    // alive until it returns. The other interval is due in the same frame but no longer fires.
    GetEntityWithUid(context_, uids[0])->Destroy();
    GetEntityWithUid(context_, uids[1])->isDestroyed(true);
  };
  CreateIntervalAction(context_, cancel, 1, Uid(-10));
  CreateIntervalAction(context_, count_, 1, Uid(-11));
  EXPECT_THAT(Frames({1, 1}), ElementsAre(0, 0));
}

TEST_F(Scheduler, EndsATimerWhoseActionFails) {
  const CapturedLog log;
  CreateTimerAction(context_, count_, 1);
  CreateTimerAction(
      context_, [] { throw types::Error("No buff"); }, 1);
  CreateTimerAction(context_, count_, 1);
  // The timers before and after the failing one both count in the first frame. The second frame is
  // empty and the error is logged once, so the failed action is not repeated.
  EXPECT_THAT(Frames({1, 1}), ElementsAre(2, 0));
  EXPECT_THAT(log.troubles, ElementsAre("No buff"));
}

TEST_F(Scheduler, FindsLiveEntitiesByTheirExactName) {
  SchedulerEntity* const ended = CreateIntervalAction(context_, count_, 1);
  SchedulerEntity* const live = CreateIntervalActionWithElapsed(context_, count_, 1, 5);
  ended->AddName("Cold");
  ended->isDestroyed(true);
  live->AddName("Cold");
  // The ended entity was made first and bears the same name, but its mark excludes it.
  EXPECT_EQ(GetEntityByName(context_, "Cold"), live);
  EXPECT_EQ(GetEntityByName(context_, "cold"), nullptr);
}

}  // namespace
