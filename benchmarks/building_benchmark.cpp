/*
 * Measures one frame of the whole game while a floor is being placed. The scene is loaded and
 * played until it has settled, placement mode is switched on through the input context, and the
 * benchmark goes on only if the preview service accepts the place.
 */
#include <benchmark/benchmark.h>

#include "actions/generated/input_context.h"
#include "allocations.h"
#include "composition/game_classes.h"
#include "core/contexts.h"
#include "crafting/construction_preview_service.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "project_root.h"

namespace {

// The real game, in which the player holds a green ghost of a floor before him.
void FrameOfPlacing(benchmark::State& state) {
  RegisterGameClasses();
  engine::Device device({.content = ShippedContent()});
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) device.Step();
  };
  LoadFirstScene(device);
  play(120);
  InputContext& input = Contexts::sharedInstance().input();
  input.SetPlacementMode(Db::EObjectType::WoodenFloor, std::nullopt);
  input.CreateEntity()->AddRotateVelocity({0, 600});
  play(60);
  inject::Container& game = *inject::SceneContext::Find("GameContext")->container();
  if (!game.Resolve<Game::Models::Constructions::IConstructionPreviewService>().IsValidPlacement())
    return state.SkipWithError("The ghost is not valid");

  // The total of 60 frames, whereas the loop below times a single one.
  state.counters["allocations"] = CountAllocations([&] { play(60); });
  for (auto _ : state) device.Step();
}
BENCHMARK(FrameOfPlacing);

}  // namespace
