// A player who does anything. docs/random_play.md tells how to make him play longer.

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <csignal>
#include <cstdlib>

#include "composition/game_classes.h"
#include "core/models/match_mode.h"
#include "fate.h"
#include "inject/container.h"
#include "io/files.h"
#include "project_root.h"
#include "scenarios/harness/fresh_process.h"
#include "temporary_folder.h"
#include "watch.h"

// So that what the sanitizers find ends in the signal that tells the last touches.
extern "C" const char* __asan_default_options() { return "abort_on_error=1"; }
extern "C" const char* __ubsan_default_options() { return "abort_on_error=1:print_stacktrace=1"; }

namespace random_play {
namespace {

// By their paths below the folder.
using Files = std::map<std::filesystem::path, std::vector<std::byte>>;

// Relative paths make the results equal for equal contents in different folders, which the test
// with the repeated seed relies on.
Files ReadFiles(const std::filesystem::path& folder) {
  Files files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) files[entry.path().lexically_relative(folder)] = io::ReadBytes(entry.path());
  }
  return files;
}

// One phone, from its first start on.
class Playthrough {
 public:
  explicit Playthrough(int seed) : seed_(seed), stage_(seed) {
    RegisterGameClasses();
    // A signal handler gets no object, so TellAndDie finds this one here. One slot means one
    // Playthrough at a time.
    running_ = this;
    std::signal(SIGABRT, TellAndDie);
#ifndef __SANITIZE_ADDRESS__
    // AddressSanitizer handles this signal itself and, with abort_on_error, ends in SIGABRT.
    std::signal(SIGSEGV, TellAndDie);
#endif
  }
  ~Playthrough() { running_ = nullptr; }

  // Until the first fault.
  testing::AssertionResult Play(double minutes) {
    try {
      while (stage_.seconds < minutes * 60 && watch_.fault().empty()) PlayUntilRestart(minutes * 60);
    } catch (...) {
      types::Log::CurrentException("outside a frame");
    }
    // Takes the device down before the fault is read, so that what it logs on its way out still
    // counts.
    stage_.device.reset();
    return watch_.fault().empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << Report();
  }

  const Tally& tally() const { return stage_.tally; }
  std::size_t logHash() const { return watch_.logHash(); }
  Files files() const { return ReadFiles(saves_.path()); }

 private:
  void PlayUntilRestart(double end) {
    const FreshProcess process;
    // Each start finds the same folder and goes on from the time at which the last run ended. Its
    // seed comes from the dice, so that the playthrough's one seed settles this too.
    engine::Device& device = stage_.device.emplace(engine::DeviceSettings{.content = ShippedContent(),
                                                                          .persistentData = saves_.path(),
                                                                          .seed = stage_.dice.Seed(),
                                                                          .startUtc = now_});
    PreparePhone(stage_);
    LoadFirstScene(device);

    Hands hands(stage_);
    // Most runs of the app are short, for the sake of the restarts; some have the time to build a house.
    const double restart =
        stage_.seconds + stage_.dice.Between(0.0f, stage_.dice.Chance(0.2f) ? 900.0f : 120.0f);
    const bool waitsForSave = stage_.dice.Chance(0.5f);
    // Past the restart time, about half of the runs go on until a save is under way, so that the
    // restart falls into it. The end of the playthrough, a quit or a fault still stops them.
    const auto isOver = [&] { return stage_.seconds >= restart && (!waitsForSave || watch_.IsSaving()); };
    while (stage_.seconds < end && !isOver() && !device.HasQuit()) {
      LetFateAct(stage_, hands);
      hands.Move();
      const double frame = stage_.dice.Chance(0.01f) ? stage_.dice.Between(0.0f, 0.3f) : 1.0 / 30;
      device.Step(frame);
      stage_.seconds += frame;
      // Has to come after the step and before the mode and the watch, which read the layers. Fate
      // and hands see the same state before the next step.
      stage_.Refresh();
      ChooseFirstMode();
      watch_.Look(hands);
      if (!watch_.fault().empty())
        return stage_.Note(
            fmt::format("the screen, with {} and {}:\n{}", fmt::join(stage_.game.windows, " < "),
                        fmt::join(stage_.project.windows, " < "), touch_screen::Look(device).ToString()));
    }
    now_ = device.clock().UtcNow();
    if (stage_.seconds < end) stage_.Count(watch_.IsSaving() ? "restarts in mid-save" : "restarts");
    if (device.HasQuit() || stage_.dice.Chance(0.5f)) return stage_.device.reset();
    Kill();
  }

