/*
 * Drives motions along their time lines: a move clamps the time to the length, finds the loop and
 * the position in it, applies the ease and hands the result to Place. A sequence's Place passes
 * the position on to its parts as times of their own, so sequences can nest. Setters and callbacks
 * may end a motion or destroy its target halfway, which is why GoesOn is asked again between
 * steps. Completion callbacks run only after the move is over.
 */
#include "tween/motion.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>

#include "rx/scheduler.h"
#include "types/errors.h"
#include "types/log.h"

namespace tween {
namespace {

constexpr double Endless = std::numeric_limits<double>::infinity();

}  // namespace

double Motion::Length() const {
  const double duration = std::max(Duration(), 0.0);
  // Endless loops of no duration take no time, so such a motion still ends after its delay.
  // Otherwise a delay of 1 and 3 loops of 2 give 7, and 0 loops count as one.
  if (loops < 0 && duration > 0) return Endless;
  return delay + duration * std::max(loops, 1);
}

// A part asks its sequence instead, whose HasLostTarget covers the targets of all its parts, this
// one included.
bool Motion::GoesOn() const { return live_ && (sequence ? sequence->GoesOn() : !HasLostTarget()); }

void Motion::MoveTo(double time) {
  // A setter that moves the motion it is called from is ignored here, which prevents recursion.
  if (!live_ || std::exchange(moving_, true)) return;
  bool completed;
  try {
    completed = PlaceAt(time);
  } catch (...) {
    moving_ = completesAfterMove_ = false;
    throw;
  }
  // Cleared before the callbacks, so that they can move, restart or complete the motion
  // themselves.
  moving_ = false;
  const bool completesNow = std::exchange(completesAfterMove_, false);
  if (completed) Call(whenComplete);
  if (completesNow) {
    // If this move has already reached the end, PlaceAt returns false here and whenComplete does
    // not run twice.
    Complete();
    End();
  }
}

bool Motion::PlaceAt(double time) {
  const double length = Length();
  // A time just short of the length counts as the length, so the exact comparisons with it below
  // hold.
  if (time + rx::TimeRounding >= length) time = length;
  if (complete_ && time == length) return false;
  const bool forward = time >= time_;
  time_ = time;
  if (!begun_) {
    if (time < delay) return false;
    // Stays set through Rewind and Restart, so the start value is read once and kept.
    begun_ = true;
    Begin();
  }

  const double duration = Duration();
  if (duration == Endless) return false;  // no share of its way is ever done
  const double played = std::max(0.0, time - delay);
  int loopIndex = duration > 0 ? static_cast<int>(played / duration) : 0;
  // With 3 loops of 2, a time of 5 is loop 2 at position 1. At 6 the division gives 3; the limit
  // keeps loop 2 at position 2, its end, instead of the start of a fourth.
  if (loops >= 0) loopIndex = std::min(loopIndex, std::max(loops, 1) - 1);
  // Loops that one long move skips are still played to their ends, so that the parts of a sequence
  // complete in each.
  for (; loopIndex_ < loopIndex; ++loopIndex_) {
    PlaceIn(loopIndex_, duration);
    if (!GoesOn()) return false;
    if (loop == Loop::Restart) PlaceBack();
  }
  loopIndex_ = loopIndex;
  PlaceIn(loopIndex, played - loopIndex * duration);
  if (!GoesOn()) return false;

  complete_ = forward && time == length;
  return complete_;
}

void Motion::PlaceIn(int loopIndex, double position) {
  const double duration = Duration();
  // Odd loops run backwards: with a duration of 2, position 0.5 becomes 1.5.
  if (loop == Loop::Yoyo && loopIndex % 2 == 1) position = duration - position;
  Place(duration > 0 ? duration * ease(static_cast<float>(position / duration)) : 0);
}

void Motion::Rewind() {
  time_ = 0;
  loopIndex_ = 0;
  complete_ = false;
  // Before the first move there is no start value to put back.
  if (begun_ && live_) PlaceBack();
}

void Motion::Restart() {
  // The delay is gone for good, so Length is shorter from now on.
  delay = 0;
  Rewind();
}

void Motion::Complete() {
  if (HasLostTarget()) return;
  // Only noted here; MoveTo carries it out once the current move is over.
  if (moving_)
    completesAfterMove_ = true;
  else if (const double length = Length(); std::isfinite(length))
    MoveTo(length);
}

void Motion::End() {
  // MoveTo will end the motion itself after completing it.
  if (completesAfterMove_) return;
  // Switched off first, so whenEnded cannot run a second time when a callback calls End again.
  if (!std::exchange(live_, false) || HasLostTarget()) return;
  OnEnd();
  Call(whenEnded);
}

void Motion::Release() {
  live_ = false;
  sequence = nullptr;
  target = {};
  whenComplete.clear();
  whenEnded.clear();
}

void Motion::Call(std::vector<std::function<void()>>& callbacks) {
  // Taken out while they run, since they may add others.
  std::vector<std::function<void()>> running = std::exchange(callbacks, {});
  for (const auto& callback : running) {
    try {
      callback();
    } catch (...) {
      types::Log::CurrentException();
    }
  }
  // If A and B run and A adds C, the list becomes A, B, C, and C first runs next time. The old
  // ones stay, because a restarted motion can complete again.
  std::ranges::move(callbacks, std::back_inserter(running));
  callbacks = std::move(running);
}

void SequenceMotion::Append(std::shared_ptr<Motion> motion) {
  // Taken before Insert raises the duration: motions of 2 and 3 appended in turn start at 0 and 2,
  // and the duration is 5.
  lastStart_ = duration_;
  Insert(duration_, std::move(motion));
}

void SequenceMotion::Insert(double start, std::shared_ptr<Motion> motion) {
  const double end = start + motion->Length();
  if (!std::isfinite(end)) throw types::ArgumentError("An endless tween cannot be part of a sequence");
  duration_ = std::max(duration_, end);
  motion->sequence = this;
  // Behind the parts with the same start, which keeps the order of arrival.
  parts_.insert(std::ranges::upper_bound(parts_, start, {}, &Part::start), {start, std::move(motion)});
}

void SequenceMotion::Place(double position) {
  const bool forward = position >= position_;
  position_ = position;
  // By index: callbacks may add parts. They may end the sequence as well.
  if (forward) {
    for (std::size_t i = 0; i < parts_.size() && GoesOn(); ++i) {
      const double time = position - parts_[i].start;
      // At position 3, a part that starts at 2 moves to its time 1. Parts already complete ignore
      // the move.
      if (time + rx::TimeRounding >= 0) parts_[i].motion->MoveTo(std::max(0.0, time));
    }
  } else {
    // Latest first, so that where several parts set the same value, the earliest one has the last
    // word.
    for (std::size_t i = parts_.size(); i-- > 0 && GoesOn();) {
      const double time = position - parts_[i].start;
      if (time >= 0)
        parts_[i].motion->MoveTo(time);
      else
        parts_[i].motion->Rewind();
    }
  }
}

void SequenceMotion::PlaceBack() {
  position_ = 0;
  for (const Part& part : parts_ | std::views::reverse) part.motion->Rewind();
}

void SequenceMotion::OnEnd() {
  for (const Part& part : parts_) part.motion->End();
}

void SequenceMotion::Release() {
  Motion::Release();
  // Parts are shared and may outlive the sequence; this clears their plain pointer to it.
  for (const Part& part : parts_) part.motion->Release();
  parts_.clear();
}

bool SequenceMotion::BelongsTo(const void* address) const {
  return Motion::BelongsTo(address) ||
         std::ranges::any_of(parts_, [&](const Part& part) { return part.motion->BelongsTo(address); });
}

bool SequenceMotion::HasLostTarget() const {
  // One lost target is enough to stop the whole sequence.
  return Motion::HasLostTarget() ||
         std::ranges::any_of(parts_, [](const Part& part) { return part.motion->HasLostTarget(); });
}

}  // namespace tween
