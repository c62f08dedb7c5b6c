#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "tween/ease.h"
#include "tween/motion.h"
#include "types/errors.h"

// Values that change over time, and things that happen later, moved once a frame on the main thread. What is
// begun in one frame first moves in the next. Seconds are scaled game seconds unless a tween says otherwise;
// those that are not a number count as 0.
//
//   fade = tween::To([&] { return group.alpha(); }, [&](float alpha) { group.alpha(alpha); }, 0.0f, 0.5f)
//              .SetTarget(group).SetDelay(2).OnComplete([&] { isPlaying = false; });
//
// A tween whose target is destroyed ends by itself, without a callback. Exceptions that leave a callback are
// logged.
namespace tween {

inline constexpr int Endless = -1;

// A running tween; copies are the same one. Dropping it lets it run on.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<Motion> motion) : motion_(std::move(motion)) {}

  // From its start until it has completed or was killed.
  explicit operator bool() const { return motion_ && motion_->IsLive(); }
  bool IsComplete() const { return motion_ && motion_->IsComplete(); }
  // Seconds since the start, the delay left out.
  float Elapsed() const;

  // Ends it where it stands.
  void Kill();
  // Ends it in its end state, with its completion callbacks. An endless one ends where it stands. Called from
  // within its own move, it takes effect when that move is done.
  void Complete();

  // --- to be said right after the start, each at most once but for the callbacks, which add up
  template <class T>
  Tween& SetTarget(T& target) {
    motion_->target = Target(target);
    return *this;
  }
  Tween& SetDelay(float seconds);
  // A sequence's ease bends the time of everything in it.
  Tween& SetEase(Ease ease);
  Tween& SetLoops(int count, Loop loop = Loop::Restart);
  // Goes on while the time scale is 0.
  Tween& SetUnscaled();
  Tween& OnComplete(std::function<void()> callback);
  // However it ends, but for the loss of its target.
  Tween& OnEnd(std::function<void()> callback);

  // Runs again from the value at which it started to another end value. For a running tween made by To with
  // the same type of value.
  template <class T>
  void RestartTo(T end, float duration) {
    auto motion = std::dynamic_pointer_cast<ValueMotion<T>>(motion_);
    if (!motion || !motion->IsLive()) throw types::InvalidOperationError("No such tween is running");
    motion->RestartTo(std::move(end), duration);
    CountFromNow();
  }

 private:
  friend class Sequence;
  void CountFromNow();

  std::shared_ptr<Motion> motion_;
};

Tween Start(std::shared_ptr<Motion> motion);

// Leads a value from what it is when the tween begins to move to an end value: a float, vector, colour or
// rotation.
template <class Get, class Set, class T = std::remove_cvref_t<std::invoke_result_t<Get>>>
Tween To(Get get, Set set, std::type_identity_t<T> end, float duration) {
  return Start(std::make_shared<ValueMotion<T>>(std::move(get), std::move(set), std::move(end), duration));
}

// Runs the action once, so many seconds from now.
Tween DelayedCall(float seconds, std::function<void()> action);

// Tweens, pauses and calls on one time line. What is put into it must have all its options and runs no longer
// by itself. A sequence belongs to the targets of all its tweens: it is killed with each of them.
class Sequence : public Tween {
 public:
  Sequence();

  // After everything so far.
  Sequence& Append(const Tween& tween);
  Sequence& AppendInterval(float seconds);
  Sequence& AppendCall(std::function<void()> action);
  // Together with what was appended last.
  Sequence& Join(const Tween& tween);
  Sequence& Insert(float start, const Tween& tween);
  Sequence& InsertCall(float start, std::function<void()> action);

 private:
  SequenceMotion& motion() const { return static_cast<SequenceMotion&>(*motion_); }
};

// All tweens of an object, whether a tween's own target or that of a sequence's part.
void KillAllOf(const void* target);
void CompleteAllOf(const void* target);

template <class T>
void KillAll(T& target) {
  KillAllOf(Target::AddressOf(target));
}
template <class T>
void CompleteAll(T& target) {
  CompleteAllOf(Target::AddressOf(target));
}

}  // namespace tween
