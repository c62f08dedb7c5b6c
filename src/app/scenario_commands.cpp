#include "scenario_commands.h"

#include <fmt/format.h>

#include <cstdio>

#include "runner/runner.h"
#include "terminal_log.h"
#include "types/errors.h"

namespace {

bool IsAskedFor(const runner::Case& candidate, const Options& options) {
  if (options.scenarios == Options::Scenarios::RunMarked) return candidate.options.isMarked;
  return candidate.FullName().find(options.scenarioText) != std::string::npos;
}

runner::Outcome RunWithLog(const runner::Case& played, const Options& options) {
  TerminalLog log;
  return runner::Run(played, options.content, [&](double seconds) { log.SetTime(seconds); });
}

}  // namespace

void ListScenarios() {
  for (const runner::Case& listed : runner::AllCases())
    fmt::print("{}{}\n", listed.FullName(), listed.options.isMarked ? "" : " (not marked)");
}

bool RunScenarios(const Options& options, const std::function<bool()>& isInterrupted) {
  std::vector<runner::Case> cases = runner::AllCases();
  std::erase_if(cases, [&](const runner::Case& candidate) { return !IsAskedFor(candidate, options); });
  if (cases.size() > 1)
    std::erase_if(cases, [](const runner::Case& candidate) { return candidate.options.isEndless; });
  if (cases.empty())
    throw types::ArgumentError(
        fmt::format("There is no case whose name contains \"{}\"", options.scenarioText));

  const bool showsLog = options.scenarios == Options::Scenarios::RunNamed && cases.size() == 1;
  std::size_t passed = 0;
  std::size_t failed = 0;
  for (const runner::Case& played : cases) {
    if (isInterrupted()) break;
    const runner::Outcome outcome =
        showsLog ? RunWithLog(played, options) : runner::Run(played, options.content);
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
  return passed == cases.size();
}
