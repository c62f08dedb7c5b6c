/*
 * Drives the base classes of ECS systems through small subclasses that record the calls they get.
 * The tests cover systems that act by interval, in the physics step, over a whole group, on change
 * requests and on replaced components. Most follow one path: change entities in a context, run the
 * system, then compare the record with what the changes should have folded into. The
 * replaced-component tests share a fixture in which the order of creation decides which entities
 * are watched.
 */
#include <gmock/gmock.h>

#include <functional>
#include <tuple>

#include "actions/generated/action_matcher.h"
#include "actions/generated/change_fuel_component.h"
#include "core/generated/accumulator_component.h"
#include "core/systems/fixed_systems.h"
#include "core/systems/game_system_bases.h"
#include "core/systems/interval_execute_system.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/in_water_component.h"
#include "manual_time.h"

namespace {

using Ecs::Game::Components::Serializables::Flags::InWaterComponent;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

TEST(IntervalExecuteSystem, ActsOnceForEachWholeInterval) {
  struct EverySecond final : IntervalExecuteSystem {
    explicit EverySecond(const ManualTime& time) : IntervalExecuteSystem(time, 1) {}
    void UpdateInterval() override { ++updates; }
    int updates = 0;
  };
  ManualTime time;
  EverySecond system(time);
  // The expected counts are running totals. 0.75 s is short of an interval; 0.75 more makes 1.5,
  // one update with 0.5 left over; 2.25 more makes 2.75, so a single Execute catches up with two
  // updates and keeps 0.75; the last 0.25 completes the fourth. Quarters are exact in binary, so
  // no rounding blurs the borders.
  for (const auto& [seconds, updates] : {std::pair(0.75f, 0), {0.75f, 1}, {2.25f, 3}, {0.25f, 4}}) {
    time.Pass(seconds);
    system.Execute();
    EXPECT_EQ(system.updates, updates) << time.time;
  }
}

TEST(FixedReactiveSystem, ReactsInThePhysicsStepAlone) {
  struct Floating final : FixedReactiveSystem<GameEntity> {
    explicit Floating(GameContext& game) : FixedReactiveSystem(game, GameMatcher::InWater().Added()) {}
    bool Filter(GameEntity*) override { return true; }
    void Execute(const std::vector<GameEntity*>& entities) override { seen += entities.size(); }
    std::size_t seen = 0;
  };
  GameContext game;
  Floating system(game);
  ecs::Systems systems;
  systems.Add(system);
  game.CreateEntity()->AddInWater(1);
  // The ordinary pass must leave the collected entity for the physics step. The first Fixed call
  // then handles it, and the second finds nothing, because the first has used it up.
  systems.Execute();
  EXPECT_EQ(system.seen, 0u);
  system.Fixed();
  system.Fixed();
  EXPECT_EQ(system.seen, 1u);
}

TEST(JobFixedSystem, WorksOnEveryEntityOnceAndPassesErrorsOn) {
  struct Sinking final : JobFixedSystem<GameEntity> {
    explicit Sinking(GameContext& game) : JobFixedSystem(game.GetGroup(GameMatcher::InWater())) {}
    void Execute(GameEntity* entity) override {
      // The old value is tested, after the raise: 0 becomes 1 quietly, while -1 becomes 0 and
      // throws.
      if (entity->inWater().Submergence++ < 0) throw types::Error("Above the water");
    }
  };
  engine::Device device({.hasThreads = true});
  GameContext game;
  for (int i = 0; i < 101; ++i) game.CreateEntity()->AddInWater(0);
  Sinking system(game);
  system.Fixed();
  for (GameEntity* entity : game.entities()) EXPECT_EQ(entity->inWater().Submergence, 1);

  // One entity below zero among the many is enough: its error has to come out of Fixed on the
  // calling thread.
  game.CreateEntity()->AddInWater(-1);
  EXPECT_THROW(system.Fixed(), types::Error);
}

// Supplies the steps by which the base turns requests into updates: which request counts, whom it
// names, its delta and how two deltas combine. The base then hands over one total for each target,
// recorded here in the order of the calls.
struct Fuelling final : AGameChangeParameterSystem<float> {
  explicit Fuelling(Contexts& contexts)
      : AGameChangeParameterSystem(contexts.action(), ActionMatcher::ChangeFuel().Added(), contexts.game()) {}

