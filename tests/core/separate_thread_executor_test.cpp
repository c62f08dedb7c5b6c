/*
 * Checks that work given to the executor runs on a thread of its own and that its callback comes
 * back on the main thread. Callbacks arrive while the device steps, so the tests keep stepping
 * through StepUntil until what they wait for has happened.
 */
#include "core/utils/flow/separate_thread_executor.h"

#include <gmock/gmock.h>

#include <string>
#include <thread>
#include <vector>

#include "engine/device/device.h"
#include "types/log.h"

namespace {

using testing::ElementsAre;
using Utils::Impl::DefaultSeparateThreadExecutor;

struct SeparateThread : testing::Test {
  // Frames go on while the work runs.
  void StepUntil(const std::function<bool()>& holds) {
    // Gives up after 5000 rounds of at least a millisecond each, so a lost callback fails the test
    // instead of hanging it.
    for (int frame = 0; frame < 5000 && !holds(); ++frame) {
      device.Step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(holds());
  }

  engine::Device device{{.hasThreads = true}};
  std::vector<std::string> done;
};

TEST_F(SeparateThread, HandsItsResultToTheMainThread) {
  const auto mainThread = std::this_thread::get_id();
  std::thread::id worker, completer;
  DefaultSeparateThreadExecutor<std::string>().Execute(
      [&] {
        worker = std::this_thread::get_id();
        return std::string("result");
      },
      [&](const std::string& result) {
        completer = std::this_thread::get_id();
        done.push_back(result);
      });
  EXPECT_EQ(worker, std::thread::id());
  StepUntil([&] { return !done.empty(); });
  EXPECT_THAT(done, ElementsAre("result"));
  EXPECT_NE(worker, mainThread);
  EXPECT_EQ(completer, mainThread);
}

TEST_F(SeparateThread, LetsGoOfWhatTheWorkHeldBeforeTheCallback) {
  const auto buffer = std::make_shared<std::string>();
  long holders = 0;
  DefaultSeparateThreadExecutor<>().Execute([buffer] { *buffer = "bytes"; },
                                            [&] { holders = buffer.use_count(); });
  StepUntil([&] { return holders > 0; });
  // One holder is the test's own buffer. A count of 2 would mean that the copy inside the work is
  // still alive when the callback runs.
  EXPECT_EQ(holders, 1);
}

TEST_F(SeparateThread, RunsJobsSideBySideAndDropsThoseThatFail) {
  DefaultSeparateThreadExecutor<> executor;
  // Atomic, because the jobs read or set these from other threads. The list done needs no such
  // care, as callbacks run on the main thread.
  std::atomic<bool> mayEnd = false, isLogged = false;
  const auto listening = types::Log::Listen([&](const types::LogEntry& entry) {
    if (entry.message.find("no room") != std::string::npos) isLogged = true;
  });
  // Blocks until the test sets mayEnd, which it does only after another callback has come. If jobs
  // ran one after the other, this would wait in vain.
  executor.Execute([&] { mayEnd.wait(false); }, [&] { done.push_back("long"); });
  executor.Execute([] { throw std::runtime_error("no room"); }, [&] { done.push_back("failed"); });
  executor.Execute([] {}, [&] { done.push_back("short"); });
  StepUntil([&] { return !done.empty(); });
  mayEnd = true;
  mayEnd.notify_all();
  // Waits for the log entry as well, since the failed job gives no callback to wait for.
  StepUntil([&] { return done.size() == 2 && isLogged; });
  EXPECT_THAT(done, ElementsAre("short", "long"));
}

}  // namespace
