/*
 * Measures the entity framework: creating and destroying entities, delivering a changed component
 * to a system, walking a group, running idle systems, and a whole frame of mixed work. All but the
 * last are set against plain C++ that does something comparable, such as a new and delete or a
 * virtual call. The work is built as a lambda over a context made for that benchmark, often run
 * once to warm up, and its allocations are reported beside the time.
 */
#include <memory>
#include <vector>

#include "allocations.h"
#include "core/destroyed_cleaner.h"
#include "core/find_entities.h"
#include "ecs/collector.h"
#include "ecs/reactive_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_event_systems.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/game_position_listener.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/speed_component.h"
#include "ratio.h"

namespace {

constexpr int Times = 20000;

// For work that is over sooner than the clock can tell.
template <class Work>
auto Repeated(int times, Work work) {
  // Captures by copy, so the returned callable owns its work. What the work itself holds by
  // reference must still outlive it.
  return [=] {
    for (int i = 0; i < times; ++i) work();
  };
}

// As much data as three components hold.
struct Plain {
  float values[9];
};

// The yardstick for one entity or one delivery: a single trip to the heap and back, as many times
// as the work repeats.
void MakeAndDelete() {
  for (int i = 0; i < Times; ++i) {
    auto* plain = new Plain();
    // Without this the compiler may drop the new and delete as a pair.
    benchmark::DoNotOptimize(plain);
    delete plain;
  }
}

// Among so many other entities, all younger than the one that was destroyed last.
void CreateAndDestroyEntity(benchmark::State& state) {
  GameContext game;
  // Made before all the others and destroyed after them, so the entities made in the work follow
  // on a gap left by the oldest.
  GameEntity* oldest = game.CreateEntity();
  for (int i = 0; i < state.range(0); ++i) game.CreateEntity();
  oldest->Destroy();
  const auto work = [&] {
    for (int i = 0; i < Times; ++i) {
      GameEntity* entity = game.CreateEntity();
      entity->AddPosition({1, 2, 3});
      entity->AddRotation({});
      entity->AddSpeed(4);
      entity->Destroy();
    }
  };
  // The first run fills whatever is kept for reuse, so the count at the end shows the steady
  // state.
  work();
  Compare(state, work, MakeAndDelete);
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(CreateAndDestroyEntity)->Arg(0)->Arg(5000)->UseManualTime();

// Reads what it is given, once a frame.
class SpeedSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  explicit SpeedSystem(GameContext& game) : AReactiveSystemWithPool(game, GameMatcher::Speed().Added()) {}

  float sum = 0;

 private:
  // Asked again on delivery, because an entity may have lost its speed since it was collected.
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
      // Goes through the interface because the Execute declared in SpeedSystem hides the one
      // without arguments.
      static_cast<ecs::IExecuteSystem&>(system).Execute();
    }
    // Uses the sum, so that reading the components cannot be optimised away.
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
  // Asked for after the entities exist, so the group has to take in those already there.
  const auto& moving = game.GetGroup(GameMatcher::AllOf(GameMatcher::Position(), GameMatcher::Speed()));
  const auto work = Repeated(20, [&] {
    float sum = 0;
    for (GameEntity* entity : moving) sum += entity->position().Value.x * entity->speed().Value;
    benchmark::DoNotOptimize(sum);
  });
  Compare(state, work, Repeated(20, [&] {
            float sum = 0;
            // The first and the last float stand for the x of the position and the speed, so both
            // sides do the same sum over the same number of items.
            for (const auto& plain : plains) sum += plain->values[0] * plain->values[8];
            benchmark::DoNotOptimize(sum);
          }));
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
    // Each system has its own collector, and no entity is ever made, so this is the price of 400
    // systems with nothing to do.
    systems.Add(std::make_shared<SpeedSystem>(game));
    // The argument is known only at run time, so the compiler cannot settle on one of the two
    // classes.
    if (state.range(0))
      callables.push_back(std::make_unique<Callable>());
    else
      callables.push_back(std::make_unique<OtherCallable>());
  }
  const auto work = Repeated(200, [&] { systems.Execute(); });
  Compare(state, work, Repeated(200, [&] {
            for (const auto& callable : callables) callable->Call();
          }));
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(IdleFrame)->Arg(1)->UseManualTime();

struct View final : IGamePositionListener {
  void OnPosition(GameEntity*, types::Vector3 position) override { benchmark::DoNotOptimize(position); }
};

// Objects move and their views hear of it; short-lived entities come, are found by their keys, and go.
void SteadyFrameOfEntities(benchmark::State& state) {
  constexpr int Objects = 500, ShortLived = 20;
  Contexts contexts;
  GameContext& game = contexts.game();
  View view;
  for (int i = 0; i < Objects; ++i) {
    GameEntity* object = game.CreateEntity();
    object->AddUid(Uid(i));
    object->AddPosition({});
    object->AddGamePositionListener(&view);
  }
  const auto& objects = game.GetGroup(GameMatcher::Position().NoneOf(GameMatcher::Destroyed()));
  ecs::Systems systems;
  systems.Add(std::make_shared<SpeedSystem>(game));
  systems.Add(std::make_shared<GameEventSystems>(contexts));
  // Comes after the systems that read the entities, which therefore still see those marked as
  // destroyed.
  systems.Add(std::make_shared<DestroyedCleaner>(game.GetGroup(GameMatcher::Destroyed())));

  // Goes on after the 500 objects, whose keys are 0 to 499, so that no key is given twice.
  int nextUid = Objects;
  const auto frame = [&] {
    // A copy, so that the group itself is not walked while its entities change.
    for (GameEntity* object : ecs::Copy(objects)) object->ReplacePosition({1, 2, 3});
    for (int i = 0; i < ShortLived; ++i) {
      GameEntity* entity = game.CreateEntity();
      entity->AddUid(Uid(nextUid++));
      // All short-lived entities share this owner, which is the key they are found by below.
      entity->AddOwner(Uid(0));
      entity->AddSpeed(1);
    }
    // Only marks them. They stay through Execute and are left for Cleanup, so each frame begins
    // with the same 500 objects.
    for (GameEntity* entity : ecs::Copy(GetEntitiesWithOwner(game, Uid(0)))) entity->isDestroyed(true);
    systems.Execute();
    systems.Cleanup();
  };
  const auto manyFrames = Repeated(100, frame);
  manyFrames();
  // The total of 100 frames, taken after a first hundred have warmed everything up, whereas the
  // loop below times one frame at a time.
  state.counters["allocations"] = CountAllocations(manyFrames);
  for (auto _ : state) frame();
}
BENCHMARK(SteadyFrameOfEntities);

}  // namespace
