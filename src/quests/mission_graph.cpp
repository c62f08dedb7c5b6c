/*
 * Reads a mission's own fields and checks that its quests form one playable chain. The checks
 * build on each other: circles are ruled out first, because the later walks follow OutputNode
 * until it gives null. After that come the quests with their stages, and last the marker actions
 * with their steps.
 */
#include "quests/mission_graph.h"

#include <set>

#include "engine/content/asset_text.h"
#include "quests/graphs/properties.h"
#include "quests/graphs/step_nodes.h"

namespace Game::Models::Mission {
namespace {

using graph::GraphText;
using Quests::AQuestNode;
using Quests::QuestInfoNode;

// Matches subclasses of T too and keeps the order of the mission's nodes. The pointers own
// nothing; the nodes stay with the mission.
template <class T>
std::vector<T*> NodesOf(const MissionGraph& mission) {
  std::vector<T*> found;
  for (const auto& node : mission.nodes()) {
    if (auto* match = dynamic_cast<T*>(node.get())) found.push_back(match);
  }
  return found;
}

// Fails at the node whose output leads back.
void RefuseCircle(const AQuestNode& start, const GraphText& text) {
  std::set<const AQuestNode*> passed;
  for (const AQuestNode* node = &start; node; node = node->OutputNode()) {
    passed.insert(node);
    // Null is never put into the set, so the end of a chain passes. With A to B, B to C and C back
    // to B, the failure is reported at C.
    if (passed.contains(node->OutputNode())) text.Fail(*node, "The quests lead in a circle from here");
  }
}

// Every quest lies on the one chain and has an end, or the mission would never complete.
void CheckQuests(const MissionGraph& mission, const GraphText& text) {
  std::set<const AQuestNode*> chain;
  for (const AQuestNode* node = mission.firstStartQuestInfo; node; node = node->OutputNode())
    chain.insert(node);
  for (const QuestInfoNode* quest : NodesOf<QuestInfoNode>(mission)) {
    if (!chain.contains(quest)) text.Fail(*quest, "No quest of the mission leads to this one");
    // Walks over any number of stages, even none. Info, stage, stage, complete passes; a chain
    // that stops early, or meets another QuestInfoNode first, fails, as the cast then gives null.
    const AQuestNode* end = quest->OutputNode();
    while (dynamic_cast<const Quests::StartStepNode*>(end)) end = end->OutputNode();
    if (!dynamic_cast<const Quests::CompleteQuestNode*>(end))
      text.Fail(*quest, "The stages of this quest lead to no CompleteQuestNode");
  }
  for (const auto* stage : NodesOf<Quests::StartStepNode>(mission)) {
    // Only asks for a connection; the class of the children is tested when Children() casts them.
    if (!stage->GetOutputPort("children").IsConnected()) text.Fail(*stage, "A stage needs steps");
  }
}

// What marks things, and what takes the marks away, goes by the property of its step.
void CheckMarkerActions(const MissionGraph& mission, const GraphText& text) {
  const auto check = [&](const graph::Node& action, const graph::Port& port) {
    // An action whose first connection is missing or leads to no step is let through. GetProperty
    // also sees the first connection only, so a MarkerProperty connected behind another property
    // does not count.
    const auto* const step = Utils::FirstNodeAt<Quests::QuestStepNode>(port);
    if (step && !step->GetProperty<Quests::Properties::MarkerProperty>())
      text.Fail(action, "The step of this action needs a MarkerProperty");
  };
  for (const auto* action : NodesOf<Quests::PreStepActions::SetMarkerToAllQuestItemsPreSa>(mission))
    check(*action, action->GetOutputPort("output"));
  for (const auto* action : NodesOf<Quests::PostStepActions::RemoveMarkerFromAllQuestItemsPostSa>(mission))
    check(*action, action->GetInputPort("input"));
}

}  // namespace

void MissionGraph::ReadOwn(const GraphText& text) {
  const engine::AssetText& asset = text.asset();
  asset.ReadFields(asset.node(), types::TypeOf<MissionGraph>(), &types::RecordTypeOf<MissionGraph>(), this,
                   {"nodes", "firstStartQuestInfo"});
  if (const io::JsonNode* name = asset.node().Find("firstStartQuestInfo")) {
    // The asset gives the first quest by node name, so it is looked up among the graph's nodes; a
    // node of another class casts to null and fails.
    firstStartQuestInfo = dynamic_cast<const Quests::QuestInfoNode*>(&text.Named(*name));
    if (!firstStartQuestInfo) asset.Fail(*name, "A mission begins with a QuestInfoNode");
  }
  // Starts from every quest node, not just the first, so a circle off the main chain is found too.
  for (const AQuestNode* node : NodesOf<AQuestNode>(*this)) RefuseCircle(*node, text);
  if (!firstStartQuestInfo) asset.Fail(asset.node(), "A mission needs a firstStartQuestInfo");
  CheckQuests(*this, text);
  CheckMarkerActions(*this, text);
}

std::vector<Quests::QuestInfoNode*> MissionGraphExtensions::GetQuestInfos(const MissionGraph& mission) {
  return NodesOf<Quests::QuestInfoNode>(mission);
}

std::vector<Quests::QuestStepNode*> MissionGraphExtensions::GetQuestSteps(const MissionGraph& mission) {
  return NodesOf<Quests::QuestStepNode>(mission);
}

}  // namespace Game::Models::Mission
