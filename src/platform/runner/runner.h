#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "runner/cases.h"

namespace engine {
class Device;
}

namespace runner {

struct Outcome {
  // What ended the case, if it failed.
  std::optional<std::string> error;
  // The routines that were under way then, from the case down to its innermost step.
  std::vector<engine::RoutinePlace> trail;
  // On the device's clock, whatever its scale.
  double seconds = 0;

  bool HasPassed() const { return !error; }
  bool HasFailedAt(const KnownFailure& known) const;
  // In one line: the error, then each routine with the line of its latest wait.
  std::string Reason() const;
};

// Somebody who plays within a case: each call of "step" is a frame, and gives false once the case has ended.
// The case ends with him at the latest.
using Player = std::function<void(engine::Device&, const std::function<bool()>& step)>;

// Plays a case as fast as the machine can, on a new device that does the same every time: an empty data
// folder of its own, a fixed seed, no threads, no real network. The case fails by an error that leaves its
// set-up, its routine or its tear-down, by an exception in the log, or by its time-out; the first of these
// counts. With a player it goes on for as long as he likes.
//
// The callback is told, before each frame, what the device's clock will show in it.
Outcome Run(const Case& played, const std::filesystem::path& content,
            const std::function<void(double seconds)>& beforeFrame = nullptr, const Player& player = nullptr);

}  // namespace runner
