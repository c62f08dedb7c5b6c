/*
 * Lists the cases of the scenarios and runs those that the options ask for. RunScenarios lets
 * AskedFor choose, runs the chosen cases one after another, and prints a line for each as it ends
 * and the sums at last. A single case asked for by its name goes through RunWithLog, which listens
 * to the log meanwhile and leaves an endless case to the person at the terminal.
 */
#include "scenario_commands.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>

#include "by_hand.h"
#include "engine/device/device.h"
#include "runner/runner.h"
#include "terminal_log.h"
#include "types/errors.h"

namespace {

std::vector<runner::Case> AskedFor(const Options& options) {
  std::vector<runner::Case> cases = runner::AllCases();
  if (options.scenarios == Options::Scenarios::RunMarked) {
    std::erase_if(cases, [](const runner::Case& candidate) { return !candidate.options.isMarked; });
    return cases;
  }
  // A whole name may be a part of others.
  const auto named = std::ranges::find(cases, options.scenarioText, &runner::Case::FullName);
  // Given the cases A.Run and A.RunFast, "A.Run" means the first alone, and "A.Ru" means both.
  // Upper and lower case differ.
  if (named != cases.end()) return {*named};
  std::erase_if(cases, [&](const runner::Case& candidate) {
    return candidate.FullName().find(options.scenarioText) == std::string::npos;
  });
  return cases;
}

// An endless case is there for a person to play in.
runner::Outcome RunWithLog(const runner::Case& played, const Options& options,
                           const std::function<bool()>& isInterrupted) {
  // Has to live through the whole run, because the callbacks below refer to it.
  TerminalLog log;
  const auto setTime = [&](double seconds) { log.SetTime(seconds); };
  if (!played.options.isEndless) return runner::Run(played, options.content, setTime);
  return runner::Run(played, options.content, setTime, [&](engine::Device& device, const auto& step) {
    RealTime realTime;
    PlayByHand(device, [&] {
      // The order counts: after an interruption or once the game has quit, no further frame is
      // run.
      if (isInterrupted() || device.HasQuit() || !step()) return false;
      log.Flush();
      realTime.WaitFor(device.clock().unscaledDeltaTime());
      return true;
    });
  });
}

}  // namespace

void ListScenarios() {
  for (const runner::Case& listed : runner::AllCases())
    fmt::print("{}{}\n", listed.FullName(), listed.options.isMarked ? "" : " (not marked)");
}

bool RunScenarios(const Options& options, const std::function<bool()>& isInterrupted) {
  std::vector<runner::Case> cases = AskedFor(options);
  // Among several cases an endless one would keep the rest waiting, so it stays only when it is
  // the sole one.
  if (cases.size() > 1)
    std::erase_if(cases, [](const runner::Case& candidate) { return candidate.options.isEndless; });
  if (cases.empty())
    throw types::ArgumentError(
        fmt::format("There is no case whose name contains \"{}\"", options.scenarioText));

  // Counted after the endless cases are gone: a text that fits one ordinary and one endless case
  // still shows the log of the ordinary one.
  const bool showsLog = options.scenarios == Options::Scenarios::RunNamed && cases.size() == 1;
  std::size_t passed = 0;
  std::size_t failed = 0;
  for (const runner::Case& played : cases) {
    if (isInterrupted()) break;
    const runner::Outcome outcome =
        showsLog ? RunWithLog(played, options, isInterrupted) : runner::Run(played, options.content);
    if (outcome.HasPassed()) {
      ++passed;
      fmt::print("passed {} ({:.1f} s)\n", played.FullName(), outcome.seconds);
    } else {
      ++failed;
      fmt::print("FAILED {}: {} ({:.1f} s)\n", played.FullName(), outcome.Reason(), outcome.seconds);
    }
    std::fflush(stdout);
  }
  fmt::print("{} passed, {} failed\n", passed, failed);
  // An interruption leaves cases that did not run, so the result is then false even if none
  // failed.
  return passed == cases.size();
}
