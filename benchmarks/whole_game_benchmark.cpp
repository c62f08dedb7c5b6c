// The whole game under a load that no player meets: how fast it runs, where its time goes, how it grows.

#include <fmt/format.h>
#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <span>

#include "allocations.h"
#include "crowded_village.h"
#include "engine/device/device.h"
#include "frame_profile.h"
#include "ratio.h"

namespace {

using Core::Models::MatchMode::EMatchMode;
using Setting = CrowdedVillage::Setting;

// Until the ground is baked, and the pools and lists have about their size.
constexpr int WarmSeconds = 60;

// A run in which the player stood about or the crowd melted away measures nothing, and fails.
void TellDeeds(benchmark::State& state, const Setting& setting, CrowdedVillage& village) {
  // Takes the deeds since the previous TakeDeeds; both benchmarks make such a call after warming
  // up and drop its result.
  const CrowdedVillage::Deeds deeds = village.TakeDeeds();
  // 300 played seconds are 5 minutes, so the limits below become 150 metres, 50 blows from each
  // side and 5 kills.
  const double minutes = deeds.frames / (60.0 * CrowdedVillage::FramesPerSecond);
  // Both figures are summed over the frames, so dividing by the frames gives the mean number in a
  // frame.
  const double living = deeds.living / deeds.frames, near = deeds.near / deeds.frames;
  const int objects = village.CountObjects();
  state.counters["objects"] = objects;
  state.counters["enemies"] = living;
  state.counters["enemies near"] = near;
  state.counters["metres"] = deeds.metres;
  state.counters["blows"] = deeds.blows;
  state.counters["enemies' blows"] = deeds.enemyBlows;
  state.counters["kills"] = deeds.kills;

  // The message lists the counters that are set at the time, so they are all filled in before the
  // first call.
  const auto require = [&](bool holds, const char* lack) {
    if (holds) return;
    std::string figures;
    for (const auto& [name, counter] : state.counters)
      figures += fmt::format(" {}={:g}", name, counter.value);
    throw types::InvalidOperationError(fmt::format("The benchmark has played with {}:{}", lack, figures));
  };
  require(objects >= CrowdedVillage::Objects, "too few objects");
  require(deeds.metres >= 30 * minutes, "too little walking");
  // A sandbox is asked only for its objects and the walking, not for enemies or fighting.
  if (setting.mode == EMatchMode::Sandbox) return;
  // The mean may lie a tenth of an enemy below the full number: in 1,000 frames, one enemy may be
  // missing for 100 of them.
  require(living >= CrowdedVillage::Enemies - 0.1, "too few enemies");
  require(near >= CrowdedVillage::Enemies / 2, "too few enemies near the player");
  // With the house shut, the enemies must still be there and near, but no blows or kills are asked
  // for.
  if (setting.ground == CrowdedVillage::Ground::ShutHouse) return;
  require(deeds.blows >= 10 * minutes && deeds.enemyBlows >= 10 * minutes, "too few blows");
  require(deeds.kills >= minutes, "too few kills");
}

// Shows the first five shares in the order in which they come, under the total of all shares. The
// list must hold at least five, as first(5) requires it.
std::string FirstFive(const char* title, const std::vector<FrameProfile::Share>& shares) {
  double all = 0;
  for (const FrameProfile::Share& share : shares) all += share.seconds;
  std::string text = fmt::format("\n  {:<44}{:7.1f} us", title, all * 1e6);
  for (const FrameProfile::Share& share : std::span(shares).first(5)) {
    text += fmt::format("\n    {:<42}{:7.1f} us {:6.2f} allocations", share.name, share.seconds * 1e6,
                        share.allocations);
  }
  // Looked for among all shares, since the one that allocates most need not be one of the five
  // above.
  const FrameProfile::Share most = std::ranges::max(shares, {}, &FrameProfile::Share::allocations);
  return text + fmt::format("\n    most allocations: {}, {:.2f}", most.name, most.allocations);
}

// Five minutes are timed, and five more profiled. The time of the benchmark is that of the mean frame.
void FrameOfTheCrowdedVillage(benchmark::State& state, const Setting& setting) {
  constexpr int Seconds = 300;
  CrowdedVillage village(setting);
  village.Play(WarmSeconds);
  village.TakeDeeds();

  std::vector<double> frames;
  double seconds = 0, allocations = 0;
  // OneMeanFrame sets a single iteration, so this body runs once and the time that it sets is the
  // mean of all its frames.
  for (auto _ : state) {
    // The callback takes the device's step upon itself, so that only the step lies between the
    // clock readings and not the rest of what Play does.
    village.Play(Seconds, [&] {
      const double start = ThreadSeconds();
      allocations += CountAllocations([&] { village.device().Step(); });
      // The clock is read before the list grows, so that growth is not part of the frame's time.
      // emplace_back returns the new element, which is added to the sum.
      seconds += frames.emplace_back(ThreadSeconds() - start);
    });
    state.SetIterationTime(seconds / static_cast<double>(frames.size()));
  }
  std::ranges::sort(frames);
  // If 300 played seconds take 30 seconds of this thread's time, this gives 10.
  state.counters["times real time"] = Seconds / seconds;
  state.counters["worst ms"] = frames.back() * 1e3;
  // The frames are sorted by now. Of 9,000 frames this picks index 8,910, which leaves 89 at or
  // above it.
  state.counters["99% within ms"] = frames[frames.size() * 99 / 100] * 1e3;
  state.counters["allocations"] = allocations / static_cast<double>(frames.size());
  // Told before the profiled minutes, so that their deeds do not mix with those of the timed ones.
  TellDeeds(state, setting, village);

  // Profiling has a run of its own, so its cost does not enter the times above.
  FrameProfile profile(village.device(), village.loop());
  village.Play(Seconds, [&] { profile.Step(); });
  state.SetLabel(FirstFive("systems", profile.Systems()) + FirstFive("outside them", profile.Moments()) +
                 "\n ");
}

struct Megabytes {
  double heap, resident;

