/*
 * Runs lists of systems and a reactive system, and checks what runs, in what order, and what is
 * left over after a failure. The reactive system collects entities whose weight was added or
 * replaced, asks Filter which of them to take and gives those to Execute in one list. Its Execute
 * replaces weights, so it brings its own entities back for the next pass. The fixture puts it in a
 * list within a list, so calls on the outer list have to get through both.
 */
#include <gtest/gtest.h>

#include <functional>

#include "ecs/reactive_system.h"
#include "farm.h"
#include "farm/generated/weight_component.h"

namespace {

class Step final : public Implements<ecs::IExecuteSystem> {
 public:
  explicit Step(std::function<void()> action) : action_(std::move(action)) {}
  void Execute() override { action_(); }

 private:
  std::function<void()> action_;
};

// Opens the execute_ list to the test, so that a running system can change it.
struct ChangingSystems : ecs::Systems {
  using Systems::execute_;
};

TEST(SystemsTest, GoOnRightWhenTheyChangeWhileTheyRun) {
  ChangingSystems systems;
  std::string log;
  auto writing = [&](char letter) { return std::make_shared<Step>([&log, letter] { log += letter; }); };
  const auto a = writing('a'), b = writing('b'), late = writing('L'), early = writing('E');
  // Declared before it is set, since the action refers to the pointer in order to remove its own
  // system.
  std::shared_ptr<Step> once;
  once = std::make_shared<Step>([&] {
    log += '!';
    systems.execute_.Insert(0, early);  // too late for this pass
    systems.execute_.Remove(*a);
    systems.execute_.Remove(*once);  // the running one, which lives on until the pass ends
    // From a, once, b the changes so far leave E, b. Position 2 is therefore the end, after b,
    // which the pass hasn't reached yet, so L still runs in it.
    systems.execute_.Insert(2, late);
    // Gives up the test's own reference. The line after it still uses what the action captured, so
    // the pass must keep the system alive.
    once.reset();
    log += '?';
  });
  systems.Add(a);
  systems.Add(once);
  systems.Add(b);
  systems.Execute();
  EXPECT_EQ(log, "a!?bL");
  log.clear();
  systems.Execute();
  EXPECT_EQ(log, "EbL");
}

// Doubles what weighs less than 10, and writes down what it was given.
class DoublingSystem final : public Extends<ecs::AReactiveSystemWithPool<FarmEntity>, ecs::ICleanupSystem> {
 public:
  explicit DoublingSystem(FarmContext& farm) : Extends(farm, FarmMatcher::Weight().Added()) {}

  void Cleanup() override { passes.push_back("cleanup"); }

  std::vector<std::string> passes;
  std::function<void(FarmEntity*)> after = [](FarmEntity*) {};

 private:
  // Asked about entities that changed earlier and may have lost their weight since, so it looks
  // for the weight before reading it.
  bool Filter(FarmEntity* entity) override {
    if (entity->isNoisy()) throw std::runtime_error("noisy");
    return entity->hasWeight() && entity->weight().Value < 10;
  }
  void Execute(const std::vector<FarmEntity*>& entities) override {
    // Written before the work starts, so a pass that throws is recorded too.
    passes.push_back(Order(entities));
    for (FarmEntity* entity : entities) {
      // Replacing counts as a change, so the entity is offered again in the next pass, until its
      // weight is 10 or more.
      entity->ReplaceWeight(entity->weight().Value * 2);
      after(entity);
    }
  }
};

class ReactiveSystemTest : public testing::Test {
 protected:
  // The lists refer to the system and the system to the context, so they are declared in this
  // order and destroyed in the reverse.
  FarmContext farm_;
  DoublingSystem system_{farm_};
  ecs::Systems systems_;

  void SetUp() override {
    auto nested = std::make_shared<ecs::Systems>();
    nested->Add(system_);
    systems_.Add(nested);
  }
};

TEST_F(ReactiveSystemTest, DealsWithWhatPassesAndLeavesNewChangesToTheNextPass) {
  FarmEntity* heavy = farm_.CreateEntity();
  heavy->AddWeight(50);
  systems_.Execute();
  // When nothing passes the filter, Execute isn't called at all, not even with an empty list.
  EXPECT_TRUE(system_.passes.empty());
  farm_.CreateEntity()->AddWeight(3);
  farm_.CreateEntity()->AddWeight(8);
  // The first pass makes 6 of 3 and 16 of 8, the second 12 of 6, and the third finds nothing below
  // 10. Hence "1 2", then "1".
  systems_.Execute();
  systems_.Execute();
  systems_.Execute();
  systems_.Cleanup();
  EXPECT_EQ(system_.passes, (std::vector<std::string>{"1 2", "1", "cleanup"}));
  EXPECT_EQ(system_.ToString(), "ReactiveSystem(DoublingSystem)");
}

TEST_F(ReactiveSystemTest, HoldsItsEntitiesForThePassAlsoWhenItFails) {
  FarmEntity* cow = farm_.CreateEntity();
  cow->AddWeight(1);
  system_.after = [&](FarmEntity* entity) {
    entity->Destroy();
    // The pass still holds the destroyed entity, so a new one must be another object.
    EXPECT_NE(farm_.CreateEntity(), entity);
    throw std::runtime_error("no");
  };
  EXPECT_THROW(systems_.Execute(), std::runtime_error);
  systems_.Execute();  // which finds nothing that passes
  EXPECT_EQ(system_.passes.size(), 1u);
  // The failed pass has let go of its entities, so the cow's object can be used again.
  EXPECT_EQ(farm_.CreateEntity(), cow);
}

TEST_F(ReactiveSystemTest, GivesUpAPassWhoseFilterFails) {
  FarmEntity* cow = farm_.CreateEntity();
  FarmEntity* pig = farm_.CreateEntity();
  cow->AddWeight(1);
  pig->AddWeight(1);
  // The cow passes the filter first, then the pig makes it throw, so the pass fails with an entity
  // already picked.
  pig->isNoisy(true);
  EXPECT_THROW(systems_.Execute(), std::runtime_error);
  cow->Destroy();
  EXPECT_EQ(farm_.CreateEntity(), cow);
  cow->AddWeight(1);
  systems_.Execute();
  // The reused cow is the third entity created, hence "2". The pig is still noisy and would throw
  // again, so the failed pass must have forgotten it.
  EXPECT_EQ(system_.passes, std::vector<std::string>{"2"});
}

TEST_F(ReactiveSystemTest, ListsReachNestedReactiveSystems) {
  systems_.DeactivateReactiveSystems();
  // Changed while the system is off, so it isn't made up for once it is on again. The next weight
  // is collected but cleared before the pass.
  farm_.CreateEntity()->AddWeight(1);
  systems_.ActivateReactiveSystems();
  systems_.Execute();
  farm_.CreateEntity()->AddWeight(1);
  systems_.ClearReactiveSystems();
  systems_.Execute();
  EXPECT_TRUE(system_.passes.empty());
}

}  // namespace
