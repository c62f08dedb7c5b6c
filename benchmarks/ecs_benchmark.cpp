#include <memory>
#include <vector>

#include "allocations.h"
#include "ecs/collector.h"
#include "ecs/reactive_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/speed_component.h"
#include "ratio.h"

namespace {

constexpr int Times = 1000;

// As much data as three components hold.
struct Plain {
  float values[9];
};

void MakeAndDelete() {
  for (int i = 0; i < Times; ++i) {
    auto* plain = new Plain();
    benchmark::DoNotOptimize(plain);
    delete plain;
  }
}

void CreateAndDestroyEntity(benchmark::State& state) {
  GameContext game;
  const auto work = [&] {
    for (int i = 0; i < Times; ++i) {
      GameEntity* entity = game.CreateEntity();
      entity->AddPosition({1, 2, 3});
      entity->AddRotation({});
      entity->AddSpeed(4);
      entity->Destroy();
    }
  };
  work();
  Compare(state, work, MakeAndDelete);
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(CreateAndDestroyEntity)->UseManualTime();

// Reads what it is given, once a frame.
class SpeedSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  explicit SpeedSystem(GameContext& game) : AReactiveSystemWithPool(game, GameMatcher::Speed().Added()) {}

  float sum = 0;

 private:
  bool Filter(GameEntity* entity) override { return entity->hasSpeed(); }
  void Execute(const std::vector<GameEntity*>& entities) override {
    for (GameEntity* entity : entities) sum += entity->speed().Value;
  }
};

void ReplaceAndDeliverComponent(benchmark::State& state) {
  GameContext game;
  SpeedSystem system(game);
  GameEntity* entity = game.CreateEntity();
  const auto work = [&] {
    for (int i = 0; i < Times; ++i) {
      entity->ReplaceSpeed(static_cast<float>(i));
      static_cast<ecs::IExecuteSystem&>(system).Execute();
    }
    benchmark::DoNotOptimize(system.sum);
  };
  work();
  Compare(state, work, MakeAndDelete);
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(ReplaceAndDeliverComponent)->UseManualTime();

void WalkGroup(benchmark::State& state) {
  constexpr int Count = 5000;
  GameContext game;
  std::vector<std::unique_ptr<Plain>> plains;
  for (int i = 0; i < Count; ++i) {
    GameEntity* entity = game.CreateEntity();
    entity->AddPosition({1, 2, 3});
    entity->AddSpeed(4);
    plains.push_back(std::make_unique<Plain>());
  }
  const auto& moving = game.GetGroup(GameMatcher::AllOf(GameMatcher::Position(), GameMatcher::Speed()));
  const auto work = [&] {
    float sum = 0;
    for (GameEntity* entity : moving) sum += entity->position().Value.x * entity->speed().Value;
    benchmark::DoNotOptimize(sum);
  };
  Compare(state, work, [&] {
    float sum = 0;
    for (const auto& plain : plains) sum += plain->values[0] * plain->values[8];
    benchmark::DoNotOptimize(sum);
  });
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(WalkGroup)->UseManualTime();

struct Callable {
  virtual ~Callable() = default;
  virtual void Call() {}
};
// Were there only one class, the compiler would call it directly.
struct OtherCallable final : Callable {
  void Call() override { benchmark::ClobberMemory(); }
};

void IdleFrame(benchmark::State& state) {
  constexpr int Count = 400;
  GameContext game;
  ecs::Systems systems;
  std::vector<std::unique_ptr<Callable>> callables;
  for (int i = 0; i < Count; ++i) {
    systems.Add(std::make_shared<SpeedSystem>(game));
    if (state.range(0))
      callables.push_back(std::make_unique<Callable>());
    else
      callables.push_back(std::make_unique<OtherCallable>());
  }
  // Several frames, since one is over sooner than a clock can tell.
  constexpr int Frames = 20;
  const auto work = [&] {
    for (int frame = 0; frame < Frames; ++frame) systems.Execute();
  };
  Compare(state, work, [&] {
    for (int frame = 0; frame < Frames; ++frame) {
      for (const auto& callable : callables) callable->Call();
    }
  });
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(IdleFrame)->Arg(1)->UseManualTime();

}  // namespace
