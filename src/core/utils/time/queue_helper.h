#pragma once

#include <functional>
#include <queue>

#include "core/loop/hooks.h"
#include "inject/service.h"
#include "rx/subscription.h"

namespace Game::Utils::Queue {

// Runs actions one at a time with a pause after each, so that the player can read what they show. Reset ends
// the pause and the waiting for a condition; the actions that are left follow the next one that is added.
struct IQueueHelper : Implements<::Ecs::Interfaces::IResetable> {
  // Runs the action at once and pauses for so many game seconds. During a pause the action waits its turn
  // instead, and the length of the running pause holds for it too.
  virtual void AddToQueue(std::function<void()> action, float duration) = 0;
  // The same, but not before a frame in which the condition holds; one action a frame. While others wait for
  // a condition, theirs and their duration hold for this action too.
  virtual void AddToQueueCondition(std::function<void()> action, std::function<bool()> condition,
                                   float duration) = 0;
};

namespace Impl {

class QueueHelper final : public Implements<IQueueHelper> {
 public:
  INJECT(QueueHelper()) = default;
  QueueHelper(const QueueHelper&) = delete;
  QueueHelper& operator=(const QueueHelper&) = delete;
  ~QueueHelper() override { Reset(); }

  void AddToQueue(std::function<void()> action, float duration) override;
  void AddToQueueCondition(std::function<void()> action, std::function<bool()> condition,
                           float duration) override;
  void Reset() override;

 private:
  void Run(const std::function<void()>& action, float duration);

  std::queue<std::function<void()>> queue_;
  std::queue<std::function<void()>> queueCondition_;
  rx::Subscription timer_;
  rx::Subscription conditionUpdater_;
};

}  // namespace Impl
}  // namespace Game::Utils::Queue
