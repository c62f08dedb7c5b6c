/*
 * Ticks small behaviour trees whose tasks answer as a script tells them, and compares the order of
 * calls as text. In that text "(a" is the start of task a, a bare "a" one tick and "a)" its end,
 * followed by the status of the tree. The tests change the answers between ticks to see which
 * child goes on, which is left alone and when a new pass begins. Random and waiting nodes are
 * judged by counting instead.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/device/device.h"
#include "scripted_tasks.h"
#include "types/errors.h"

namespace behaviour {
namespace {

using enum Status;

class TreeTest : public testing::Test {
 protected:
  engine::Device device;
  ScriptedTasks tasks;
  TreeBuilder builder;
};

TEST_F(TreeTest, SequencesAndSelectorsGoOnFromTheirRunningChildAndBeginAfreshInTheNextPass) {
  tasks.Add(builder.Sequence("sequence"), "a");
  const auto tree = tasks.Add(builder.Selector("selector"), "bcd").Build();
  tasks.gives = {{'a', Success}, {'b', Failure}, {'c', Continue}, {'d', Success}};
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) (b b b) (c c Continue");
  // Only c is ticked: a and b have finished in this pass and are not asked again.
  EXPECT_EQ(tasks.Tick(*tree), "c Continue");
  tasks.gives['c'] = Failure;
  EXPECT_EQ(tasks.Tick(*tree), "c c) (d d d) Success");
  tasks.gives['d'] = Failure;
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) (b b b) (c c c) (d d d) Failure");
  // Four ticks make two passes, since a tick that ends in Continue does not finish one.
  EXPECT_EQ(tree->passCount(), 2);
}

TEST_F(TreeTest, AParallelTicksAllThatHaveNotSucceededBeforeItJudges) {
  const auto tree = tasks.Add(builder.Parallel("parallel"), "abc").Build();
  tasks.gives = {{'a', Success}, {'b', Continue}, {'c', Continue}};
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) (b b (c c Continue");
  tasks.gives['b'] = Failure;
  // a has succeeded and is left alone. b fails, yet c still gets its tick before the parallel
  // fails, and is then ended although it was running.
  EXPECT_EQ(tasks.Tick(*tree), "b b) c c) Failure");
  tasks.gives = {{'a', Success}, {'b', Success}, {'c', Success}};
  EXPECT_EQ(tasks.Tick(*tree), "(a a a) (b b b) (c c c) Success");
}

TEST_F(TreeTest, DecoratorsChangeWhatIsFinishedAndPassContinueOn) {
  using Open = TreeBuilder& (TreeBuilder::*)(std::string);
  const std::pair<Open, std::vector<Status>> cases[] = {
      {&TreeBuilder::Inverter, {Failure, Success, Continue}},
      {&TreeBuilder::ReturnSuccess, {Success, Success, Continue}},
      {&TreeBuilder::ReturnFailure, {Failure, Failure, Continue}}};
  for (const auto& [open, expected] : cases) {
    // Each case needs a fresh builder, because the root takes a single child.
    TreeBuilder decorated;
    const auto tree = tasks.Add((decorated.*open)("decorator"), "a").Build();
    std::vector<Status> results;
    for (const Status given : {Success, Failure, Continue}) {
      tasks.gives['a'] = given;
      results.push_back(tree->Tick());
    }
    EXPECT_EQ(results, expected);
  }
}

TEST_F(TreeTest, ARandomSelectorTriesEachChildOnceInAnOrderOfEachPass) {
  const auto tree = tasks.Add(builder.SelectorRandom("random"), "abc").Build();
  tasks.gives = {{'a', Failure}, {'b', Failure}, {'c', Failure}};
  std::set<std::string> orders;
  // All tasks fail, so each pass runs through the three of them and its text shows their order.
  // There are 3 * 2 * 1 = 6 orders, and 100 passes make missing one very unlikely.
  for (int pass = 0; pass < 100; ++pass) orders.insert(tasks.Tick(*tree));
  EXPECT_EQ(orders.size(), 6u);
}

TEST_F(TreeTest, AWaitCountsOnlyTheFramesInWhichItIsTicked) {
  const auto tree = builder.Wait(1).Build();
  for (int pass = 0; pass < 2; ++pass) {
    int ticks = 0;
    do {
      // Two frames pass for each tick, so a wait that counted the frames between ticks as well
      // would end after half as many ticks. The second pass shows that it starts counting anew,
      // and the limit of 100 ends the loop if the wait never does.
      device.Step();
      device.Step();
    } while (++ticks < 100 && tree->Tick() == Continue);
    EXPECT_EQ(ticks, 30);
  }
}

TEST_F(TreeTest, AChanceSucceedsAboutAsOftenAsItSays) {
  const auto tree = builder.RandomChance("chance", 1, 4).Build();
  int successes = 0;
  for (int i = 0; i < 1000; ++i) successes += tree->Tick() == Success;
  // With a chance of 1 in 4 the spread is about 14, so 50 to either side leaves more than three
  // times that.
  EXPECT_NEAR(successes, 250, 50);
}

TEST_F(TreeTest, TheBuilderRefusesASecondChildOfTheRootAndClosingTooOften) {
  tasks.Add(builder, "a");
  EXPECT_THROW(tasks.Add(builder, "b"), types::InvalidOperationError);
  EXPECT_THROW(builder.End(), types::InvalidOperationError);
}

}  // namespace
}  // namespace behaviour
