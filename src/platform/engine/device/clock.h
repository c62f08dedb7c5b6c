#pragma once

#include <cstdint>

#include "types/date_time.h"

namespace engine {

// Game time and wall time of a device. Everything advances with the frames; nothing reads the machine's
// clock.
class Clock {
 public:
  // Sums of frame lengths fall short of round numbers by less than this.
  static constexpr double Rounding = 1e-6;

  // Scaled seconds since the start, and those of this frame.
  double time() const { return time_; }
  float deltaTime() const { return deltaTime_; }
  float unscaledDeltaTime() const { return unscaledDeltaTime_; }
  double unscaledTime() const { return unscaledTime_; }
  double realtimeSinceStartup() const { return unscaledTime_; }
  // The length of one physics step, above 0.
  float fixedDeltaTime() const { return fixedDeltaTime_; }
  void fixedDeltaTime(float seconds);
  // 0 or more. A change counts from the next frame on.
  float timeScale() const { return timeScale_; }
  void timeScale(float scale);
  std::int64_t frameCount() const { return frameCount_; }
  // How many frames a second the game asks of whoever steps the device.
  int targetFrameRate() const { return targetFrameRate_; }
  void targetFrameRate(int rate) { targetFrameRate_ = rate; }

  types::DateTime UtcNow() const;
  // What a wall clock on the spot shows.
  types::DateTime Now() const;
  // Sets the wall clock; it runs on from there.
  void SetUtcNow(types::DateTime now);
  types::TimeSpan utcOffset() const { return utcOffset_; }
  void utcOffset(types::TimeSpan offset) { utcOffset_ = offset; }

 private:
  friend class FrameLoop;

  // Begins a frame.
  void Advance(double seconds);
  // Whether a further physics step fits into the time so far; takes it.
  bool TakePhysicsStep();

  double time_ = 0;
  double physicsTime_ = 0;
  double unscaledTime_ = 0;
  float deltaTime_ = 0;
  float unscaledDeltaTime_ = 0;
  float fixedDeltaTime_ = 0.02f;
  float timeScale_ = 1;
  std::int64_t frameCount_ = 0;
  int targetFrameRate_ = 30;
  types::DateTime startUtc_;
  types::TimeSpan utcOffset_;
};

}  // namespace engine
