/*
 * Runs work on pool threads, on threads of its own or, in Stepped mode, on the caller of
 * RunStepped. A started job becomes an entry in background_ that owns the work along with its
 * thread or the future of its pool task; timers are kept apart and queue such an entry when a tick
 * is due. Threads refer to their entry by address, so destroying one first waits for its thread or
 * task. RunStepped, Collect and WaitForThreads let go of mutex_ before they run or destroy
 * entries, so that work may start further jobs.
 */
#include "io/workers.h"

#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <future>
#include <thread>
#include <utility>

#include "types/errors.h"
#include "types/log.h"

namespace io {
namespace {

constexpr int PoolSize = 4;
constexpr int LowestPriority = 19;
// Sums of frame lengths fall short of round numbers by less than this.
constexpr double Rounding = 1e-4;

}  // namespace

void Job::Cancel() {
  cancelled_ = true;
  AskToStop();
}

void Job::AskToStop() {
  // The flag is atomic, yet it is set under the mutex: otherwise a Sleep that has just found it
  // false could miss the notification and wait its full time.
  const std::lock_guard lock(mutex_);
  askedToStop_ = true;
  woken_.notify_all();
}

// The cancelled flag is read once, so after a later Cancel the state still becomes Done or Failed.
// The release store pairs with the acquire loads in IsDone, HasFailed and HasEnded.
void Job::Run(const std::function<void()>& work) {
  State end = cancelled_ ? State::Skipped : State::Done;
  try {
    if (end == State::Done) work();
  } catch (...) {
    types::Log::CurrentException();
    end = State::Failed;
  }
  state_.store(end, std::memory_order_release);
}

double DedicatedThread::SecondsAwake() const {
  return isReal_ ? std::chrono::duration<double>(std::chrono::steady_clock::now() - awakeSince_).count() : 0;
}

void DedicatedThread::Sleep(double seconds) {
  if (!isReal_) return;
  std::unique_lock lock(job_.mutex_);
  job_.woken_.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return IsAskedToStop(); });
  awakeSince_ = std::chrono::steady_clock::now();
}

struct Workers::Background {
  // Waits for the thread that has the work.
  ~Background() {
    // Unlike one from std::async, the future of a packaged_task does not wait when it is
    // destroyed, and the task still uses job and work.
    if (onPool.valid()) onPool.wait();
  }

  void Run() { job->Run(work); }

  std::shared_ptr<Job> job;
  std::function<void()> work;
  std::future<void> onPool;
  std::jthread thread;  // last, so that it is joined before the others go
};

struct Workers::Timer {
  std::shared_ptr<Job> job;
  std::function<void()> work;
  double period;
  double elapsed = 0;
  std::shared_ptr<Job> lastTick = nullptr;
};

class Workers::Pool {
 public:
  Pool() {
    for (int index = 0; index < PoolSize; ++index) {
      threads_.emplace_back([this](const std::stop_token& stop) { Work(stop); });
    }
  }

  // The future tells when the work, which must not raise, has ended.
  std::future<void> Add(std::function<void()> work) {
    std::packaged_task<void()> task(std::move(work));
    std::future<void> ended = task.get_future();
    {
      std::lock_guard lock(mutex_);
      tasks_.push_back(std::move(task));
    }
    added_.notify_one();
    return ended;
  }

