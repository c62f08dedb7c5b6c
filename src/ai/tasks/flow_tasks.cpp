/*
 * Here tasks that steer a tree become nodes, and their parameters are read. Fill and Check share
 * one reading function for each task with parameters, so both raise the same errors. What Fill
 * draws itself stays fixed for that node, while the functions it passes on are asked again as the
 * tree runs.
 */
#include "ai/tasks/flow_tasks.h"

#include "ai/tasks/senses.h"
#include "core/db/world/enemies.h"

namespace Game::Models::Ai::Tasks {

using behaviour::TreeBuilder;

// A parent knows how many children it takes.
void Default::TaskParents::ATaskParentBuilder::Check(const BTreeTask& task) const {
  TreeBuilder trial;
  open_(trial, Name());
  // The children go in as conditions with empty functions, which is enough to count them, since
  // the trial tree is never run. Their own values and children are not looked at, so each child
  // needs its own Check.
  for (const BTreeTask& child : task.ChildTasks) trial.Condition(TaskNameOf(child.TaskName), {});
}

void Default::SuccessWithChanceActionBuilder::Fill(TreeBuilder& tree, GameEntity&,
                                                   const TaskValues& taskValues) {
  const auto [chance, outOf] = OddsOf(taskValues);
  tree.RandomChance(Name(), chance, outOf);
}

void Default::SuccessWithChanceActionBuilder::Check(const BTreeTask& task) const { OddsOf(task.Values); }

std::pair<int, int> Default::SuccessWithChanceActionBuilder::OddsOf(const TaskValues& taskValues) const {
  // Braces evaluate from left to right: with both parameters missing, the error names "chance".
  return {Integer(taskValues, "chance"), Integer(taskValues, "outOf")};
}

void WaitTimeActionBuilder::Fill(TreeBuilder& tree, GameEntity&, const TaskValues& taskValues) {
  tree.Wait(SecondsOf(taskValues).Random(random_));
}

void WaitTimeActionBuilder::Check(const BTreeTask& task) const { SecondsOf(task.Values); }

MvUtils::Range WaitTimeActionBuilder::SecondsOf(const TaskValues& taskValues) const {
  return {Number(taskValues, "minWaitTime"), Number(taskValues, "maxWaitTime")};
}

void InDevelopment::ChanceIdleActionBuilder::Fill(TreeBuilder& tree, GameEntity& entity, const TaskValues&) {
  Utils::BehaviourTreeBuilderExtensions::RandomChance(
      tree, Name(), random_, [this, &entity] { return SettingsOf(settings_, entity).IdleChance(); });
}

void InDevelopment::IdleActionBuilder::Fill(TreeBuilder& tree, GameEntity& entity, const TaskValues&) {
  Utils::BehaviourTreeBuilderExtensions::WaitCustomTime(tree, Name(), time_, [this, &entity] {
    return SettingsOf(settings_, entity).IdleRange().Random(random_);
  });
}

}  // namespace Game::Models::Ai::Tasks
