#include "ai/tasks/flow_tasks.h"

#include "ai/tasks/senses.h"
#include "core/db/enemies.h"

namespace Game::Models::Ai::Tasks {

using behaviour::TreeBuilder;

void Default::SuccessWithChanceActionBuilder::Fill(TreeBuilder& tree, GameEntity&,
                                                   const TaskValues& taskValues) {
  const int chance = Integer(taskValues, "chance");
  tree.RandomChance(Name(), chance, Integer(taskValues, "outOf"));
}

void WaitTimeActionBuilder::Fill(TreeBuilder& tree, GameEntity&, const TaskValues& taskValues) {
  const MvUtils::Range seconds{Number(taskValues, "minWaitTime"), Number(taskValues, "maxWaitTime")};
  tree.Wait(seconds.Random(random_));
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
