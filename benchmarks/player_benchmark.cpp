#include <benchmark/benchmark.h>

#include <cmath>

#include "allocations.h"
#include "engine/device/device.h"
#include "walking_player.h"

namespace {

// One finger works the stick and one the touch pad; he carries a gun, and passes so many rocks.
void FrameOfWalkingAndLooking(benchmark::State& state) {
  RunningRules rules;
  WalkingPlayer player(rules);
  player.Start();
  player.Hold(Db::EObjectType::Ak47);
  for (int rock = 0; rock < state.range(0); ++rock) {
    player.Block({static_cast<float>(rock % 71 - 35) * 5 + 2, 0, static_cast<float>(rock / 71 - 3) * 5 + 2},
                 {1, 0.4f, 1});
  }

  constexpr int PadFinger = 1;
  auto& fingers = engine::Device::Current().Part<engine::Pointers>();
  types::Vector2 onPad{1400, 500};
  fingers.Press(onPad, PadFinger);
  float beat = 0;
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      beat = std::fmod(beat + 0.1f, 6.2832f);
      player.HoldStick({0.3f * std::sin(beat), 0.9f});
      onPad = {onPad.x + 16, 500 + 100 * std::sin(beat)};
      fingers.Move(onPad, PadFinger);
      rules.Step();
    }
  };
  // All intervals of survival meet within this time, so the pools have their full size after it.
  play(200 * 30);

  state.counters["allocations"] = CountAllocations([&] { play(30 * 30); });
  for (auto _ : state) play(1);
}
BENCHMARK(FrameOfWalkingAndLooking)->Arg(500)->Arg(5000)->Iterations(6000);

}  // namespace
