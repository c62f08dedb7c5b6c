/*
 * Times frames in which the player circles through the village scenery while the sky, clock,
 * weather and debug systems run. The set-up names the systems and services, fakes the buttons,
 * starts the rules and gives the player and the sun bare objects. One full round then warms the
 * world up, two more are counted for allocations, and the loop times single frames.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "allocations.h"
#include "composition/helpers_installer.h"
#include "game_model/generated/game_context.h"
#include "presentation/cameras/scene_cameras.h"
#include "ui/interact_buttons.h"
#include "village_scenery.h"
#include "world/generated/fps_component.h"
#include "world/generated/match_context.h"
#include "world/match/registration.h"
#include "world/module.h"
#include "world/weather/registration.h"

namespace {

// Fills the place of the interface's buttons, which this benchmark does not press.
struct NoButtons final : IInteractButtons {
  void Interact() override {}
  void OpenInventory() override {}
  void OpenCraft() override {}
};

// The player runs rounds through the meadows of the village while the clock, the weather and the tools for
// developers run.
void FrameOfWalkingThroughGrass(benchmark::State& state) {
  using namespace Modules::World;
  RunningRules rules;
  rules.isDebug = true;
  UseVillageScenery(rules);
  rules.Use(Match::RegisterMatchSystems, Weather::RegisterClockSystems, Weather::RegisterTemperatureSystems,
            Weather::RegisterRainSystems, Weather::RegisterSunSystems, RegisterDebugSystems,
            Match::BindSkyService, Match::BindFpsService, Weather::BindDebuffFactory,
            Weather::BindRainService, DiUtil::Installers::HelpersInstaller::Install,
            [](inject::Container& container) {
              container.Bind<Game::Models::Camera::Impl::PlayerCameraHolder>().Single();
            });
  rules.Fake<IInteractButtons>(std::make_shared<NoButtons>());
  rules.Start();
  engine::SceneObject& player = LinkBarePlayer(rules);
  // The sun's entity is dereferenced unchecked, so this has to come after Start.
  GameEntity& sun = *rules.contexts().game().sunEntity();
  sun.AddLink(nullptr);
  sun.AddTransform(engine::SceneObject::Create("Sun"));

  constexpr int RoundFrames = 1500;
  float angle = 0;
  const auto walk = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      // 1,500 steps make one full turn. On a circle of radius 40, that is about 251 metres a
      // round, or 0.17 a frame.
      angle += 6.2832f / RoundFrames;
      player.position({-25 + 40 * std::cos(angle), 0, 65 + 40 * std::sin(angle)});
      rules.Step();
    }
  };
  walk(RoundFrames);

  // The one list that grows for good.
  rules.contexts().match().fps().FpsList.reserve(4 * RoundFrames);
  state.counters["allocations"] = CountAllocations([&] { walk(2 * RoundFrames); });
  for (auto _ : state) walk(1);
}
BENCHMARK(FrameOfWalkingThroughGrass);

}  // namespace
