/*
 * Sets up the ports of the quest nodes, reads neighbours through them and registers the concrete
 * node classes. The port names are plain strings, so the name a constructor declares must be the
 * one its accessor asks for. The typed lists come from NodesAt, which throws an InvalidCastError
 * on a neighbour of the wrong class.
 */
#include "graph/graph.h"
#include "quests/graphs/collectors.h"
#include "quests/graphs/properties.h"
#include "quests/graphs/registration.h"
#include "quests/graphs/step_nodes.h"

namespace Game::Models::Mission::Quests {

// GetProperty and GetEoiCollector in the header look up "properties" and "entitiesOfInterest" too,
// so renaming a port here means changing them as well.
QuestStepNode::QuestStepNode() {
  DeclareInputs({"input", "properties", "entitiesOfInterest", "preActions"});
  DeclareOutputs({"postActions"});
}

std::vector<const APreStepAction*> QuestStepNode::PreActions() const {
  return Utils::GetInputValuesAsList<APreStepAction>(*this, "preActions");
}

std::vector<const APostStepAction*> QuestStepNode::PostActions() const {
  return Utils::GetOutputValuesAsList<APostStepAction>(*this, "postActions");
}

std::vector<const QuestStepNode::Collector*> QuestStepNode::GetEntitiesOfInterestCollectors() const {
  return Utils::GetInputValuesAsList<Collector>(*this, "entitiesOfInterest");
}

AQuestNode::AQuestNode() {
  DeclareInputs({"input"});
  DeclareOutputs({"output"});
}

std::vector<const QuestStepNode*> StartStepNode::Children() const {
  return Utils::GetOutputValuesAsList<QuestStepNode>(*this, "children");
}

Properties::MarkerProperty::MarkerProperty() {
  DeclareOutputs({"output"});
  DeclareInputs({"objectType"});
}

const ::Db::Marker::MarkerInfo& Properties::MarkerProperty::MarkerInfo() const {
  // The first call fixes the result: later changes to the fields or to the input no longer reach
  // it. The reference points into this node and must not outlive it.
  if (!markerInfo_) {
    markerInfo_.emplace(type);
    markerInfo_->Sprite = sprite;
    markerInfo_->Offset = offset;
    // The node's own field is the fallback for the input port of the same name.
    markerInfo_->ObjectType = GetInputValue("objectType", objectType);
    markerInfo_->MarkerApplyType = markerApplyType;
  }
  return *markerInfo_;
}

}  // namespace Game::Models::Mission::Quests

// A new concrete node class needs an entry here; the abstract bases have none.
void Modules::Quests::Graphs::RegisterNodes() {
  using namespace Game::Models::Mission::Quests;
  using namespace ItemEntityCollectors;
  using namespace PostStepActions;
  using namespace PreStepActions;
  using namespace Properties;
  using namespace Properties::Progress;
  graph::RegisterNodes<QuestInfoNode, StartStepNode, CompleteQuestNode,
                       Steps::ObtainItemsOfSameTypeQuestStepNode>();
  graph::RegisterNodes<AddItemInNearestDropContainerPreSa, AddNoteInNearestDropContainerPreSa,
                       DialogShowPreSa, SetMarkerToAllQuestItemsPreSa>();
  graph::RegisterNodes<AddItemInDropContainerNearPointPostSa, AddRecordToNotesDiaryPostSa,
                       RemoveMarkerFromAllQuestItemsPostSa>();
  graph::RegisterNodes<LocationProperty, MarkerProperty, ProgressPropertyOneOutput,
                       ProgressPropertyTwoOutputs, ProgressPropertyThreeOutputs>();
  graph::RegisterNodes<AllHostilesInLocationEoiCollector, FirstNEoiCollector, LocationEoiCollector,
                       MultipleItemsInDropContainerEoiCollector, NearestOneEoiCollector>();
}