  bool Filter(ActionEntity* request) override { return !request->isDestroyed(); }
  Uid GetTarget(ActionEntity* request) override { return request->changeFuel().Target; }
  float GetDelta(ActionEntity* request) override { return request->changeFuel().Delta; }
  float Add(const float& base, const float& added) override { return base + added; }
  void UpdateParameter(GameEntity* target, const float& total) override {
    updates.emplace_back(target, total);
  }

  std::vector<std::pair<GameEntity*, float>> updates;
};

TEST(AChangeParameterSystem, ChangesEachTargetOnceInTheOrderInWhichTheyWereNamed) {
  Contexts contexts;
  Fuelling system(contexts);
  GameEntity* const stove = contexts.game().CreateEntity();
  GameEntity* const fire = contexts.game().CreateEntity();
  stove->AddUid(Uid(0));
  fire->AddUid(Uid(1));
  const auto run = [&](std::vector<std::pair<int, float>> requests) {
    for (const auto& [target, delta] : requests)
      contexts.action().CreateEntity()->AddChangeFuel(Uid(target), delta);
    static_cast<ecs::IExecuteSystem&>(system).Execute();
    // Emptying the record here lets each run show its own updates alone.
    return std::exchange(system.updates, {});
  };

  // No entity bears this Uid, so its request changes nothing, yet it is marked destroyed like the
  // others.
  const int gone = 7;
  // Uid 1 is named first, so the fire leads with 5 - 2 + 1 = 4 and the stove follows with 3.
  EXPECT_THAT(run({{1, 5}, {gone, 1}, {0, 3}, {1, -2}, {1, 1}}), ElementsAre(Pair(fire, 4), Pair(stove, 3)));
  for (ActionEntity* request : contexts.action().entities()) EXPECT_TRUE(request->isDestroyed());
  // Requests of the first run must not count again: the stove gets 1, not 4.
  EXPECT_THAT(run({{0, 1}}), ElementsAre(Pair(stove, 1)));
}

// Holds one system and three entities. The order of the members matters: older_ exists before the
// system and goes unwatched, while a_ and b_ are created under its eyes. The system sits behind a
// pointer so that a test can end it before the context.
class ComponentReplaced : public testing::Test {
 protected:
  // Both markers lie below the submergences used here, so a record shows whether a value was
  // missing before the pass or removed by its end.
  static constexpr float Absent = -1;
  static constexpr float Removed = -2;
  using Change = std::tuple<GameEntity*, float, float>;

  struct Swimming final : AGameComponentReplacedReactiveSystem<InWaterComponent, float> {
    explicit Swimming(GameContext& game) : AGameComponentReplacedReactiveSystem(this, game, 4, Removed) {}
    // Null stands for an entity that did not have the component, as before its first AddInWater.
    float GetValue(const InWaterComponent* inWater) const override {
      return inWater ? inWater->Submergence : Absent;
    }
    void OnReplaced(GameEntity* entity, float last, float next) override {
      changes.emplace_back(entity, last, next);
      // Runs in the middle of a pass, after the change is recorded, so that a test can alter
      // entities or throw there.
      if (also) also();
    }

    std::vector<Change> changes;
    std::function<void()> also;
  };

  std::vector<Change> Pass() {
    system_->Execute();
    // Not reached when Execute throws, so the changes of a failed pass stay in the record.
    return std::exchange(system_->changes, {});
  }