  static Megabytes InUse() {
    const auto heap = mallinfo2();
    double pages = 0, residentPages = 0;
    // The first two fields of statm are the total and the resident size in pages; the first is
    // read only to reach the second. 25,000 pages of 4,096 bytes make 102.4 MB.
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    // Large blocks that malloc maps on their own are not part of uordblks, so hblkhd is added.
    return {static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6, residentPages * getpagesize() / 1e6};
  }
};

void HourInTheCrowdedVillage(benchmark::State& state, const Setting& setting) {
  CrowdedVillage village(setting);
  village.Play(WarmSeconds);
  village.TakeDeeds();
  // What earlier benchmarks have freed would hide the growth of the resident size.
  malloc_trim(0);
  const Megabytes before = Megabytes::InUse();
  // Once sets a single iteration, so one hour is played, and the growth below is that of this
  // hour.
  for (auto _ : state) village.Play(3600);
  const Megabytes after = Megabytes::InUse();
  state.counters["heap MB"] = after.heap;
  state.counters["heap growth MB"] = after.heap - before.heap;
  state.counters["resident growth MB"] = after.resident - before.resident;
  TellDeeds(state, setting, village);
}

// The body plays for minutes by itself, so it runs once, and the reported time is the one that it
// sets by hand.
void OneMeanFrame(benchmark::internal::Benchmark* run) {
  run->UseManualTime()->Iterations(1)->Unit(benchmark::kMicrosecond);
}
// Without manual time, the library reports its own time for the whole hour of play.
void Once(benchmark::internal::Benchmark* run) { run->Iterations(1)->Unit(benchmark::kSecond); }

constexpr Setting WithRifle{.weapon = Db::EObjectType::Ak47};

BENCHMARK_CAPTURE(FrameOfTheCrowdedVillage, Bat, Setting{})->Apply(OneMeanFrame);
BENCHMARK_CAPTURE(FrameOfTheCrowdedVillage, Rifle, WithRifle)->Apply(OneMeanFrame);
BENCHMARK_CAPTURE(FrameOfTheCrowdedVillage, Besieged, Setting{.ground = CrowdedVillage::Ground::ShutHouse})
    ->Apply(OneMeanFrame);
BENCHMARK_CAPTURE(HourInTheCrowdedVillage, Regular, WithRifle)->Apply(Once);
BENCHMARK_CAPTURE(HourInTheCrowdedVillage, Sandbox, Setting{.mode = EMatchMode::Sandbox})->Apply(Once);

}  // namespace
