#include "core/utils/flow/separate_thread_executor.h"

#include <list>

#include "engine/device/device.h"
#include "inject/container.h"
#include "io/workers.h"
#include "rx/scheduler.h"

namespace Utils::Impl {
namespace {

// The jobs whose callbacks are still to come. A part of the device, so that the services which they keep go
// while there still is one.
class PendingJobs {
 public:
  explicit PendingJobs(engine::Device& device) : device_(device) {}

  void Add(std::shared_ptr<inject::Container> services, std::function<void()> work,
           std::function<void()> callback) {
    const auto pending = pending_.emplace(pending_.end());
    pending->services = std::move(services);
    pending->work = std::move(work);
    pending->callback = std::move(callback);
    pending->watch.Set(device_.scheduler().EveryFrame([this, pending] { Poll(pending); }));
  }

 private:
  struct Pending {
    std::shared_ptr<inject::Container> services;  // first, so that it outlives all that may use it
    std::function<void()> work;
    std::function<void()> callback;
    std::shared_ptr<const io::Job> job;
    rx::SerialSubscription watch;
  };

  void Poll(std::list<Pending>::iterator pending) {
    if (!pending->job) pending->job = device_.workers().Start(std::exchange(pending->work, nullptr));
    if (!pending->job->IsDone() && !pending->job->HasFailed()) return;
    device_.workers().Collect();  // the callback has for itself again what the work held
    std::list<Pending> ended;     // goes also when the callback raises
    ended.splice(ended.end(), pending_, pending);
    if (pending->job->IsDone()) pending->callback();
  }

  engine::Device& device_;
  std::list<Pending> pending_;
};

}  // namespace

void DefaultSeparateThreadExecutor<>::Execute(std::function<void()> work,
                                              std::function<void()> mainThreadAction) {
  engine::Device::Current().Part<PendingJobs>().Add(container_.weak_from_this().lock(), std::move(work),
                                                    std::move(mainThreadAction));
}

template class DefaultSeparateThreadExecutor<std::string>;
template class DefaultSeparateThreadExecutor<MvUtils::DataPool>;

}  // namespace Utils::Impl
