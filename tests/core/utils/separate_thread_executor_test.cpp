/*
 * Runs work on other threads while the test steps frames on its own, and checks that results come
 * back on the main thread. Jobs may overlap, fail or outlast the executor object that took them.
 * The last two tests follow a service container that is given up while a job is pending: it has to
 * live until the last callback, or until the device ends if that comes first.
 */
#include "core/utils/flow/separate_thread_executor.h"

#include <gmock/gmock.h>

#include <string>
#include <thread>
#include <vector>

#include "engine/device/device.h"
#include "inject/container.h"
#include "types/log.h"

namespace {

using testing::ElementsAre;
using Utils::Impl::DefaultSeparateThreadExecutor;

struct SeparateThread : testing::Test {
  // Frames go on while the work runs.
  void StepUntil(const std::function<bool()>& holds) {
    for (int frame = 0; frame < 5000 && !holds(); ++frame) {
      device.Step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(holds());
  }

  engine::Device device{{.hasThreads = true}};
  std::shared_ptr<inject::Container> container = std::make_shared<inject::Container>();
  std::vector<std::string> done;
};

TEST_F(SeparateThread, HandsItsResultToTheMainThread) {
  const auto mainThread = std::this_thread::get_id();
  std::thread::id worker, completer;
  // The executor is a temporary that is gone after this statement, yet the job goes on.
  DefaultSeparateThreadExecutor<std::string>(*container)
      .Execute(
          [&] {
            worker = std::this_thread::get_id();
            return std::string("result");
          },
          [&](const std::string& result) {
            completer = std::this_thread::get_id();
            done.push_back(result);
          });
  // A default id stands for no thread: the work has not begun when Execute returns.
  EXPECT_EQ(worker, std::thread::id());
  StepUntil([&] { return !done.empty(); });
  EXPECT_THAT(done, ElementsAre("result"));
  EXPECT_NE(worker, mainThread);
  EXPECT_EQ(completer, mainThread);
}

TEST_F(SeparateThread, LetsGoOfWhatTheWorkHeldOnTheMainThreadBeforeTheCallback) {
  std::thread::id releaser;
  // Holds no object, but the deleter still runs when the last owner goes and notes the thread on
  // which that happens.
  std::shared_ptr<void> held(nullptr, [&](void*) { releaser = std::this_thread::get_id(); });
  // Moving the pointer leaves the work as its owner, so its release tells when the work was
  // destroyed.
  DefaultSeparateThreadExecutor<>(*container)
      .Execute([held = std::move(held)] {},
               [&] {
                 EXPECT_EQ(releaser, std::this_thread::get_id());
                 done.push_back("callback");
               });
  StepUntil([&] { return !done.empty(); });
}

TEST_F(SeparateThread, RunsJobsSideBySideAndDropsThoseThatFail) {
  DefaultSeparateThreadExecutor<> executor(*container);
  std::atomic<bool> mayEnd = false, isLogged = false;
  const auto listening = types::Log::Listen([&](const types::LogEntry& entry) {
    if (entry.message.find("no room") != std::string::npos) isLogged = true;
  });
  // Blocks its thread until the flag changes. If jobs ran one after another, "short" would not
  // arrive while this one waits.
  executor.Execute([&] { mayEnd.wait(false); }, [&] { done.push_back("long"); });
  executor.Execute([] { throw std::runtime_error("no room"); }, [&] { done.push_back("failed"); });
  executor.Execute([] {}, [&] { done.push_back("short"); });
  StepUntil([&] { return !done.empty(); });
  mayEnd = true;
  // Changing the flag does not wake a waiting thread by itself.
  mayEnd.notify_all();
  // The log entry has no fixed place among the callbacks, so it is waited for as well.
  StepUntil([&] { return done.size() == 2 && isLogged; });
  EXPECT_THAT(done, ElementsAre("short", "long"));
}

// Saves in two steps, the second begun by the callback of the first.
struct Saver {
  INJECT(Saver(Utils::ISeparateThreadExecutor<>& executor, std::vector<std::string>& done))
      : executor(executor), done(done) {}
  // The text tells whether the device was still there when the service was destroyed.
  ~Saver() { done.push_back(engine::Device::Exists() ? "freed" : "freed without a device"); }

  static void StartIn(inject::Container& container, std::vector<std::string>& done) {
    container.Bind<std::vector<std::string>>().FromInstance(done);
    container.BindInterfaces<DefaultSeparateThreadExecutor<>>().Single();
    container.Bind<Saver>().Single();
    Saver& saver = container.Resolve<Saver>();
    // Both callbacks refer to the saver without owning it, so something else must keep the
    // container alive until the second has run.
    saver.executor.Execute(
        [] {}, [&saver] { saver.executor.Execute([] {}, [&saver] { saver.done.push_back("saved"); }); });
  }

  Utils::ISeparateThreadExecutor<>& executor;
  std::vector<std::string>& done;
};

TEST_F(SeparateThread, KeepsTheServicesOfASceneThatWasLeftUntilItsLastCallback) {
  Saver::StartIn(*container, done);
  // Drops the pointer of the fixture before any frame has run, with the first job still to come.
  container.reset();
  StepUntil([&] { return done.size() == 2; });
  EXPECT_THAT(done, ElementsAre("saved", "freed"));
}

TEST(SeparateThreadAtTheEnd, LetsTheServicesGoBeforeTheDevice) {
  // Outside the block, because the saver writes to it while the device is being taken down.
  std::vector<std::string> done;
  {
    const engine::Device device;
    Saver::StartIn(*std::make_shared<inject::Container>(), done);
  }
  // No frame is stepped, so "saved" never comes.
  EXPECT_THAT(done, ElementsAre("freed"));
}

}  // namespace
