#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <random>
#include <thread>

#include "app/scene_start.h"
#include "by_hand.h"
#include "composition/game_classes.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "line_reader.h"
#include "options.h"
#include "own_phone.h"
#include "rx/scheduler.h"
#include "scenario_commands.h"
#include "scenarios/module.h"
#include "terminal_log.h"
#include "touch_screen/finger.h"
#include "web/curl_transport.h"

namespace {

volatile std::sig_atomic_t interrupted = 0;

engine::DeviceSettings SettingsFor(const Options& options) {
  engine::DeviceSettings settings;
  settings.content = options.content;
  settings.persistentData = options.saves;
  // Nothing could keep pace with a clock that runs as fast as it can.
  settings.hasThreads = options.IsRealTime();
  settings.seed = options.seed ? *options.seed : std::random_device{}();
  // A run that is to be repeated begins at the device's fixed date: logs and saves tell the time.
  if (options.seed && !options.IsRealTime()) return settings;
  settings.startUtc = MachineTime();
  if (options.IsRealTime()) TakePlaceOfMachine(settings);
  return settings;
}

// Two games on the same saves would undo each other. The lock ends with the process.
void LockSaves(const std::filesystem::path& saves) {
  std::filesystem::create_directories(saves);
  const int folder = open(saves.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder >= 0 && flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    throw types::InvalidOperationError(
        fmt::format("Another game, running or stopped, uses the folder {}: end it first", saves.string()));
  }
}

// Gives the game its frames, in real time or as fast as the machine can.
class Frames {
 public:
  Frames(engine::Device& device, const Options& options, TerminalLog& log)
      : device_(device), options_(options), log_(log), start_(device, options.scene) {}

  bool HasBegun() const { return start_.HasBegun(); }

  // False, and no frame, once the game or the player has ended it, or when there is nothing to play.
  bool Step() {
    if (IsOver()) return false;
    const double frameSeconds = 1.0 / device_.clock().targetFrameRate();
    log_.SetTime(device_.clock().unscaledTime() + frameSeconds);
    device_.Step(frameSeconds);
    log_.Flush();
    start_.Watch();
    if (log_.HasErrors()) WatchForDeadEnd();
    if (options_.IsRealTime()) {
      realTime_.WaitFor(frameSeconds);
      // The machine may have slept, or its clock may have been set.
      device_.clock().SetUtcNow(MachineTime());
    }
    return true;
  }

 private:
  // An error may leave the game behind its splash screen or its loading window for good.
  void WatchForDeadEnd() {
    // Longer than a sound game makes anybody wait, which is 20 seconds, for an ad.
    constexpr int LongestSeconds = 30;
    const double now = device_.clock().unscaledTime();
    if (now < nextLook_) return;
    nextLook_ = now + 1;
    secondsWithoutControls_ =
        touch_screen::Look(device_).Reachable().empty() ? secondsWithoutControls_ + 1 : 0;
    isAtDeadEnd_ = secondsWithoutControls_ > LongestSeconds;
    if (isAtDeadEnd_) types::Log::Error("The game cannot go on: it shows nothing to touch");
  }

  bool IsOver() const {
    const bool isTimeUp =
        options_.seconds && device_.clock().unscaledTime() + rx::TimeRounding >= *options_.seconds;
    return interrupted || device_.HasQuit() || start_.HasFailed() || isTimeUp || isAtDeadEnd_;
  }

  engine::Device& device_;
  const Options& options_;
  TerminalLog& log_;
  SceneStart start_;
  double nextLook_ = 0;
  int secondsWithoutControls_ = 0;
  bool isAtDeadEnd_ = false;
  RealTime realTime_;
};

std::optional<std::string> ReadLine(std::istream& script) {
  std::string line;
  return std::getline(script, line) ? std::optional(line) : std::nullopt;
}

// The game stands still until it is typed.
std::optional<std::string> WaitForLine(LineReader& terminal) {
  while (!interrupted) {
    terminal.Listen();
    if (auto line = terminal.Next()) return line;
    if (terminal.HasEnded()) break;
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  return std::nullopt;
}

void PlayScript(engine::Device& device, Frames& frames, std::istream& script) {
  constexpr double LongestStartSeconds = 60;
  while (!frames.HasBegun()) {
    if (!frames.Step() || device.clock().unscaledTime() > LongestStartSeconds) return;
  }

  bool goesOn = true;
  touch_screen::Finger finger(device, [&] { return goesOn = frames.Step(); });
  const bool isTyped = &script == &std::cin && isatty(STDIN_FILENO);
  LineReader terminal;
  for (int number = 1; goesOn; ++number) {
    const auto line = isTyped ? WaitForLine(terminal) : ReadLine(script);
    if (!line) break;
    if (!line->empty()) Say(fmt::format("> {}\n", *line));
    try {
      Say(finger.Do(*line));
    } catch (const touch_screen::Nonsense& nonsense) {
      throw types::ArgumentError(fmt::format("Line {} of the script: {}.", number, nonsense.what()));
    }
  }
  const bool hasFailed = script.bad() || (&script == &std::cin && std::ferror(stdin));
  if (hasFailed && !interrupted) throw types::ArgumentError("The script cannot be read to its end");
}

void Run(const Options& options, TerminalLog& log) {
  std::ifstream scriptFile;
  if (options.script && *options.script != "-") {
    scriptFile.open(*options.script);
    if (!scriptFile || std::filesystem::is_directory(*options.script))
      throw types::ArgumentError("The script " + options.script->string() + " cannot be read");
  }

  LockSaves(options.saves);
  engine::Device device(SettingsFor(options));
  if (options.IsRealTime()) device.Part<web::Network>().Use<web::CurlTransport>();
  if (options.IsRealTime() && !options.seed) TakeIdOfSaves(device);
  const std::vector<std::string> mistakes = device.resources().LoadAll();
  for (const std::string& mistake : mistakes) types::Log::Error(mistake);
  if (!mistakes.empty()) return;

  Frames frames(device, options, log);
  if (options.script)
    PlayScript(device, frames, scriptFile.is_open() ? scriptFile : std::cin);
  else if (options.IsRealTime())
    PlayByHand(device, [&] { return frames.Step(); });
  else
    while (frames.Step()) continue;
  if (!frames.HasBegun() && !interrupted)
    types::Log::Error("The game never began: its scenes did not finish loading");
}

}  // namespace

int main(int count, char** arguments) {
  // Not restarting what it breaks into, so that it also ends the wait for a script's next line.
  struct sigaction interrupt {};
  interrupt.sa_handler = [](int) { interrupted = 1; };
  sigaction(SIGINT, &interrupt, nullptr);
  sigaction(SIGTERM, &interrupt, nullptr);
  // A file that may not grow any more is an error to be told, not the end.
  std::signal(SIGXFSZ, SIG_IGN);
  try {
    const Options options = ParseOptions(count, arguments);
    if (options.help) {
      fmt::print("{}", Usage());
      return 0;
    }
    if (options.scenarios == Options::Scenarios::List) {
      ListScenarios();
      return 0;
    }
    if (!std::filesystem::is_directory(options.content))
      throw types::ArgumentError("There is no content folder " + options.content.string());
    RegisterGameClasses();
    Modules::Scenarios::RegisterClasses();
    if (options.scenarios != Options::Scenarios::Nothing)
      return RunScenarios(options, [] { return interrupted != 0; }) ? 0 : 1;
    TerminalLog log;
    Run(options, log);
    if (std::ferror(stdout)) fmt::print(stderr, "Not all that the game has told could be written\n");
    return log.HasErrors() || std::ferror(stdout) ? 1 : 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
  }
}
