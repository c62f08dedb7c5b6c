#include "core/utils/flow/separate_thread_executor.h"

#include "engine/device/device.h"
#include "io/workers.h"
#include "rx/scheduler.h"

namespace Utils::Impl {

void DefaultSeparateThreadExecutor<>::Execute(std::function<void()> work,
                                              std::function<void()> mainThreadAction) {
  struct Run {
    std::shared_ptr<const io::Job> job;
    rx::Subscription watch;
  };
  const auto run = std::make_shared<Run>();
  run->watch = engine::Device::Current().scheduler().EveryFrame(
      [run, work = std::move(work), mainThreadAction = std::move(mainThreadAction)]() mutable {
        // Handed over whole, so that the callback has for itself again what the work held.
        if (!run->job) run->job = engine::Device::Current().workers().Start(std::exchange(work, nullptr));
        const bool isDone = run->job->IsDone();
        if (isDone || run->job->HasFailed()) run->watch.Dispose();
        if (isDone) mainThreadAction();
      });
}

}  // namespace Utils::Impl
