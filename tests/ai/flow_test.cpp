/*
 * Ticks small behaviour trees by hand and compares the trace of their tasks with the expected one.
 * The tests set what a task gives next, so one tree is taken through several situations in a row.
 * In a trace "(a" is the start of a task, "a" a run and "a)" its end, followed by the status of
 * the whole tree. The last test checks a calculation for fleeing without any tree.
 */
#include <gmock/gmock.h>

#include "ai/trees/game_nodes.h"
#include "ai/trees/navigation_utils.h"
#include "manual_time.h"
#include "scripted_tasks.h"

namespace {

using namespace Game::Models::Ai::Utils::BehaviourTreeBuilderExtensions;
using enum behaviour::Status;

class Flow : public testing::Test {
 protected:
  ScriptedTasks tasks;
  TreeBuilder builder;
};

TEST_F(Flow, ARepeaterTestsItsGuardsAfreshWhileItsActionGoesOn) {
  const auto tree = tasks.Add(Repeater(builder, "repeater"), "ab").Build();
  tasks.gives = {{'a', Success}, {'b', Continue}};
  // The guard a starts, runs and ends within the tick, while b stays open. On the next tick a goes
  // through all of it again and b simply runs on.
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) (b b Continue");
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) b Continue");
  tasks.gives['a'] = Failure;
  // The failing guard ends b without running it once more, and the repeater fails.
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) b) Failure");
}

TEST_F(Flow, AMoreUrgentChildLeavesTheRunningOneAsItIsUntilThePassEnds) {
  const auto tree = tasks.Add(SelectorRepeater(builder, "selector repeater"), "ab").Build();
  tasks.gives = {{'a', Failure}, {'b', Continue}};
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) (b b Continue");
  tasks.gives['a'] = Continue;
  // Now a holds the tick, but b is not ended. When a fails again, b runs on without a new start.
  EXPECT_EQ(tasks.Tick(*tree), "(a a Continue");
  tasks.gives['a'] = Failure;
  EXPECT_EQ(tasks.Tick(*tree), "a a) b Continue");
  tasks.gives['a'] = Success;
  // A success of a ends the pass, and only then is the waiting b closed.
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) b) Success");
}

TEST_F(Flow, AWaitOnTheGamesClockStillContinuesAtItsVeryEnd) {
  ManualTime time;
  std::string calls;
  const auto tree = WaitTime(
                        builder, "wait", time, 2, [&] { calls += 's'; }, [&] { calls += 'c'; })
                        .Build();
  EXPECT_EQ(tree->Tick(), Continue);
  time.Pass(2);
  // Exactly 2 seconds have passed and the wait still goes on: the time must be exceeded, not
  // reached. Three ticks give one s and two c.
  EXPECT_EQ(tree->Tick(), Continue);
  time.Pass(0.01f);
  EXPECT_EQ(tree->Tick(), Success);
  EXPECT_EQ(calls, "scc");
}

TEST_F(Flow, ADesiredPositionIsAtMostTheFleeRadiusAway) {
  using Game::Models::Ai::Utils::NavigationUtils::CalculateDesiredPosition;
  // The target is 50 away and is drawn in to 10 in the same direction, so 30 and 40 become 6 and
  // 8. The second one is 5 away and stays as it is.
  EXPECT_EQ(CalculateDesiredPosition({}, {30, 0, 40}), (types::Vector3{6, 0, 8}));
  EXPECT_EQ(CalculateDesiredPosition({}, {3, 0, 4}), (types::Vector3{3, 0, 4}));
}

}  // namespace
