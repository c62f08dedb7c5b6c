/*
 * Runs queued actions one by one, spaced by a timer. A live timer_ marks a pause: AddToQueue runs
 * the action when there is none and queues it otherwise, and the end of a pause runs the oldest
 * waiting action, which begins the next pause. Conditional actions wait in a queue of their own
 * until a check in each frame passes them on to AddToQueue.
 */
#include "core/utils/time/queue_helper.h"

#include <utility>

#include "engine/device/device.h"
#include "rx/scheduler.h"

namespace Game::Utils::Queue::Impl {
namespace {

rx::Scheduler& Scheduler() { return engine::Device::Current().scheduler(); }

// The action leaves the queue before it runs, so one that throws is not run a second time.
std::function<void()> TakeOldest(std::queue<std::function<void()>>& queue) {
  std::function<void()> action = std::move(queue.front());
  queue.pop();
  return action;
}

}  // namespace

void QueueHelper::AddToQueue(std::function<void()> action, float duration) {
  if (timer_)
    queue_.push(std::move(action));
  else
    Run(action, duration);
}

// The pause begins first: what the action adds has to wait, and an action that fails holds up no other.
void QueueHelper::Run(const std::function<void()>& action, float duration) {
  timer_ = Scheduler().After(duration, [this, duration] {
    if (!queue_.empty()) Run(TakeOldest(queue_), duration);
  });
  action();
}

void QueueHelper::AddToQueueCondition(std::function<void()> action, std::function<bool()> condition,
                                      float duration) {
  queueCondition_.push(std::move(action));
  if (conditionUpdater_) return;
  conditionUpdater_ = Scheduler().EveryFrame([this, condition = std::move(condition), duration] {
    if (!queueCondition_.empty() && condition()) AddToQueue(TakeOldest(queueCondition_), duration);
    // Looks again after the action has moved on, so the check stops in the frame that empties the
    // queue, but goes on if that action added another.
    if (queueCondition_.empty()) conditionUpdater_.Dispose();
  });
}

void QueueHelper::Reset() {
  timer_.Dispose();
  conditionUpdater_.Dispose();
}

}  // namespace Game::Utils::Queue::Impl