  // Chance takes many minutes to find the sandbox, so every other seed begins there.
  void ChooseFirstMode() {
    using namespace Core::Models::MatchMode;
    // The flag is set only once the project is there, so the choice is made once and later starts
    // keep what they find. Of the usual seeds 1 and 2, only 2 is sent to the sandbox.
    if (!stage_.project || std::exchange(hasChosenMode_, true)) return;
    if (seed_ % 2 == 0) stage_.project->Resolve<IMatchModeService>().SetMode(EMatchMode::Sandbox);
  }

  // Nothing that the app does on its way out reaches the disk.
  void Kill() {
    stage_.Note("the app is killed");
    const Files before = files();
    stage_.device.reset();
    // Files that appeared during the shutdown must go too; writing the old ones back would leave
    // them in place.
    for (const auto& [path, bytes] : files()) io::DeleteFile(saves_.path() / path);
    for (const auto& [path, bytes] : before) io::WriteBytes(saves_.path() / path, bytes);
  }

  std::string Report() const {
    return fmt::format("{}\nSeed {} fails after {:.2f} s. {}\n", fmt::join(stage_.trail, "\n"), seed_,
                       stage_.seconds, watch_.fault());
  }

  static void TellAndDie(int signal) {
    // With the default action back, the raise below ends the process with the same signal instead
    // of calling this again.
    std::signal(signal, SIG_DFL);
    if (running_) fmt::print(stderr, "{}", running_->Report());
    std::raise(signal);
  }

  static inline const Playthrough* running_ = nullptr;

  int seed_;
  bool hasChosenMode_ = false;
  TemporaryFolder saves_;
  types::DateTime now_ = engine::DeviceSettings{}.startUtc;
  // Members are destroyed in reverse order: first watch_, which refers to the stage, then the
  // stage with its device, and only later the folder of the saves.
  Stage stage_;
  Watch watch_{stage_};
};

double Setting(const char* name, double usual) {
  const char* const text = std::getenv(name);
  return text ? std::stod(text) : usual;
}

TEST(APlayerWhoDoesAnything, BreaksNothing) {
  const int first = static_cast<int>(Setting("RANDOM_PLAY_FIRST_SEED", 1));
  const int seeds = static_cast<int>(Setting("RANDOM_PLAY_SEEDS", 2));
  const double minutes = Setting("RANDOM_PLAY_MINUTES", 4);

  Tally tally;
  for (int seed = first; seed < first + seeds; ++seed) {
    Playthrough playthrough(seed);
    // EXPECT, not ASSERT, so that the remaining seeds still play after a fault.
    EXPECT_TRUE(playthrough.Play(minutes));
    for (const auto& [what, count] : playthrough.tally()) tally[what] += count;
  }

  std::vector<std::string> counts;
  for (const auto& [what, count] : tally) counts.push_back(fmt::format("{} {}", what, count));
  fmt::print("{} seeds of {} minutes from seed {} on: {}\n", seeds, minutes, first, fmt::join(counts, ", "));

  // A player who gets nowhere breaks nothing either. Less than the usual run may miss these by chance.
  if (seeds < 2 || minutes < 4) return;
  // A thing that has not happened has no key yet; the lookup adds it as 0, and the check fails.
  for (const char* what : {"regular games", "games in the sandbox", "deaths", "ads failed", "saves read"})
    EXPECT_GT(tally[what], 0) << "The run had no " << what;
}

TEST(APlayerWhoDoesAnything, DoesTheSameAgainWithTheSameSeed) {
  const auto play = [] {
    Playthrough playthrough(1001);
    EXPECT_TRUE(playthrough.Play(0.5));
    return std::pair(playthrough.logHash(), playthrough.files());
  };
  // Each call ends its playthrough before the other starts. The hash takes in the log messages in
  // their order, so two runs whose logs differ fail even if they leave the same files.
  EXPECT_TRUE(play() == play());
}

}  // namespace
}  // namespace random_play
