#pragma once

#include <string>
#include <vector>

#include "core/localization/localization_key.h"
#include "quests/graphs/neighbours.h"

// The nodes that quests are made of. Nodes hold no state of a quest: the TaskBuilder of each class turns them
// into the tasks of a quest's tree (quests/trees), and those do.
namespace Game::Models::Mission::Quests {

namespace ItemEntityCollectors {
class AEntitiesOfInterestCollector;
}

// Done when a step is entered.
class APreStepAction : public graph::Node {
 protected:
  APreStepAction() { DeclareOutputs({"output"}); }
};

// Done when a step has succeeded.
class APostStepAction : public graph::Node {
 protected:
  APostStepAction() { DeclareInputs({"input"}); }
};

// Something that the player must do.
class QuestStepNode : public graph::Node {
 public:
  using Collector = ItemEntityCollectors::AEntitiesOfInterestCollector;
  class ATaskBuilder;

  std::string title;

  std::vector<const APreStepAction*> PreActions() const;
  std::vector<const APostStepAction*> PostActions() const;
  std::vector<const Collector*> GetEntitiesOfInterestCollectors() const;

  // These two look at the first connection only, and give null for another class.
  template <class T>
  const T* GetProperty() const {
    return Utils::GetInputValueCastTo<T>(*this, "properties");
  }
  template <class T>
  const T* GetEoiCollector() const {
    return Utils::GetInputValueCastTo<T>(*this, "entitiesOfInterest");
  }

  // What sets the step apart from others of its title, if anything.
  virtual types::Value GetParameter() const { return {}; }

 protected:
  QuestStepNode();
};

// A link of a quest's chain: its info, its stages, its end.
class AQuestNode : public graph::Node {
 public:
  // The next link, or null.
  const AQuestNode* OutputNode() const { return Utils::GetOutputValueCastTo<AQuestNode>(*this, "output"); }

 protected:
  AQuestNode();
};

class QuestInfoNode final : public AQuestNode {
 public:
  class TaskBuilder;

  std::string title;
  ::Utils::Localization::Generated::ELocalizationKey descriptionLocKey{};

  QuestInfoNode() { DeclareInputs({"totalProgress"}); }

  const std::string& Title() const { return title; }
  ::Utils::Localization::Generated::ELocalizationKey DescriptionLocKey() const { return descriptionLocKey; }
  int TotalProgress() const { return GetInputValue("totalProgress", 1); }

  RECORD(QuestInfoNode, (title), (descriptionLocKey))
};

// A stage: steps that run side by side.
class StartStepNode final : public AQuestNode {
 public:
  class TaskBuilder;

  StartStepNode() { DeclareOutputs({"children"}); }

  std::vector<const QuestStepNode*> Children() const;
};

// Its output leads to the quest that follows.
class CompleteQuestNode final : public AQuestNode {
 public:
  class TaskBuilder;
};

}  // namespace Game::Models::Mission::Quests
