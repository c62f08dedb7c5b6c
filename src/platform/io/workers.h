#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <vector>

namespace io {

// Work that was handed to a thread.
class Job {
 public:
  // Whatever the work has written can be read once this is true.
  bool IsDone() const { return state_.load(std::memory_order_acquire) == State::Done; }
  // An exception has left the work; the log has it.
  bool HasFailed() const { return state_.load(std::memory_order_acquire) == State::Failed; }

 private:
  friend class Workers;
  enum class State { Running, Done, Failed };

  void Run(const std::function<void()>& work);

  std::atomic<State> state_ = State::Running;
};

// Runs work beside the main thread, or, for programs on a stepped clock that must do the same every time, on
// the main thread at a fixed point of the frame. The main thread alone hands out work.
class Workers {
 public:
  enum class Mode { Threads, Stepped };

  explicit Workers(Mode mode);
  // Waits for the jobs that still run.
  ~Workers();
  Workers(const Workers&) = delete;
  Workers& operator=(const Workers&) = delete;

  // On a thread of its own at the lowest priority. Stepped: in the next call of RunStepped.
  std::shared_ptr<const Job> Start(std::function<void()> work);
  // Runs the jobs started so far, when there are no threads for them.
  void RunStepped();
  // Lets go of what the work of ended jobs holds. That always happens on the main thread, so the work may
  // hold what only that thread may count or destroy.
  void Collect();
  // Returns when all jobs are done, on threads or not.
  void Finish();

  // Splits [0, count) into one range for each thread of a pool, waits for all and raises the error of the
  // first range that has failed. Stepped: one after the other in the same ranges. Not to be called from
  // within the work.
  void SplitRange(int count, const std::function<void(int begin, int end)>& work);

 private:
  struct Background;
  class Pool;

  Mode mode_;
  std::vector<std::unique_ptr<Background>> background_;
  std::unique_ptr<Pool> pool_;
};

}  // namespace io
