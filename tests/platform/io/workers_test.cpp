#include "io/workers.h"

#include <gmock/gmock.h>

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
        for (int index = begin; index < end; ++index) ++visits[index];
      });
      EXPECT_THAT(visits, testing::Each(1));
    }
    std::atomic<int> calls = 0;
    const auto failing = [&](int begin, int) {
      ++calls;
      if (begin > 0) throw std::runtime_error(std::to_string(begin));
    };
    EXPECT_THAT([&] { workers.SplitRange(400, failing); }, testing::ThrowsMessage<std::runtime_error>("100"));
    EXPECT_EQ(calls, 4);
  }
}

}  // namespace
