#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace io {

// Work that was handed to a thread. Any thread may ask and cancel.
class Job {
 public:
  // Whatever the work has written can be read once this is true.
  bool IsDone() const { return state_.load(std::memory_order_acquire) == State::Done; }
  // An exception has left the work; the log has it.
  bool HasFailed() const { return state_.load(std::memory_order_acquire) == State::Failed; }

  // Work that has not begun never will, and is then neither done nor failed. Work on a dedicated thread is
  // asked to stop; any other runs to its end.
  void Cancel();
  bool IsCancelled() const { return cancelled_; }

 private:
  friend class DedicatedThread;
  friend class Workers;
  enum class State { Running, Done, Failed, Skipped };

  void Run(const std::function<void()>& work);
  // Unlike a cancelled one it still begins.
  void AskToStop();
  bool HasEnded() const { return state_.load(std::memory_order_acquire) != State::Running; }

  std::atomic<State> state_ = State::Running;
  std::atomic<bool> cancelled_ = false;
  // No sleep lasts from then on.
  std::atomic<bool> askedToStop_ = false;
  std::mutex mutex_;
  std::condition_variable woken_;
};

// What long work can ask of the thread that it has for itself. Without threads no time passes during the
// work, so that it does the same every time.
class DedicatedThread {
 public:
  // The work looks now and then, and returns when it is.
  bool IsAskedToStop() const { return job_.askedToStop_; }
  // Real seconds since the work began or last slept.
  double SecondsAwake() const;
  // Cut short when the work is asked to stop.
  void Sleep(double seconds);

 private:
  friend class Workers;
  DedicatedThread(Job& job, bool isReal) : job_(job), isReal_(isReal) {}

  Job& job_;
  bool isReal_;
  std::chrono::steady_clock::time_point awakeSince_ = std::chrono::steady_clock::now();
};

// Runs work beside the main thread, or, for programs on a stepped clock that must do the same every time, on
// the main thread at a fixed point of the frame. An exception that leaves the work is logged. Work continues
// on the main thread by a post to the device's scheduler.
//
// For the main thread alone, but for Queue and Every.
class Workers {
 public:
  enum class Mode { Threads, Stepped };

  explicit Workers(Mode mode);
  // Waits for the jobs that still run.
  ~Workers();
  Workers(const Workers&) = delete;
  Workers& operator=(const Workers&) = delete;

  // On a thread of its own at the lowest priority. Stepped: in the next call of RunStepped.
  std::shared_ptr<Job> Start(std::function<void()> work);
  // On a thread of its own too, for work that pauses, or goes on until it is asked to stop. It has the
  // priority of any thread: who waits for it, as for a save when the game ends, must not wait for all else
  // that runs.
  std::shared_ptr<Job> StartDedicated(std::function<void(DedicatedThread&)> work);
  // On a thread of a pool, in no certain order with other work there. Stepped: in the next call of
  // RunStepped, in the order in which it came. From any thread.
  std::shared_ptr<Job> Queue(std::function<void()> work);
  // Queues the work every so many seconds of Advance, above 0, until the job is cancelled, which the work may
  // do itself. A tick that is due while the last one has not ended is left out. From any thread.
  std::shared_ptr<Job> Every(double seconds, std::function<void()> work);

  // Lets real time pass for Every.
  void Advance(double seconds);
  // Runs the jobs started so far, when there are no threads for them.
  void RunStepped();
  // Lets go of what the work of ended jobs holds. That always happens on the main thread, so the work may
  // hold what only that thread may count or destroy.
  void Collect();
  // Returns when all jobs are done, on threads or not, and those that they start. Asks work on dedicated
  // threads to stop.
  void Finish();

  // Splits [0, count) into one range for each thread of a pool, waits for all and raises the error of the
  // first range that has failed. Stepped: one after the other in the same ranges. Not to be called from
  // within the work.
  void SplitRange(int count, const std::function<void(int begin, int end)>& work);

 private:
  struct Background;
  struct Timer;
  class Pool;
  using Backgrounds = std::vector<std::unique_ptr<Background>>;

  // The caller of these two holds the lock.
  Background& Add(std::shared_ptr<Job> job, std::function<void()> work);
  std::shared_ptr<Job> AddToPool(std::function<void()> work);

  std::shared_ptr<Job> StartThread(std::shared_ptr<Job> job, std::function<void()> work);
  Backgrounds TakeAll();
  void WaitForThreads();

  Mode mode_;
  std::mutex mutex_;
  Backgrounds background_;
  std::vector<std::shared_ptr<Timer>> timers_;
  // Two pools, so that a frame's ranges never wait behind work that waits for the network.
  std::unique_ptr<Pool> queuePool_;
  std::unique_ptr<Pool> rangePool_;
};

}  // namespace io
