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

void Job::Run(std::function<void()> work) {
  State end = State::Done;
  try {
    work();
  } catch (...) {
    types::Log::CurrentException();
    end = State::Failed;
  }
  work = nullptr;  // whoever sees the end has for itself again what the work held
  state_.store(end, std::memory_order_release);
}

struct Workers::Background {
  std::shared_ptr<Job> job;
  std::function<void()> work;  // only while it waits for RunStepped
  std::jthread thread;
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
  std::erase_if(background_,
                [](const Background& each) { return each.job->IsDone() || each.job->HasFailed(); });
  auto job = std::make_shared<Job>();
  if (mode_ == Mode::Stepped) {
    background_.push_back({job, std::move(work), {}});
  } else {
    background_.push_back({job, {}, std::jthread([job, work = std::move(work)]() mutable {
                             ::setpriority(PRIO_PROCESS, static_cast<id_t>(::gettid()), LowestPriority);
                             job->Run(std::move(work));
                           })});
  }
  return job;
}

void Workers::RunStepped() {
  if (mode_ != Mode::Stepped) return;
  for (Background& each : std::exchange(background_, {})) each.job->Run(std::move(each.work));
}

void Workers::Finish() {
  if (mode_ == Mode::Threads) background_.clear();
  while (!background_.empty()) RunStepped();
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
