/*
 * Runs posted functions, timers and frame callbacks from one frame loop. BeginFrame moves the
 * frame number and the time on and runs the posts, Update runs the timers that the new time has
 * reached and then its frame callbacks, and EndFrame runs those kept for the end. A subscription
 * shares its callback with these lists, so disposing it only marks the callback as ended; a later
 * sweep drops it.
 */
#include "rx/scheduler.h"

#include <algorithm>
#include <utility>

#include "types/log.h"
#include "types/numbers.h"

namespace rx {
namespace {

enum class Runs { Once, Repeatedly };

// A callback that runs once is ended before its function is called, so it does not come back even
// when that throws.
void RunGuarded(Callback<>& callback, Runs runs) {
  try {
    if (runs == Runs::Once)
      callback.CallLast();
    else
      callback.Call();
  } catch (...) {
    types::Log::CurrentException();
  }
}

constexpr auto HasEnded = [](const auto& callback) { return !callback->IsLive(); };

}  // namespace

struct Scheduler::Timer final : Callback<> {
  Timer(Runs runs, double period, Action action)
      : Callback(std::move(action)), runs(runs), period(types::ZeroIfNaN(period)) {}

  // The standard heap keeps its greatest element in front, so ordering by "later" puts the
  // earliest there.
  static bool IsLater(const std::shared_ptr<Timer>& left, const std::shared_ptr<Timer>& right) {
    return std::pair(left->due, left->order) > std::pair(right->due, right->order);
  }

  Runs runs;
  double period;
  double due = 0;
  std::int64_t order = 0;
  std::int64_t startFrame = 0;
};

struct Scheduler::FrameCallback final : Callback<> {
  FrameCallback(Runs runs, std::int64_t frame, Action action)
      : Callback(std::move(action)), runs(runs), frame(frame) {}

  Runs runs;
  std::int64_t frame;  // the first in which it may run
};

Scheduler::Scheduler() = default;

Scheduler::~Scheduler() {
  for (const auto& timer : timers_) timer->End();
  for (const auto& callback : updates_) callback->End();
  for (const auto& callback : frameEnds_) callback->End();
}

Subscription Scheduler::After(double seconds, Action action) {
  return Start(std::make_shared<Timer>(Runs::Once, seconds, std::move(action)));
}

Subscription Scheduler::Every(double seconds, Action action) {
  return Start(std::make_shared<Timer>(Runs::Repeatedly, seconds, std::move(action)));
}

Subscription Scheduler::Start(std::shared_ptr<Timer> timer) {
  timer->due = time_ + timer->period;
  timer->order = timersStarted_++;
  timer->startFrame = frame_;
  // Ended timers are swept only when the vector would have to grow. Erasing breaks the heap's
  // order, hence the rebuilding before the push.
  if (timers_.size() == timers_.capacity()) {
    std::erase_if(timers_, HasEnded);
    std::ranges::make_heap(timers_, Timer::IsLater);
  }
  timers_.push_back(timer);
  std::ranges::push_heap(timers_, Timer::IsLater);
  return Subscription(std::move(timer));
}

Subscription Scheduler::EveryFrame(Action action) {
  return Start(std::make_shared<FrameCallback>(Runs::Repeatedly, frame_, std::move(action)),
               FramePass::Update);
}

Subscription Scheduler::AfterFrames(int frames, Action action, FramePass pass) {
  return Start(std::make_shared<FrameCallback>(Runs::Once, frame_ + frames, std::move(action)), pass);
}

Subscription Scheduler::Start(std::shared_ptr<FrameCallback> callback, FramePass pass) {
  (pass == FramePass::Update ? updates_ : frameEnds_).push_back(callback);
  return Subscription(std::move(callback));
}

void Scheduler::Post(Action action) {
  std::lock_guard lock(postMutex_);
  posts_.push_back(std::move(action));
}

void Scheduler::BeginFrame(double seconds) {
  ++frame_;
  delta_ = seconds;
  time_ += seconds;
  {
    std::lock_guard lock(postMutex_);
    std::swap(posts_, runningPosts_);
  }
  // Outside the lock, since a post may itself call Post, which takes the same mutex.
  for (const Action& post : runningPosts_) {
    try {
      post();
    } catch (...) {
      types::Log::CurrentException();
    }
  }
  runningPosts_.clear();
}

void Scheduler::Update() {
  RunTimers();
  RunFrameCallbacks(updates_);
}

void Scheduler::EndFrame() { RunFrameCallbacks(frameEnds_); }

void Scheduler::RunTimers() {
  if (delta_ <= 0) return;  // also the ticks that are still due wait for the time to go on
  // The due timers leave the heap before the first one runs, as callbacks may start others. Put
  // straight back, a repeating timer of period 0 would keep this loop going forever.
  while (!timers_.empty() && timers_.front()->due <= time_ + TimeRounding) {
    std::ranges::pop_heap(timers_, Timer::IsLater);
    due_.push_back(std::move(timers_.back()));
    timers_.pop_back();
  }
  for (const auto& timer : due_) {
    // Started earlier in this same frame, by a post for instance; it goes back unrun.
    if (timer->startFrame == frame_) continue;
    RunGuarded(*timer, timer->runs);
    // Counted from the last due time, not from now, so ticks do not drift: with period 0.1 and a
    // first frame of 0.35, those due at 0.1, 0.2 and 0.3 come in three successive frames.
    timer->due += timer->period;
  }
  for (auto& timer : due_) {
    if (!timer->IsLive()) continue;
    timers_.push_back(std::move(timer));
    std::ranges::push_heap(timers_, Timer::IsLater);
  }
  due_.clear();
}

void Scheduler::RunFrameCallbacks(FrameCallbacks& callbacks) {
  // Those that are added meanwhile wait for the next pass.
  for (std::size_t i = 0, count = callbacks.size(); i < count; ++i) {
    // Refers to the callback itself, as its place in the vector may move when another is added.
    FrameCallback& callback = *callbacks[i];
    if (callback.frame <= frame_) RunGuarded(callback, callback.runs);
  }
  std::erase_if(callbacks, HasEnded);
}

}  // namespace rx
