#include "io/workers.h"

#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>
#include <utility>

#include "types/log.h"

namespace io {
namespace {

constexpr int PoolSize = 4;
constexpr int LowestPriority = 19;

}  // namespace

void Job::Run(const std::function<void()>& work) {
  State end = State::Done;
  try {
    work();
  } catch (...) {
    types::Log::CurrentException();
    end = State::Failed;
  }
  state_.store(end, std::memory_order_release);
}

struct Workers::Background {
  std::shared_ptr<Job> job;
  std::function<void()> work;
  std::jthread thread;  // last, so that it is joined before the others go
};

class Workers::Pool {
 public:
  Pool() {
    for (int index = 0; index < PoolSize; ++index) {
      threads_.emplace_back([this](const std::stop_token& stop) { Work(stop); });
    }
  }

  void Add(std::packaged_task<void()> task) {
    {
      std::lock_guard lock(mutex_);
      tasks_.push_back(std::move(task));
    }
    added_.notify_one();
  }

 private:
  void Work(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    while (added_.wait(lock, stop, [this] { return !tasks_.empty(); })) {
      std::packaged_task<void()> task = std::move(tasks_.front());
      tasks_.pop_front();
      lock.unlock();
      task();
      lock.lock();
    }
  }

  std::mutex mutex_;
  std::condition_variable_any added_;
  std::deque<std::packaged_task<void()>> tasks_;
  std::vector<std::jthread> threads_;
};

Workers::Workers(Mode mode) : mode_(mode) {}
Workers::~Workers() = default;

std::shared_ptr<const Job> Workers::Start(std::function<void()> work) {
  Background& added = *background_.emplace_back(
      std::make_unique<Background>(Background{std::make_shared<Job>(), std::move(work), {}}));
  if (mode_ == Mode::Threads) {
    added.thread = std::jthread([&job = *added.job, &work = added.work] {
      ::setpriority(PRIO_PROCESS, static_cast<id_t>(::gettid()), LowestPriority);
      job.Run(work);
    });
  }
  return added.job;
}

void Workers::RunStepped() {
  if (mode_ != Mode::Stepped) return;
  for (const auto& each : std::exchange(background_, {})) each->job->Run(each->work);
}

void Workers::Collect() {
  // Taken out first: what the work holds may start a job as it goes.
  std::vector<std::unique_ptr<Background>> ended;
  for (auto& each : background_) {
    if (each->job->IsDone() || each->job->HasFailed()) ended.push_back(std::move(each));
  }
  std::erase(background_, nullptr);
}

void Workers::Finish() {
  while (!background_.empty()) {
    RunStepped();
    if (mode_ == Mode::Threads) std::exchange(background_, {});
  }
}

void Workers::SplitRange(int count, const std::function<void(int begin, int end)>& work) {
  if (mode_ == Mode::Threads && !pool_) pool_ = std::make_unique<Pool>();
  std::vector<std::future<void>> ranges;
  for (int index = 0; index < PoolSize; ++index) {
    const auto bound = [count](int range) {
      return static_cast<int>(std::int64_t{count} * range / PoolSize);
    };
    const int begin = bound(index), end = bound(index + 1);
    if (begin == end) continue;
    std::packaged_task<void()> task([&work, begin, end] { work(begin, end); });
    ranges.push_back(task.get_future());
    if (pool_)
      pool_->Add(std::move(task));
    else
      task();
  }
  for (const auto& range : ranges) range.wait();
  for (auto& range : ranges) range.get();
}

}  // namespace io
