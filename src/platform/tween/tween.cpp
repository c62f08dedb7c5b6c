/*
 * Runs a device's tweens from one list that is stepped once a frame. A Tween is a handle that
 * shares its motion with that list: Start puts the motion in, the handle's setters write options
 * straight into it, and Step moves it, ends it and finally releases it. A motion that joins a
 * sequence drops out of the list, since it no longer runs by itself. While the device lives,
 * motions leave the list only in Step, so callbacks may start or end tweens during a walk over it.
 */
#include "tween/tween.h"

#include <algorithm>
#include <vector>

#include "engine/device/device.h"
#include "types/log.h"

namespace tween {
namespace {

// The tweens that run on a device.
class Tweens {
 public:
  explicit Tweens(engine::Device& device)
      : clock_(device.clock()), hook_(device.frame().On(engine::Moment::Tweens, [this] { Step(); })) {}
  // Handles share the motions and may outlive the device, so these are released here and not left
  // to their last owner.
  ~Tweens() {
    for (const auto& motion : motions_) motion->Release();
  }

  static Tweens& Current() { return engine::Device::Current().Part<Tweens>(); }

  void Add(std::shared_ptr<Motion> motion) {
    CountFromNow(*motion);
    motions_.push_back(std::move(motion));
  }

  // A motion started in frame 10 rests in that frame's step, where both numbers are equal, and
  // first moves in frame 11.
  void CountFromNow(Motion& motion) const { motion.startFrame = clock_.frameCount(); }

  void EndAllOf(const void* target, bool complete) {
    // By index: callbacks may start others.
    for (std::size_t i = 0, count = motions_.size(); i < count; ++i) {
      // The copy keeps the motion alive when a callback makes the list grow and move its elements.
      // What is added meanwhile lies beyond the count taken above.
      const auto motion = motions_[i];
      if (!IsRunning(*motion) || !motion->BelongsTo(target)) continue;
      if (complete) motion->Complete();
      motion->End();
    }
  }

 private:
  // A sequence's parts are live but not run from here, so ending by target reaches them through
  // their sequence.
  static bool IsRunning(const Motion& motion) { return motion.IsLive() && !motion.sequence; }

  void Step() {
    for (std::size_t i = 0, count = motions_.size(); i < count; ++i) {
      const auto motion = motions_[i];
      if (!IsRunning(*motion)) continue;
      if (motion->HasLostTarget())
        motion->Release();
      else if (motion->startFrame != clock_.frameCount())
        Move(*motion);
    }
    // Taken out first: what they let go may be the last to hold an object whose end ends other tweens.
    std::erase_if(motions_, [this](const auto& motion) {
      // Parts of a sequence are live, so they leave the list without being released.
      if (!motion->IsLive()) ended_.push_back(motion);
      return !IsRunning(*motion);
    });
    for (const auto& motion : ended_) motion->Release();
    ended_.clear();
  }

  void Move(Motion& motion) {
    const float delta = motion.unscaled ? clock_.unscaledDeltaTime() : clock_.deltaTime();
    // No time has passed, as for scaled tweens while the time scale is 0; the motion is not
    // touched at all.
    if (delta <= 0) return;
    try {
      motion.MoveTo(motion.Time() + delta);
      if (motion.IsComplete()) motion.End();
    } catch (...) {
      // A getter or setter failed and would fail again.
      types::Log::CurrentException();
      motion.End();
    }
  }

  const engine::Clock& clock_;
  std::vector<std::shared_ptr<Motion>> motions_;
  std::vector<std::shared_ptr<Motion>> ended_;
  // Declared last, so it is destroyed before the lists that its callback walks.
  engine::Hook hook_;
};

}  // namespace

float Tween::Elapsed() const {
  // Time() includes the delay: with a delay of 2, a time of 1.5 gives 0 and one of 2.5 gives 0.5.
  return motion_ ? static_cast<float>(std::max(0.0, motion_->Time() - motion_->delay)) : 0;
}

void Tween::Kill() {
  if (motion_) motion_->End();
}

void Tween::Complete() {
  if (!*this) return;
  const auto motion = motion_;  // a callback may put another tween in this one's place
  motion->Complete();
  motion->End();
}

// Like the other setters, this needs a handle that holds a motion; a default Tween has none to
// write to.
Tween& Tween::SetDelay(float seconds) {
  motion_->delay = types::ZeroIfNaN(seconds);
  return *this;
}

Tween& Tween::SetEase(Ease ease) {
  motion_->ease = std::move(ease);
  return *this;
}

Tween& Tween::SetLoops(int count, Loop loop) {
  motion_->loops = count;
  motion_->loop = loop;
  return *this;
}

Tween& Tween::SetUnscaled() {
  motion_->unscaled = true;
  return *this;
}

Tween& Tween::OnComplete(std::function<void()> callback) {
  motion_->whenComplete.push_back(std::move(callback));
  return *this;
}

Tween& Tween::OnEnd(std::function<void()> callback) {
  motion_->whenEnded.push_back(std::move(callback));
  return *this;
}

void Tween::CountFromNow() { Tweens::Current().CountFromNow(*motion_); }

Tween Start(std::shared_ptr<Motion> motion) {
  Tweens::Current().Add(motion);
  return Tween(std::move(motion));
}

// The action is the pause's completion callback, so completing the tween early runs it at once and
// killing it drops it.
Tween DelayedCall(float seconds, std::function<void()> action) {
  return Start(std::make_shared<Pause>(seconds)).OnComplete(std::move(action));
}

// The cast in motion() relies on the motion being made as a SequenceMotion here.
Sequence::Sequence() : Tween(Start(std::make_shared<SequenceMotion>())) {}

Sequence& Sequence::Append(const Tween& tween) {
  motion().Append(tween.motion_);
  return *this;
}

Sequence& Sequence::AppendInterval(float seconds) {
  motion().Append(std::make_shared<Pause>(seconds));
  return *this;
}

// This pause goes into the sequence without Start, so it never enters the device's list.
Sequence& Sequence::AppendCall(std::function<void()> action) {
  auto call = std::make_shared<Pause>(0);
  call->whenComplete.push_back(std::move(action));
  motion().Append(std::move(call));
  return *this;
}

Sequence& Sequence::Join(const Tween& tween) {
  motion().Insert(motion().LastStart(), tween.motion_);
  return *this;
}

Sequence& Sequence::Insert(float start, const Tween& tween) {
  motion().Insert(types::ZeroIfNaN(start), tween.motion_);
  return *this;
}

// Here the pause does enter the device's list through DelayedCall; Step drops it once it belongs
// to the sequence.
Sequence& Sequence::InsertCall(float start, std::function<void()> action) {
  return Insert(start, DelayedCall(0, std::move(action)));
}

// Objects end their tweens also while the device goes.
void KillAllOf(const void* target) {
  if (engine::Device::Exists()) Tweens::Current().EndAllOf(target, false);
}

void CompleteAllOf(const void* target) {
  if (engine::Device::Exists()) Tweens::Current().EndAllOf(target, true);
}

}  // namespace tween
