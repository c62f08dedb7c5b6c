#pragma once

#include <memory>

class QuestEntity;

namespace behaviour {
class Tree;
}
namespace Game::Models::Mission::Quests {
class QuestInfoNode;
}

namespace Game::Models::Mission::BehaviorTree {

struct IQuestBehaviourTreeFactory {
  virtual ~IQuestBehaviourTreeFactory() = default;
  // The quest's stages in a sequence, up to its completion. The tree refers to the quest and to the nodes of
  // the graph. An ArgumentError for a stage without steps, an InvalidCastError for a node at the wrong port.
  virtual std::shared_ptr<behaviour::Tree> Create(QuestEntity& quest, const Quests::QuestInfoNode& info) = 0;
};

}  // namespace Game::Models::Mission::BehaviorTree