  GameContext game_;
  GameEntity* older_ = game_.CreateEntity();
  std::unique_ptr<Swimming> system_ = std::make_unique<Swimming>(game_);
  GameEntity* a_ = game_.CreateEntity();
  GameEntity* b_ = game_.CreateEntity();
};

TEST_F(ComponentReplaced, FoldsTheChangesOfAFrame) {
  b_->AddInWater(5);
  a_->AddInWater(1);
  b_->ReplaceInWater(7);
  b_->ReplaceInWater(9);
  older_->AddInWater(1);
  // b_ changed first and so comes first, with the value before the frame and the last one after
  // it; 5 and 7 vanish. older_ is missing, as it was there before the system.
  EXPECT_THAT(Pass(), ElementsAre(Change(b_, Absent, 9), Change(a_, Absent, 1)));

  a_->ReplaceInWater(1);
  b_->ReplaceInWater(3);
  b_->RemoveInWater();
  // Replacing 1 by an equal 1 still counts as a change. For b_ the 3 is skipped: it goes from 9
  // straight to Removed.
  EXPECT_THAT(Pass(), ElementsAre(Change(a_, 1, 1), Change(b_, 9, Removed)));

  a_->RemoveInWater();
  a_->AddInWater(3);
  b_->isDestroyed(true);  // another component
  // Removing and adding within a frame folds into a plain change from 1 to 3.
  EXPECT_THAT(Pass(), ElementsAre(Change(a_, 1, 3)));
}

TEST_F(ComponentReplaced, ForgetsDestroyedEntitiesThoughTheirObjectsAreUsedAgain) {
  a_->AddInWater(1);
  a_->Destroy();
  GameEntity* const next = game_.CreateEntity();
  // The context hands out the same object again, so a pointer alone cannot tell the new entity
  // from the old; the 1 of the former life must not show up.
  ASSERT_EQ(next, a_);
  next->AddInWater(2);
  b_->AddInWater(3);
  // Destroys b_ while the change before it is being reported, so its own waiting change has to be
  // dropped.
  system_->also = [&] { b_->Destroy(); };
  EXPECT_THAT(Pass(), ElementsAre(Change(next, Absent, 2)));
}

TEST_F(ComponentReplaced, DropsWhatChangesDuringThePassButRepeatsAPassThatFailed) {
  a_->AddInWater(1);
  system_->also = [] { throw types::Error("Drowned"); };
  EXPECT_THROW(Pass(), types::Error);
  // The failed pass had recorded its change before the throw; without this the repeated one would
  // appear twice.
  system_->changes.clear();
  system_->also = [&] {
    // Both changes fall inside the running pass, so the next pass finds nothing.
    a_->ReplaceInWater(2);
    b_->AddInWater(2);
  };
  EXPECT_THAT(Pass(), ElementsAre(Change(a_, Absent, 1)));
  EXPECT_THAT(Pass(), IsEmpty());
}

TEST_F(ComponentReplaced, WatchesNoNewEntitiesWhenDeactivatedAndNoneWhenGone) {
  system_->Deactivate();
  game_.CreateEntity()->AddInWater(1);
  a_->AddInWater(2);
  // a_ was being watched before Deactivate and still is; the entity created afterwards is not.
  EXPECT_THAT(Pass(), ElementsAre(Change(a_, Absent, 2)));

  // Activated again first, so that destroying the system has both its hold on a_ and its watch for
  // new entities to undo.
  system_->Activate();
  system_.reset();
  a_->ReplaceInWater(3);  // the sanitizers would tell of a call into the system
  game_.CreateEntity();
}

TEST_F(ComponentReplaced, RefusesAComponentOfAnotherContext) {
  using Ecs::Scheduler::Components::AccumulatorComponent;
  struct Astray final : AGameComponentReplacedReactiveSystem<AccumulatorComponent, float> {
    explicit Astray(GameContext& game) : AGameComponentReplacedReactiveSystem(this, game, 4) {}
    float GetValue(const AccumulatorComponent*) const override { return 0; }
    void OnReplaced(GameEntity*, float, float) override {}
  };
  // The constructor itself throws, so a system for a foreign component never comes into being.
  EXPECT_THAT([&] { Astray system(game_); },
              testing::ThrowsMessage<types::Error>(
                  testing::StrEq("[Astray] Cannot find component index AccumulatorComponent")));
}

}  // namespace
