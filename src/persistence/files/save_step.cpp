/*
 * Runs work away from the main thread and posts the news of its end to the scheduler. The work,
 * its outcome and the callbacks live in one State, which the step, the job and the posted call
 * share, so a step may be dropped or replaced meanwhile. Run takes the work once and Tell reports
 * once. Finish can therefore do both early, and the job's own calls then find nothing left to do.
 */
#include "persistence/files/save_step.h"

#include <mutex>
#include <optional>
#include <utility>

#include "engine/device/device.h"
#include "io/workers.h"
#include "rx/scheduler.h"

namespace Game::Models::Persistence {

struct SaveStep::State {
  // On any thread. The first call does the work; all others return once that has ended.
  void Run(io::DedicatedThread* thread) {
    // Held for as long as the work takes, which is how Finish waits for a job that has already
    // begun.
    const std::lock_guard lock(mutex);
    const Work once = std::exchange(work, nullptr);
    if (!once || isCancelled) return;
    try {
      once(thread, isCancelled);
    } catch (const std::exception& failure) {
      // Only stored here, because the callbacks belong to the main thread.
      error = failure.what();
    }
  }

  // After Run.
  void Tell() {
    // Cleared before the callback, which may look at the step or begin another.
    if (!std::exchange(isPending, false)) return;
    if (error)
      onError(*error);
    else
      onComplete();
  }

  std::mutex mutex;
  Work work;
  std::optional<std::string> error;
  std::atomic<bool> isCancelled = false;

  // The main thread's own.
  OnComplete onComplete;
  OnError onError;
  std::shared_ptr<io::Job> job;
  // Needs no atomic, unlike isCancelled, which the work reads on its own thread.
  bool isPending = true;
};

SaveStep::SaveStep(Work work, OnComplete onComplete, OnError onError) : state_(std::make_shared<State>()) {
  state_->work = std::move(work);
  state_->onComplete = std::move(onComplete);
  state_->onError = std::move(onError);
}

SaveStep SaveStep::OnOwnThread(Work work, OnComplete onComplete, OnError onError) {
  SaveStep step(std::move(work), std::move(onComplete), std::move(onError));
  engine::Device& device = engine::Device::Current();
  step.state_->job = device.workers().StartDedicated(
      [state = step.state_, &scheduler = device.scheduler()](io::DedicatedThread& thread) {
        state->Run(&thread);
        scheduler.Post([state] { state->Tell(); });
      });
  return step;
}

SaveStep SaveStep::OnPool(std::function<void()> work, OnComplete onComplete, OnError onError) {
  SaveStep step([work = std::move(work)](io::DedicatedThread*, const std::atomic<bool>&) { work(); },
                std::move(onComplete), std::move(onError));
  engine::Device& device = engine::Device::Current();
  step.state_->job = device.workers().Queue([state = step.state_, &scheduler = device.scheduler()] {
    state->Run(nullptr);
    scheduler.Post([state] { state->Tell(); });
  });
  return step;
}

SaveStep SaveStep::Posted(OnComplete onComplete) {
  SaveStep step(nullptr, std::move(onComplete), nullptr);
  engine::Device::Current().scheduler().Post([state = step.state_] { state->Tell(); });
  return step;
}

bool SaveStep::IsPending() const { return state_ && state_->isPending; }

void SaveStep::Finish() {
  if (!IsPending()) return;
  // Whoever is told may put the next step in the place of this one.
  const std::shared_ptr<State> state = state_;
  // The job is only kept from beginning and from sleeping.
  if (state->job) state->job->Cancel();
  // Does the work here if the job has not begun, and otherwise waits for it at the mutex.
  state->Run(nullptr);
  state->Tell();
}

void SaveStep::Cancel() {
  if (!IsPending()) return;
  // Silences a Tell that is already posted. The flag below keeps Run from starting the work, or
  // asks work under way to return.
  state_->isPending = false;
  state_->isCancelled = true;
  if (state_->job) state_->job->Cancel();
}

}  // namespace Game::Models::Persistence
