#pragma once

namespace MvUtils::TimeProvider {

// The clock of the systems, in scaled game seconds. All systems of a frame read the same values: 0 before the
// first frame, and those of the last frame while the game is paused.
struct ITimeProvider {
  virtual ~ITimeProvider() = default;
  // Since the app started.
  virtual float Time() const = 0;
  virtual float DeltaTime() const = 0;
  // The length of a physics step.
  virtual float FixedDeltaTime() const = 0;
  // As it is at this very moment.
  virtual float TimeScale() const = 0;
};

}  // namespace MvUtils::TimeProvider