 private:
  void Work(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    // A stop request ends the wait, but the result still tells whether tasks are left, so the
    // queue is emptied before the thread ends.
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
  // Last, so that the threads are stopped and joined while the mutex, the condition and the queue
  // still exist.
  std::vector<std::jthread> threads_;
};

Workers::Workers(Mode mode) : mode_(mode) {}
Workers::~Workers() { WaitForThreads(); }

// Entries are held by pointer, because threads and pool tasks keep a reference to theirs while the
// vector grows.
Workers::Background& Workers::Add(std::shared_ptr<Job> job, std::function<void()> work) {
  Background& added = *background_.emplace_back(std::make_unique<Background>());
  added.job = std::move(job);
  added.work = std::move(work);
  return added;
}

std::shared_ptr<Job> Workers::AddToPool(std::function<void()> work) {
  Background& added = Add(std::make_shared<Job>(), std::move(work));
  if (mode_ == Mode::Threads) {
    if (!queuePool_) queuePool_ = std::make_unique<Pool>();
    added.onPool = queuePool_->Add([&added] { added.Run(); });
  }
  return added.job;
}

std::shared_ptr<Job> Workers::StartThread(std::shared_ptr<Job> job, std::function<void()> work) {
  const std::lock_guard lock(mutex_);
  Background& added = Add(std::move(job), std::move(work));
  // Started once job and work are in place. The lock keeps Collect and TakeAll away from the entry
  // until its thread is assigned.
  if (mode_ == Mode::Threads) added.thread = std::jthread([&added] { added.Run(); });
  return added.job;
}

std::shared_ptr<Job> Workers::Start(std::function<void()> work) {
  return StartThread(std::make_shared<Job>(), [isReal = mode_ == Mode::Threads, work = std::move(work)] {
    // On Linux the nice value belongs to a thread, so this lowers the calling one alone. Stepped
    // work runs on the caller's thread, which keeps its priority.
    if (isReal) ::setpriority(PRIO_PROCESS, static_cast<id_t>(::gettid()), LowestPriority);
    work();
  });
}

std::shared_ptr<Job> Workers::StartDedicated(std::function<void(DedicatedThread&)> work) {
  const auto job = std::make_shared<Job>();
  return StartThread(job, [job, isReal = mode_ == Mode::Threads, work = std::move(work)] {
    // Made as the work begins, so that SecondsAwake leaves out the time before. The captured job
    // keeps the reference valid.
    DedicatedThread thread(*job, isReal);
    work(thread);
  });
}

std::shared_ptr<Job> Workers::Queue(std::function<void()> work) {
  const std::lock_guard lock(mutex_);
  return AddToPool(std::move(work));
}

std::shared_ptr<Job> Workers::Every(double seconds, std::function<void()> work) {
  // Written as a negation so that NaN is refused too.
  if (!(seconds > 0)) {
    throw types::ArgumentOutOfRangeError("seconds", std::to_string(seconds), "A period must be above 0");
  }
  const std::lock_guard lock(mutex_);
  // The timer's job is never run itself and serves only to cancel; each tick gets a job of its own
  // from AddToPool.
  return timers_
      .emplace_back(std::make_shared<Timer>(Timer{std::make_shared<Job>(), std::move(work), seconds}))
      ->job;
}

void Workers::Advance(double seconds) {
  // Dropped after the lock: what the work holds may start a job as it goes.
  std::vector<std::shared_ptr<Timer>> cancelled;
  const std::lock_guard lock(mutex_);
  for (std::shared_ptr<Timer>& timer : timers_) {
    if (timer->job->IsCancelled()) {
      cancelled.push_back(std::move(timer));
      continue;
    }
    timer->elapsed += seconds;
    // With a period of 0.5 and 0.4 elapsed, Advance(1.2) gives 1.6: floor(1.6001 / 0.5) = 3
    // periods are taken off, 0.1 stays and a single tick is queued. Rounding may leave elapsed
    // slightly below 0, which carries over.
    const double periods = std::floor((timer->elapsed + Rounding) / timer->period);
    if (periods < 1) continue;
    timer->elapsed -= periods * timer->period;
    // The periods are already taken off, so a tick left out here is not made up for later.
    if (timer->lastTick && !timer->lastTick->HasEnded()) continue;
    timer->lastTick = AddToPool([timer] {
      // The timer may have been cancelled while the tick was waiting in the queue.
      if (!timer->job->IsCancelled()) timer->work();
    });
  }
  std::erase(timers_, nullptr);
}

Workers::Backgrounds Workers::TakeAll() {
  const std::lock_guard lock(mutex_);
  return std::exchange(background_, {});
}

void Workers::RunStepped() {
  if (mode_ != Mode::Stepped) return;
  // The list is taken first, so jobs that the work starts land in a new one and run in the next
  // call.
  for (const auto& each : TakeAll()) each->Run();
}

void Workers::Collect() {
  // Dropped after the lock: what the work holds may start a job as it goes.
  Backgrounds ended;
  const std::lock_guard lock(mutex_);
  for (auto& each : background_) {
    if (each->job->HasEnded()) ended.push_back(std::move(each));
  }
  std::erase(background_, nullptr);
}

void Workers::WaitForThreads() {
  for (Backgrounds running = TakeAll(); !running.empty(); running = TakeAll()) {
    // All are asked before the first is waited for, so they wind down side by side. Clearing the
    // list does the waiting, and the loop then takes what they have started meanwhile.
    for (const auto& each : running) each->job->AskToStop();
    running.clear();
  }
}

void Workers::Finish() {
  if (mode_ == Mode::Threads) return WaitForThreads();
  while (!background_.empty()) {
    // Stepped sleeps return at once and no time passes, so work that loops until it is asked to
    // stop would otherwise never return.
    for (const auto& each : background_) each->job->AskToStop();
    RunStepped();
  }
}

void Workers::SplitRange(int count, const std::function<void(int begin, int end)>& work) {
  if (mode_ == Mode::Threads && !rangePool_) rangePool_ = std::make_unique<Pool>();
  // Kept here and not in the futures: a thread of the pool may be the last to let go of those.
  std::array<std::exception_ptr, PoolSize> errors;
  // A count of 10 gives the bounds 0, 2, 5, 7, 10. A count of 3 gives 0, 0, 1, 2, 3, and the empty
  // first range is passed over. The product is taken in 64 bits, since count * range may exceed an
  // int.
  const auto bound = [count](int range) { return static_cast<int>(std::int64_t{count} * range / PoolSize); };
  std::array<std::future<void>, PoolSize> ranges;
  for (int index = 0; index < PoolSize; ++index) {
    const int begin = bound(index), end = bound(index + 1);
    if (begin == end) continue;
    const auto run = [&work, &error = errors[index], begin, end] {
      try {
        work(begin, end);
      } catch (...) {
        error = std::current_exception();
      }
    };
    if (rangePool_)
      ranges[index] = rangePool_->Add(run);
    else
      run();
  }
  // All ranges must end before an error is raised, because the tasks refer to work and errors,
  // which go when this call is left.
  for (const auto& range : ranges) {
    if (range.valid()) range.wait();
  }
  for (const std::exception_ptr& error : errors) {
    if (error) std::rethrow_exception(error);
  }
}

}  // namespace io
