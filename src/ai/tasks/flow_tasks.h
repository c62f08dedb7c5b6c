/*
 * These builders shape how a tree runs. A parent builder opens its node in Fill and closes it in
 * End, and the tasks filled in between become its children, so the two calls must come in pairs.
 * The parents differ only in their name and in the function that opens them. The other builders
 * add a single leaf, and take its odds or duration from the task's values or from the settings of
 * the enemy's type.
 */
#pragma once

#include "ai/tasks/services.h"
#include "ai/trees/game_nodes.h"
#include "ai/trees/task_builder.h"
#include "ai/trees/task_names.h"
#include "inject/service.h"

namespace MvUtils {
// A declaration is enough for a function that returns it, but whoever defines or calls SecondsOf
// needs the full type.
struct Range;
}

// The tasks that steer a tree, not its enemy: parents, chances and waits.
namespace Game::Models::Ai::Tasks {

namespace Default::TaskParents {

class ATaskParentBuilder : public ATaskBuilder {
 public:
  // The node stays open after this, so whatever is filled next lands inside it until End is
  // called. The enemy and the values are ignored, as a parent has no parameters.
  void Fill(behaviour::TreeBuilder& tree, GameEntity&, const TaskValues&) final { open_(tree, Name()); }
  void End(behaviour::TreeBuilder& tree) final { tree.End(); }
  void Check(const BTreeTask& task) const final;

 protected:
  using Open = std::function<void(behaviour::TreeBuilder& tree, std::string name)>;

  ATaskParentBuilder(const char* name, Open open) : ATaskBuilder(name), open_(std::move(open)) {}

 private:
  // Check runs the same function on a trial tree that Fill runs on the real one, so both follow
  // the same rules about children.
  Open open_;
};

struct SelectorBuilder final : ATaskParentBuilder {
  // A pointer to a member function fits Open: std::function calls it on the tree, its first
  // argument, and drops what it returns.
  INJECT(SelectorBuilder())
      : ATaskParentBuilder(DefaultTaskNames::Selector, &behaviour::TreeBuilder::Selector) {}
};

struct SelectorRandomBuilder final : ATaskParentBuilder {
  INJECT(SelectorRandomBuilder())
      : ATaskParentBuilder(DefaultTaskNames::SelectorRandom, &behaviour::TreeBuilder::SelectorRandom) {}
};

struct SequenceBuilder final : ATaskParentBuilder {
  INJECT(SequenceBuilder())
      : ATaskParentBuilder(DefaultTaskNames::Sequence, &behaviour::TreeBuilder::Sequence) {}
};

struct InverterBuilder final : ATaskParentBuilder {
  INJECT(InverterBuilder())
      : ATaskParentBuilder(DefaultTaskNames::Inverter, &behaviour::TreeBuilder::Inverter) {}
};

struct ReturnSuccessBuilder final : ATaskParentBuilder {
  INJECT(ReturnSuccessBuilder())
      : ATaskParentBuilder(DefaultTaskNames::ReturnSuccess, &behaviour::TreeBuilder::ReturnSuccess) {}
};

struct ReturnFailureBuilder final : ATaskParentBuilder {
  INJECT(ReturnFailureBuilder())
      : ATaskParentBuilder(DefaultTaskNames::ReturnFailure, &behaviour::TreeBuilder::ReturnFailure) {}
};

struct RepeaterBuilder final : ATaskParentBuilder {
  // TreeBuilder has no such method in use here, so a free function that opens the game's own node
  // takes its place. It gets the tree as an ordinary argument.
  INJECT(RepeaterBuilder())
      : ATaskParentBuilder(DefaultTaskNames::Repeater, Utils::BehaviourTreeBuilderExtensions::Repeater) {}
};

struct SelectorRepeaterBuilder final : ATaskParentBuilder {
  INJECT(SelectorRepeaterBuilder())
      : ATaskParentBuilder(DefaultTaskNames::SelectorRepeater,
                           Utils::BehaviourTreeBuilderExtensions::SelectorRepeater) {}
};

}  // namespace Default::TaskParents

namespace Default {

class SuccessWithChanceActionBuilder final : public ATaskBuilder {
 public:
  // It has no fields: the odds are read from the task's values at each call, so tasks with
  // different odds can share this builder.
  INJECT(SuccessWithChanceActionBuilder()) : ATaskBuilder(DefaultTaskNames::SuccessWithChance) {}
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) override;
  void Check(const BTreeTask& task) const override;

 private:
  // The chance, and what it is out of.
  std::pair<int, int> OddsOf(const TaskValues& taskValues) const;
};

}  // namespace Default

// Draws its duration once for each enemy.
class WaitTimeActionBuilder final : public ATaskBuilder {
 public:
  INJECT(WaitTimeActionBuilder(IRandomProvider& random))
      : ATaskBuilder(TaskNames::WaitTime), random_(random) {}
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) override;
  void Check(const BTreeTask& task) const override;

 private:
  MvUtils::Range SecondsOf(const TaskValues& taskValues) const;

  // Used while a tree is being built, not while it runs. The node gets only the number that was
  // drawn.
  IRandomProvider& random_;
};

// The designer has no nodes for these.
namespace InDevelopment {

class ChanceIdleActionBuilder final : public ATaskBuilder {
 public:
  INJECT(ChanceIdleActionBuilder(IRandomProvider& random, IZombieSettingsBase& settings))
      : ATaskBuilder(TaskNames::ChanceIdle), random_(random), settings_(settings) {}
  // The task's values are ignored, since the chance comes from the enemy's settings. Check is
  // therefore left as the base has it, doing nothing.
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) override;

 private:
  IRandomProvider& random_;
  const IZombieSettingsBase& settings_;
};

// Draws a new duration at every start.
class IdleActionBuilder final : public ATaskBuilder {
 public:
  INJECT(IdleActionBuilder(ITimeProvider& time, IZombieSettingsBase& settings, IRandomProvider& random))
      : ATaskBuilder(TaskNames::Idle), time_(time), settings_(settings), random_(random) {}
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) override;

 private:
  // The wait nodes keep a reference to this clock, so it must live longer than any tree built with
  // it.
  const ITimeProvider& time_;
  const IZombieSettingsBase& settings_;
  IRandomProvider& random_;
};

}  // namespace InDevelopment

}  // namespace Game::Models::Ai::Tasks
