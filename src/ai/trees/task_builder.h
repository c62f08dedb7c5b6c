#pragma once

#include <string>
#include <string_view>

#include "ai/trees/tree_settings.h"
#include "behaviour/tree_builder.h"
#include "types/interfaces.h"

class GameEntity;

namespace Game::Models::Ai {

using ::Db::Ai::BTreeTask;
using ::Db::Ai::TaskValues;

// Turns the tasks of one name into nodes. One builder serves all enemies, so what an enemy's task remembers
// belongs in its node or its entity.
struct ITaskBuilder {
  virtual ~ITaskBuilder() = default;
  // With blanks: "move to target".
  virtual const char* Name() const = 0;
  // Adds the task's node, or opens it. An error where a parameter is missing or wrong.
  virtual void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) = 0;
  // After the task's children.
  virtual void End(behaviour::TreeBuilder& tree) = 0;
  // Raises the error that building this task would, but needs no enemy and draws no random value.
  virtual void Check(const BTreeTask& task) const = 0;
};

struct IAiTaskBuildersLibrary {
  virtual ~IAiTaskBuildersLibrary() = default;
  // An error when no builder answers to the name.
  virtual ITaskBuilder& Get(std::string_view name) const = 0;
};

class ATaskBuilder : public Implements<ITaskBuilder> {
 public:
  explicit ATaskBuilder(const char* name) : name_(name) {}

  const char* Name() const final { return name_; }
  void End(behaviour::TreeBuilder& /*tree*/) override {}
  void Check(const BTreeTask& /*task*/) const override {}

 protected:
  // An error that names the task and the parameter where that is missing or no such number.
  const std::string& Text(const TaskValues& taskValues, std::string_view key) const;
  int Integer(const TaskValues& taskValues, std::string_view key) const;
  float Number(const TaskValues& taskValues, std::string_view key) const;

 private:
  const char* name_;
};

// For a condition without parameters.
class AConditionBuilder : public ATaskBuilder {
 public:
  using ATaskBuilder::ATaskBuilder;
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) final;

 private:
  virtual bool Holds(const GameEntity& enemy) = 0;
};

// For an action without parameters that is over within its tick.
class AActionBuilder : public ATaskBuilder {
 public:
  using ATaskBuilder::ATaskBuilder;
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) final;

 private:
  // Whether it could.
  virtual bool Act(GameEntity& enemy) = 0;
};

}  // namespace Game::Models::Ai
