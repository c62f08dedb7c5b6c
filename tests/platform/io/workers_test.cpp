/*
 * Checks that a worker pool runs its jobs and reports how each one ended, on real threads and in a
 * stepped mode. In the stepped mode jobs wait until the test calls RunStepped(), so order and
 * counts can be checked exactly. The tests keep the job that a start call returns and read its
 * state after RunStepped(), Finish() or the end of the pool.
 */
#include "io/workers.h"

#include <gmock/gmock.h>

#include <latch>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "captured_log.h"

namespace {

using io::Workers;

TEST(Workers, RunJobsBesideTheMainThread) {
  std::thread::id thread;
  std::shared_ptr<const io::Job> job, failing;
  {
    Workers workers(Workers::Mode::Threads);
    // The job writes to a local without a lock. That holds because the pool's destructor, at the
    // end of this block, waits for its jobs before the main thread reads the value.
    job = workers.Start([&thread] { thread = std::this_thread::get_id(); });
    failing = workers.Start([] { throw std::runtime_error("broken"); });
  }
  EXPECT_TRUE(job->IsDone());
  EXPECT_NE(thread, std::this_thread::get_id());
  EXPECT_TRUE(failing->HasFailed());
}

TEST(Workers, FinishWhatWasStartedLast) {
  for (const auto mode : {Workers::Mode::Threads, Workers::Mode::Stepped}) {
    Workers workers(mode);
    const auto saving = workers.Start([] {});
    workers.Finish();
    EXPECT_TRUE(saving->IsDone());
  }
}

TEST(Workers, RunSteppedJobsWhenTold) {
  CapturedLog log;
  Workers workers(Workers::Mode::Stepped);
  std::vector<int> order;
  const auto first = workers.Start([&] {
    order.push_back(1);
    // Started from within a running job, so it must wait for the next RunStepped(): the first call
    // gives 1 and 2, the second gives 3.
    workers.Start([&] { order.push_back(3); });
  });
  workers.Start([&] {
    order.push_back(2);
    throw std::runtime_error("broken");
  });
  EXPECT_FALSE(first->IsDone());
  workers.RunStepped();
  EXPECT_TRUE(first->IsDone());
  EXPECT_THAT(order, testing::ElementsAre(1, 2));
  EXPECT_THAT(log.lines, testing::ElementsAre("broken"));
  workers.RunStepped();
  EXPECT_THAT(order, testing::ElementsAre(1, 2, 3));
}

TEST(Workers, SplitARangeAndRaiseTheFirstError) {
  for (const auto mode : {Workers::Mode::Threads, Workers::Mode::Stepped}) {
    Workers workers(mode);
    for (const int count : {0, 1, 3, 1'001}) {
      std::vector<int> visits(count);
      workers.SplitRange(count, [&](int begin, int end) {
        // The parts need no lock because they may not overlap. A count of 1 at each index shows
        // that none was left out or visited twice, also where 1'001 does not divide evenly.
        for (int index = begin; index < end; ++index) ++visits[index];
      });
      EXPECT_THAT(visits, testing::Each(1));
    }
    std::atomic<int> calls = 0;
    const auto failing = [&](int begin, int) {
      ++calls;
      if (begin > 0) throw std::runtime_error(std::to_string(begin));
    };
    // The parts begin at 0, 100, 200 and 300, and the last three throw. The caller gets the error
    // of the lowest part, whichever thread failed first, and the other parts still run, hence four
    // calls.
    EXPECT_THAT([&] { workers.SplitRange(400, failing); }, testing::ThrowsMessage<std::runtime_error>("100"));
    EXPECT_EQ(calls, 4);
  }
}

TEST(Workers, FinishQueuedWorkAndWhatItQueuesAndLogItsErrors) {
  for (const auto mode : {Workers::Mode::Threads, Workers::Mode::Stepped}) {
    CapturedLog log;
    Workers workers(mode);
    std::atomic<int> done = 0;
    for (int i = 0; i < 50; ++i) workers.Queue([&] { workers.Queue([&] { ++done; }); });
    workers.Queue([] { throw std::runtime_error("broken"); });
    workers.Collect();
    workers.Finish();
    EXPECT_EQ(done, 50);
    EXPECT_THAT(log.troubles, testing::ElementsAre("broken"));
  }
}

TEST(Workers, BusyPoolHoldsUpNoRangeAndSkipsWhatWasCancelledMeanwhile) {
  Workers workers(Workers::Mode::Threads);
  std::latch network(1);
  // These jobs hold their threads until the latch opens, which happens only after SplitRange() has
  // returned. A SplitRange() that waited for a free thread could hang here.
  for (int i = 0; i < 16; ++i) workers.Queue([&] { network.wait(); });
  const auto cancelled = workers.Queue([] { ADD_FAILURE(); });
  cancelled->Cancel();
  workers.SplitRange(8, [](int, int) {});
  network.count_down();
  // Finish() is needed before the test ends: the latch is declared after the pool and so destroyed
  // before it, while the jobs still refer to it.
  workers.Finish();
  EXPECT_FALSE(cancelled->IsDone());
  EXPECT_FALSE(cancelled->HasFailed());
}

TEST(Workers, TickOnceAPeriodUntilCancelled) {
  Workers workers(Workers::Mode::Stepped);
  int ticks = 0;
  const auto timer = workers.Every(1, [&] { ++ticks; });
  const auto pass = [&](double seconds, int frames = 1) {
    for (int frame = 0; frame < frames; ++frame) {
      workers.Advance(seconds);
      workers.RunStepped();
    }
    return ticks;
  };
  EXPECT_EQ(pass(0.1, 9), 0);
  EXPECT_EQ(pass(0.1), 1);
  EXPECT_EQ(pass(5.5), 2);
  EXPECT_EQ(pass(0.4), 2);
  workers.Advance(0.1);
  // The clock goes from 6.9 to 7 and then to 8 seconds with no run between. Only one tick comes of
  // it, as a waiting tick is not queued a second time.
  EXPECT_EQ(pass(1), 3) << "not while the last tick waits";
  workers.Advance(1);
  timer->Cancel();
  EXPECT_EQ(pass(1, 3), 3);
}

TEST(Workers, DedicatedThreadsWakeAndStopWhenTheirJobIsCancelledOrAllIsToFinish) {
  Workers workers(Workers::Mode::Threads);
  std::latch begun(1);
  const auto endless = workers.StartDedicated([&](io::DedicatedThread& thread) {
    while (thread.SecondsAwake() < 0.001) continue;
    begun.count_down();
    while (!thread.IsAskedToStop()) thread.Sleep(3600);
  });
  const auto patient = workers.StartDedicated([](io::DedicatedThread& thread) {
    while (!thread.IsAskedToStop()) thread.Sleep(3600);
  });
  begun.wait();
  // Cancel() has to wake the thread from its sleep of an hour, and must leave the other dedicated
  // thread alone.
  endless->Cancel();
  while (!endless->IsDone()) std::this_thread::yield();
  EXPECT_FALSE(patient->IsDone());
  workers.Finish();
  EXPECT_TRUE(patient->IsDone());
}

}  // namespace
