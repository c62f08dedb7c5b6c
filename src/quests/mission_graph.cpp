#include "quests/mission_graph.h"

#include <set>

#include "engine/content/asset_text.h"
#include "quests/graphs/quest_nodes.h"

namespace Game::Models::Mission {
namespace {

using Quests::AQuestNode;

template <class T>
std::vector<T*> NodesOf(const MissionGraph& mission) {
  std::vector<T*> found;
  for (const auto& node : mission.nodes()) {
    if (auto* match = dynamic_cast<T*>(node.get())) found.push_back(match);
  }
  return found;
}

// Fails at the node whose output leads back.
void RefuseCircle(const AQuestNode& start, const graph::GraphText& text) {
  std::set<const AQuestNode*> passed;
  for (const AQuestNode* node = &start; node; node = node->OutputNode()) {
    passed.insert(node);
    if (passed.contains(node->OutputNode())) text.Fail(*node, "The quests lead in a circle from here");
  }
}

}  // namespace

void MissionGraph::ReadOwn(const graph::GraphText& text) {
  const engine::AssetText& asset = text.asset();
  asset.ReadFields(asset.node(), types::TypeOf<MissionGraph>(), &types::RecordTypeOf<MissionGraph>(), this,
                   {"nodes", "firstStartQuestInfo"});
  if (const io::JsonNode* name = asset.node().Find("firstStartQuestInfo")) {
    firstStartQuestInfo = dynamic_cast<const Quests::QuestInfoNode*>(&text.Named(*name));
    if (!firstStartQuestInfo) asset.Fail(*name, "A mission begins with a QuestInfoNode");
  }
  for (const AQuestNode* node : NodesOf<AQuestNode>(*this)) RefuseCircle(*node, text);
}

std::vector<Quests::QuestInfoNode*> MissionGraphExtensions::GetQuestInfos(const MissionGraph& mission) {
  return NodesOf<Quests::QuestInfoNode>(mission);
}

std::vector<Quests::QuestStepNode*> MissionGraphExtensions::GetQuestSteps(const MissionGraph& mission) {
  return NodesOf<Quests::QuestStepNode>(mission);
}

}  // namespace Game::Models::Mission
