#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <random>
#include <thread>

#include "composition/game_classes.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "options.h"
#include "rx/scheduler.h"
#include "terminal_log.h"
#include "web/curl_transport.h"

namespace {

volatile std::sig_atomic_t interrupted = 0;

engine::DeviceSettings SettingsFor(const Options& options) {
  engine::DeviceSettings settings;
  settings.content = options.content;
  settings.persistentData = options.saves;
  // Nothing could keep pace with a clock that runs as fast as it can.
  settings.hasThreads = !options.seconds;
  settings.seed = options.seed ? *options.seed : std::random_device{}();
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  settings.startUtc = types::DateTime::FromUnixMilliseconds(
      std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
  return settings;
}

bool IsInMenuOrGame() {
  return std::ranges::any_of(std::array{"GameContext", "MenuContext"}, [](const char* name) {
    const inject::SceneContext* context = inject::SceneContext::Find(name);
    return context && context->container();
  });
}

// Steps frames until the game or the player ends it, or until there is nothing to play.
void Play(engine::Device& device, const engine::SceneChange& firstScene, std::optional<double> seconds,
          TerminalLog& log) {
  bool hasBegun = false;
  auto nextFrame = std::chrono::steady_clock::now();
  while (!interrupted && !device.HasQuit() && !firstScene.HasFailed() &&
         !(seconds && device.clock().unscaledTime() + rx::kTimeRounding >= *seconds)) {
    const double frameSeconds = 1.0 / device.clock().targetFrameRate();
    log.SetTime(device.clock().unscaledTime() + frameSeconds);
    device.Step(frameSeconds);
    hasBegun = hasBegun || IsInMenuOrGame();
    // Without the project's services nobody would ever load another scene.
    if (!hasBegun && firstScene.IsDone() && !inject::ProjectContext::Find()) break;
    if (seconds) continue;
    nextFrame += std::chrono::duration_cast<std::chrono::steady_clock::duration>(
        std::chrono::duration<double>(frameSeconds));
    std::this_thread::sleep_until(nextFrame);
  }
  if (!hasBegun && !interrupted)
    types::Log::Error("The game never began: neither it nor the menu was reached");
}

void Run(const Options& options, TerminalLog& log) {
  if (!std::filesystem::is_directory(options.content))
    throw types::ArgumentError("There is no content folder " + options.content.string());
  RegisterGameClasses();
  engine::Device device(SettingsFor(options));
  if (!options.seconds) device.Part<web::Network>().Use<web::CurlTransport>();
  const std::vector<std::string> mistakes = device.resources().LoadAll();
  for (const std::string& mistake : mistakes) types::Log::Error(mistake);
  if (mistakes.empty()) Play(device, *LoadFirstScene(device), options.seconds, log);
}

}  // namespace

int main(int count, char** arguments) {
  std::signal(SIGINT, [](int) { interrupted = 1; });
  std::signal(SIGTERM, [](int) { interrupted = 1; });
  try {
    const Options options = ParseOptions(count, arguments);
    if (options.help) {
      fmt::print("{}", usage);
      return 0;
    }
    TerminalLog log;
    Run(options, log);
    return log.HasErrors() ? 1 : 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
  }
}
