/*
 * Builds game time and wall time from the frame lengths given to Advance. Wall time is a start
 * value plus the unscaled time; physics time follows the scaled time in fixed steps.
 */
#include "engine/device/clock.h"

#include <cmath>

#include "types/errors.h"
#include "types/text.h"

namespace engine {

void Clock::fixedDeltaTime(float seconds) {
  // Written as a negation so that NaN is refused too.
  if (!(seconds > 0)) {
    throw types::ArgumentOutOfRangeError("fixedDeltaTime", types::NumberText(seconds),
                                         "A physics step must take some time");
  }
  fixedDeltaTime_ = seconds;
}

void Clock::timeScale(float scale) {
  if (!(scale >= 0)) {
    throw types::ArgumentOutOfRangeError("timeScale", types::NumberText(scale), "Time cannot run backwards");
  }
  timeScale_ = scale;
}

types::DateTime Clock::UtcNow() const { return startUtc_ + types::TimeSpan::FromSeconds(unscaledTime_); }

types::DateTime Clock::Now() const { return {(UtcNow() + utcOffset_).ticks, utcOffset_}; }

void Clock::SetUtcNow(types::DateTime now) {
  // Takes off the time already run: set to 12:00:00 after 10 seconds, the start becomes 11:59:50.
  startUtc_ = {now.ticks - now.utcOffset.ticks - types::TimeSpan::FromSeconds(unscaledTime_).ticks, {}};
}

void Clock::Advance(double seconds) {
  if (!std::isfinite(seconds) || seconds < 0) {
    throw types::ArgumentOutOfRangeError("seconds", types::NumberText(seconds), "No frame takes that long");
  }
  const double scaled = seconds * timeScale_;
  unscaledTime_ += seconds;
  time_ += scaled;
  unscaledDeltaTime_ = static_cast<float>(seconds);
  deltaTime_ = static_cast<float>(scaled);
  ++frameCount_;
}

bool Clock::TakePhysicsStep() {
  // With steps of 0.02, a first frame of 0.05 gives two steps and leaves 0.01 over.
  if (physicsTime_ + fixedDeltaTime_ > time_ + Rounding) return false;
  physicsTime_ += fixedDeltaTime_;
  return true;
}

}  // namespace engine
