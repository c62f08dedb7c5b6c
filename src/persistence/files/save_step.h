#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

namespace io {
class DedicatedThread;
}

namespace Game::Models::Persistence {

// A part of a save: work beside the main thread, whose end is told on the main thread in a later frame. Its
// owner can also have it finished at once, for when there will be no later frame. For the main thread alone.
class SaveStep {
 public:
  using OnComplete = std::function<void()>;
  using OnError = std::function<void(const std::string& error)>;
  // The thread is null when the work runs in Finish. Long work returns once it is cancelled.
  using Work = std::function<void(io::DedicatedThread* thread, const std::atomic<bool>& isCancelled)>;

  SaveStep() = default;
  static SaveStep OnOwnThread(Work work, OnComplete onComplete, OnError onError);
  static SaveStep OnPool(std::function<void()> work, OnComplete onComplete, OnError onError);
  // No work, only the way through the main thread's queue.
  static SaveStep Posted(OnComplete onComplete);

  // Its end is still to be told.
  bool IsPending() const;
  // Does the work or waits for it, without its pauses, and tells the end.
  void Finish();
  // Work that has not begun never will, and no end is told.
  void Cancel();

 private:
  struct State;

  SaveStep(Work work, OnComplete onComplete, OnError onError);

  std::shared_ptr<State> state_;
};

}  // namespace Game::Models::Persistence
