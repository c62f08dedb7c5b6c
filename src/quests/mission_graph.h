#pragma once

#include <string>
#include <vector>

#include "core/db/services/reward.h"
#include "core/localization/localization_key.h"
#include "graph/graph.h"

namespace Game::Models::Mission {

namespace Quests {
class QuestInfoNode;
class QuestStepNode;
}  // namespace Quests

// A mission as content describes it, known by the name of its asset; docs/missions.md tells how to write one.
class MissionGraph final : public graph::NodeGraph {
 public:
  std::vector<Db::Reward::RewardVo> rewards;
  ::Utils::Localization::Generated::ELocalizationKey titleKey{};
  ::Utils::Localization::Generated::ELocalizationKey descriptionLocKey{};
  // The quest with which the mission begins; one of its nodes.
  const Quests::QuestInfoNode* firstStartQuestInfo = nullptr;

  const std::string& Name() const { return name(); }
  const std::vector<Db::Reward::RewardVo>& Rewards() const { return rewards; }

  RECORD(MissionGraph, (rewards), (titleKey), (descriptionLocKey))

 private:
  void ReadOwn(const graph::GraphText& text) override;
};

// In the order of the graph's nodes.
inline namespace MissionGraphExtensions {
std::vector<Quests::QuestInfoNode*> GetQuestInfos(const MissionGraph& mission);
std::vector<Quests::QuestStepNode*> GetQuestSteps(const MissionGraph& mission);
}  // namespace MissionGraphExtensions

}  // namespace Game::Models::Mission
