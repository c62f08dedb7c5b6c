#pragma once

#include <typeinfo>

#include "behaviour/tree_builder.h"
#include "quests/graphs/quest_nodes.h"
#include "types/interfaces.h"

class GameContext;
class QuestActionContext;
class QuestEntity;

// A builder turns the nodes of one class into tasks. It serves all quests, so what a quest must remember
// lives in those tasks.
namespace Game::Models::Mission::BehaviorTree {

struct IQuestNodeTaskBuilder {
  virtual ~IQuestNodeTaskBuilder() = default;
  virtual const std::type_info& NodeType() const = 0;
  // Adds the node's tasks where the tree stands open.
  virtual void Fill(behaviour::TreeBuilder& tree, QuestEntity& quest, const graph::Node& node) = 0;
};

struct IQuestTaskBuildersLibrary {
  virtual ~IQuestTaskBuildersLibrary() = default;
  // For exactly that class; an ArgumentError when it has none.
  virtual IQuestNodeTaskBuilder& Get(const std::type_info& nodeType) const = 0;
};

// For nodes that have others below them.
class ATaskBuilderWithLibrary : public Implements<IQuestNodeTaskBuilder> {
 public:
  // Set by the library when the scene starts.
  const IQuestTaskBuildersLibrary* TaskBuildersLibrary = nullptr;

 protected:
  template <class Nodes>
  void FillEach(behaviour::TreeBuilder& tree, QuestEntity& quest, const Nodes& nodes) const {
    for (const graph::Node* node : nodes) TaskBuildersLibrary->Get(typeid(*node)).Fill(tree, quest, *node);
  }
};

// For nodes that become one action, which does its work in one tick and succeeds.
template <class Node>
class AActionBuilder : public Implements<IQuestNodeTaskBuilder> {
 public:
  const std::type_info& NodeType() const final { return typeid(Node); }

  void Fill(behaviour::TreeBuilder& tree, QuestEntity& quest, const graph::Node& node) final {
    const auto act = [this, &quest, &node] {
      Act(quest, static_cast<const Node&>(node));
      return behaviour::Status::Success;
    };
    taskName_ ? tree.Do(taskName_, act) : tree.Do(act);
  }

 protected:
  explicit AActionBuilder(const char* taskName = nullptr) : taskName_(taskName) {}

 private:
  virtual void Act(QuestEntity& quest, const Node& node) = 0;

  const char* taskName_;
};

}  // namespace Game::Models::Mission::BehaviorTree

namespace Game::Models::Mission::Quests {

// Every step is a sequence: the check of its location, its pre-actions, its body, its post-actions.
class QuestStepNode::ATaskBuilder : public BehaviorTree::ATaskBuilderWithLibrary {
 public:
  void Fill(behaviour::TreeBuilder& tree, QuestEntity& quest, const graph::Node& node) override;

 protected:
  ATaskBuilder(GameContext& game, QuestActionContext& questAction) : game_(game), questAction_(questAction) {}

  GameContext& game_;
  QuestActionContext& questAction_;

 private:
  virtual void FillBody(behaviour::TreeBuilder& tree, QuestEntity& quest, const QuestStepNode& step) = 0;
};

}  // namespace Game::Models::Mission::Quests
