/*
 * Runs one case from set-up to tear-down on a device of its own. Its routine runs inside Wrapped,
 * which turns what it raises into an error, while frames are stepped by the loop in Play or by the
 * given player. Errors from the log, the routine, the time limit and the guarded stages meet in
 * Fail, which keeps the first.
 */
#include "runner/runner.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/device/device.h"
#include "runner/checks.h"
#include "types/log.h"

namespace runner {
namespace {

constexpr double FrameSeconds = 1.0 / 30;

std::string CurrentErrorText() {
  try {
    // Throws the current error again to sort it by type, so this must be called from within a
    // catch block; elsewhere it would end the program.
    throw;
  } catch (const Failure& failure) {
    return failure.detail().empty() ? failure.what()
                                    : fmt::format("{}; {}", failure.what(), failure.detail());
  } catch (const std::exception& error) {
    return error.what();
  } catch (...) {
    return "An unknown error";
  }
}

class CaseRun {
 public:
  CaseRun(const Case& played, const std::function<void(double)>& beforeFrame, const Player& player)
      : case_(played), beforeFrame_(beforeFrame), player_(player) {}

  Outcome On(const std::filesystem::path& content) {
    // The engine catches what leaves a system or a click handler, and goes on.
    const types::Log::Listening listening =
        types::Log::ListenToThisThread([this](const types::LogEntry& entry) {
          if (entry.kind == types::LogKind::Exception)
            Fail(fmt::format("An exception was logged: {}", entry.message), running_.Trail());
        });
    {
      // The block ends the device before the listening and the scenario, so an exception logged
      // while the device is destroyed still fails the case.
      engine::Device device({.content = content});
      Guarded("set-up", [&] {
        scenario_ = case_.make();
        scenario_->SetUp();
      });
      if (outcome_.HasPassed()) Play(device);
      outcome_.seconds = device.clock().unscaledTime();
      // Also runs after a failed set-up; there is no scenario only when making it raised.
      if (scenario_) Guarded("tear-down", [&] { scenario_->TearDown(); });
    }
    return outcome_;
  }

 private:
  void Play(engine::Device& device) {
    running_ = device.routines().Start(Wrapped());
    // Returns whether to go on. Once the case is over, a further call steps no frame.
    const auto step = [&] {
      if (!IsOver()) Step(device);
      return !IsOver();
    };
    if (player_)
      player_(device, step);
    else
      while (!IsTimeUp(device) && step()) continue;
    running_.Stop();
  }

  bool IsOver() const { return !outcome_.HasPassed() || hasEnded_; }

  void Step(engine::Device& device) {
    if (beforeFrame_) beforeFrame_(device.clock().unscaledTime() + FrameSeconds);
    device.Step(FrameSeconds);
  }

  // Also lets the case fail.
  bool IsTimeUp(engine::Device& device) {
    // The allowance keeps rounding in the summed thirtieths from costing an extra frame: 50'000 ms
    // are 50 s, or 1500 frames.
    if (device.clock().unscaledTime() + engine::Clock::Rounding < case_.options.timeoutMs / 1000.0)
      return false;
    Fail(fmt::format("The case did not end within {} ms", case_.options.timeoutMs), running_.Trail());
    return true;
  }

  engine::Routine Wrapped() {
    // So that the case begins within a frame, where it also goes on after each wait.
    co_await engine::NextFrame();
    try {
      co_await case_.play(*scenario_);
    } catch (...) {
      Fail(CurrentErrorText(), running_.TrailOfError());
    }
    hasEnded_ = true;
  }

  void Guarded(std::string_view stage, const std::function<void()>& work) {
    try {
      work();
    } catch (...) {
      Fail(fmt::format("The {} failed: {}", stage, CurrentErrorText()), {});
    }
  }

  void Fail(std::string error, const std::vector<engine::RoutinePlace>& trail) {
    // The first error stays, so a failing tear-down does not hide what broke the case.
    if (outcome_.error) return;
    outcome_.error = std::move(error);
    // The outermost routine is the runner's own.
    if (!trail.empty()) outcome_.trail.assign(trail.begin() + 1, trail.end());
  }

  const Case& case_;
  const std::function<void(double)>& beforeFrame_;
  const Player& player_;
  std::unique_ptr<Scenario> scenario_;
  engine::RunningRoutine running_;
  bool hasEnded_ = false;
  Outcome outcome_;
};

}  // namespace

bool Outcome::HasFailedAt(const KnownFailure& known) const {
  // An empty reason matches every error, but the step must equal a function's name in the trail.
  // An error without a trail, as Guarded reports it, therefore never matches.
  return error && error->find(known.reason) != std::string::npos &&
         std::ranges::count(trail, known.step, &engine::RoutinePlace::function) > 0;
}

std::string Outcome::Reason() const {
  std::string reason = error.value_or("");
  std::ranges::replace(reason, '\n', ' ');
  // Gives "; in " once and " > " from then on, as in "No loot; in Collect > Open:12".
  const char* separator = "; in ";
  for (const engine::RoutinePlace& place : trail) {
    reason.append(std::exchange(separator, " > ")).append(place.function);
    if (place.line != 0) reason += fmt::format(":{}", place.line);
  }
  return reason;
}

Outcome Run(const Case& played, const std::filesystem::path& content,
            const std::function<void(double)>& beforeFrame, const Player& player) {
  return CaseRun(played, beforeFrame, player).On(content);
}

}  // namespace runner
