/*
 * Measures what a frame of the real game costs while a crowd of enemies runs at the player.
 * ChaseBy() loads the first scene, spawns the enemies in a ring and plays rounds that each begin
 * with everyone back at the start. The first rounds only warm the game up; the later ones add to
 * the result. The benchmark sets a chase by 50 against one by 5.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "allocations.h"
#include "composition/game_classes.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "project_root.h"
#include "ratio.h"
#include "scenarios/doubles/services.h"
#include "scenarios/harness/fresh_process.h"
#include "world/game_entities.h"

namespace {

struct Chase {
  double secondsPerFrame = 0;
  // Summed over the 480 counted frames, whereas the time is per frame.
  double allocations = 0;
};

// The real game, in which so many enemies close in on the player from all sides. Each round puts them back
// before they reach him.
Chase ChaseBy(int count) {
  constexpr float StartMetres = 12;
  constexpr int RoundFrames = 120;
  constexpr int WarmRounds = 16;
  constexpr int CountedRounds = 4;

  const FreshProcess process;
  RegisterGameClasses();
  engine::Device device({.content = ShippedContent()});
  // Has to be in place before LoadFirstScene().
  DiUtil::Test::Extensions::ResourceSubstitute::AddSubstitute<IGameSceneNameProvider>(
      std::make_shared<Tests::Helpers::Mock::GameSceneNameProvider>());
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) device.Step();
  };
  LoadFirstScene(device);
  play(90);

  GameContext& game = Contexts::sharedInstance().game();
  // The index is taken as an angle in radians, so neighbours stand about 57 degrees apart and no
  // two enemies share a spot.
  const auto startOf = [&](int index) {
    const auto angle = static_cast<float>(index);
    return types::Vector3{std::sin(angle), 0, std::cos(angle)} * StartMetres;
  };
  std::vector<GameEntity*> enemies;
  for (int index = 0; index < count; ++index) {
    enemies.push_back(CreateAi(game, Db::Ai::EEnemyType::ZombieSimple, startOf(index)));
    enemies.back()->AddTarget(game.playerEntity()->uid().Value);
  }

  Chase chase;
  // Rounds -16 to -1 are played like the others but dropped by the continue below; rounds 0 to 3
  // count.
  for (int round = -WarmRounds; round < CountedRounds; ++round) {
    for (int index = 0; GameEntity * enemy : enemies) enemy->ReplacePosition(startOf(index++));
    const double start = ThreadSeconds();
    const double allocations = CountAllocations([&] { play(RoundFrames); });
    if (round < 0) continue;
    chase.secondsPerFrame += (ThreadSeconds() - start) / (CountedRounds * RoundFrames);
    chase.allocations += allocations;
  }
  const auto hasClosedIn = [](const GameEntity* enemy) {
    return GetPosition(*enemy).Length() < StartMetres - 3;
  };
  // Guards against timing idle enemies: after the last round each must be within 9 metres of the
  // origin, the centre of their ring.
  if (!std::ranges::all_of(enemies, hasClosedIn))
    throw types::InvalidOperationError("An enemy did not chase");
  return chase;
}

void FrameWithFiftyChasingEnemies(benchmark::State& state) {
  const auto fifty = [&] {
    const Chase chase = ChaseBy(50);
    state.counters["allocations"] = chase.allocations;
    return chase.secondsPerFrame;
  };
  CompareTimed(state, fifty, [] { return ChaseBy(5).secondsPerFrame; });
}
BENCHMARK(FrameWithFiftyChasingEnemies)->UseManualTime()->Iterations(1);

}  // namespace
