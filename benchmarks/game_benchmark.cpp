#include <benchmark/benchmark.h>

#include "allocations.h"
#include "composition/game_classes.h"
#include "core/generated/scheduler_context.h"
#include "core/scheduler/scheduler_extensions.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "project_root.h"

namespace {

// The real game, with all its systems, in which nothing happens but that an interval fires.
void IdleFrameOfTheGame(benchmark::State& state) {
  RegisterGameClasses();
  engine::Device device({.content = ShippedContent()});
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) device.Step();
  };
  LoadFirstScene(device);
  play(60);
  CreateIntervalAction(
      inject::SceneContext::Find("GameContext")->container()->Resolve<SchedulerContext>(), [] {}, 1);
  play(60);

  for (auto _ : state) device.Step();
  state.counters["allocations"] = CountAllocations([&] { play(300); });
}
BENCHMARK(IdleFrameOfTheGame);

}  // namespace
