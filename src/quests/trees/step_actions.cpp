// What is done before and after steps: items, dialogs, the diary and markers.

#include <fmt/format.h>

#include <limits>

#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/localization/localized_texts.h"
#include "core/signals/messages.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_item_context.h"
#include "quests/generated/in_mission_component.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/quest_entity.h"
#include "quests/graphs/collectors.h"
#include "quests/graphs/properties.h"
#include "quests/graphs/quest_utils.h"
#include "quests/graphs/step_nodes.h"
#include "quests/quest_entities.h"
#include "quests/trees/registration.h"
#include "quests/trees/task_builders.h"
#include "types/log.h"

namespace Game::Models::Mission::Quests {
namespace {

using BehaviorTree::AActionBuilder;
using Properties::MarkerProperty;

// All in one stack. A mission must not fail because the player keeps his things in the crate to which it
// sends him.
void PutInto(ContainerActionContext& requests, const GameEntity& dropContainer, ::Db::EObjectType type,
             int amount) {
  // Files one request for the whole amount. The slot limit is raised to the largest int, so 500
  // pieces stay together whatever a slot holds otherwise, and MakesRoom covers a crate that is
  // already full.
  CreateAddItemInContainer(requests, {.ObjectType = type,
                                      .Count = amount,
                                      .ContainerUid = dropContainer.uid().Value,
                                      .Source = Container::ItemToContainerSource::Mission,
                                      .MaxItemCountInSlot = std::numeric_limits<int>::max(),
                                      .MakesRoom = true});
}

// Action serves only to name the caller in the error. The reference points into the step's own
// property, so copy the marker info before changing it.
template <class Action>
const MarkerProperty& RequireMarkerProperty(const QuestStepNode* step) {
  // A missing step and a step without the property end in the same ArgumentError, so callers may
  // use the step without a null check once this has returned.
  if (const auto* property = step ? step->GetProperty<MarkerProperty>() : nullptr) return *property;
  throw types::ArgumentError(fmt::format("[TaskBuilder] {}, markerProperty of quest step cannot be null.",
                                         types::TypeName<Action>()));
}

}  // namespace

namespace PreStepActions {

// Shared by the item and the note action. Action must offer GetAddingItemInfo() and locationName;
// all else, from the check for an earlier drop to the request, is the same for both.
template <class Action>
class AbstractAddObjectInNearestDropContainerPreSa::ATaskBuilder : public AActionBuilder<Action> {
 protected:
  ATaskBuilder(const char* taskName, GameContext& game, ContainerActionContext& requests,
               ContainerItemContext& items)
      : AActionBuilder<Action>(taskName), game_(game), requests_(requests), items_(items) {}

 private:
  // Looks first for the same stack in the crates of the location and only then picks the crate
  // nearest to the player. In the other order a repeated pass would put the items down a second
  // time.
  void Act(QuestEntity&, const Action& node) final {
    const AddingItemInfo info = node.GetAddingItemInfo();
    const std::string location = node.GetInputValue("locationName", node.locationName);
    if (IsInPlace(info, location)) return;
    const GameEntity* const nearest =
        QuestUtils::GetNearestDropContainerInOasis(game_, game_.playerEntity()->position().Value, location);
    // Without a crate nothing is requested and nothing is logged. The action still counts as a
    // success, since Fill returns Success whenever Act returns, so the quest goes on.
    if (!nearest) return;
    types::Log::Info("[AbstractAddObjectInNearestDropContainerPsa] add item: " + types::FieldsText(info));
    PutInto(requests_, *nearest, info.ObjectType, info.Amount);
  }

  // From an earlier pass, most likely.
  bool IsInPlace(const AddingItemInfo& info, const std::string& location) const {
    // Goes through the crates of the location rather than just the nearest one, because the player
    // may have moved since the earlier pass and another crate may now be nearer.
    for (const GameEntity* container : QuestUtils::DropContainers(game_)) {
      if (!QuestUtils::IsFreeIn(game_, *container, location)) continue;
      for (const ContainerItemEntity* item : GetEntitiesWithInContainer(items_, container->uid().Value)) {
        // The count must match exactly: for an amount of 3, a stack of 3 counts as placed, while
        // stacks of 2 or 5 do not. hasCount() comes before count(), so that items without a count
        // are passed over.
        if (item->objectType().Value == info.ObjectType && item->hasCount() &&
            item->count().Value == info.Amount)
          return true;
      }
    }
    return false;
  }

  GameContext& game_;
  ContainerActionContext& requests_;
  // Only read, to find what already lies in the crates; additions go through requests_.
  const ContainerItemContext& items_;
};

// Adds just the task name and a constructor for the container to call, as the base's is protected.
// What is added, and how much, comes from the node.
class AddItemInNearestDropContainerPreSa::TaskBuilder final
    : public ATaskBuilder<AddItemInNearestDropContainerPreSa> {
 public:
  INJECT(TaskBuilder(GameContext& game, ContainerActionContext& requests, ContainerItemContext& items))
      : ATaskBuilder("AddItemInNearestDropContainer", game, requests, items) {}
};

class AddNoteInNearestDropContainerPreSa::TaskBuilder final
    : public ATaskBuilder<AddNoteInNearestDropContainerPreSa> {
 public:
  INJECT(TaskBuilder(GameContext& game, ContainerActionContext& requests, ContainerItemContext& items))
      : ATaskBuilder("AddNoteInNearestDropContainer", game, requests, items) {}
};

// Passes no task name, so Fill adds the action to the tree without one.
class DialogShowPreSa::TaskBuilder final : public AActionBuilder<DialogShowPreSa> {
 public:
  INJECT(TaskBuilder(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

 private:
  // Fires the signal and does not wait for the dialog: the action succeeds in the same tick, also
  // when staysUntilRead is set. A step that has to wait for the player needs a body that does so.
  void Act(QuestEntity&, const DialogShowPreSa& node) override {
    signalBus_.Fire(Signals::SignalShowDialogPopup{
        ::Utils::Localization::Lu::ToLocString(node.descriptionLocKey), nullptr, node.staysUntilRead});
  }

  inject::SignalBus& signalBus_;
};

// Runs ahead of its step and therefore finds it at the output port, whereas the post-action that
// removes the markers finds its step at the input.
class SetMarkerToAllQuestItemsPreSa::TaskBuilder final
    : public AActionBuilder<SetMarkerToAllQuestItemsPreSa> {
 public:
  INJECT(TaskBuilder(inject::Container& container))
      : AActionBuilder("SetMarkerToAllQuestItems"), container_(container) {}

 private:
  void Act(QuestEntity& quest, const SetMarkerToAllQuestItemsPreSa& node) override {
    const auto* const step = Utils::GetOutputValueCastTo<QuestStepNode>(node, "output");
    // A copy, because the quest's uid is written into it below and the property in the graph must
    // stay as it is. All entities marked in this pass share this one copy, so a later change to it
    // would show on each of them.
    const auto info = std::make_shared<::Db::Marker::MarkerInfo>(
        RequireMarkerProperty<SetMarkerToAllQuestItemsPreSa>(step).MarkerInfo());
    // Has to be set before the markers are handed out. RemoveMarkerFromAllQuestItemsPostSa removes
    // marks by this same uid.
    info->QuestUid = quest.uid().Value;
    // The step cannot be null here: RequireMarkerProperty would have thrown.
    AddMarkers(step->GetEntitiesOfInterestCollectors(), info);
  }

  void AddMarkers(const std::vector<const QuestStepNode::Collector*>& collectors,
                  const std::shared_ptr<::Db::Marker::MarkerInfo>& info) const {
    for (const QuestStepNode::Collector* collector : collectors) {
      const auto found = collector->GetAllEntities(container_);
      // A collector may return nothing at all; the others still get their turn.
      if (!found) continue;
      // Replacing also works for an entity that is already marked, from an earlier pass or by
      // another collector; it then carries the new info.
      for (GameEntity* entity : *found) entity->ReplaceMarked(info);
    }
  }

  inject::Container& container_;
};

}  // namespace PreStepActions

namespace PostStepActions {

// Does not look for items from an earlier pass, as the pre-actions above do: each run that finds
// the point and a crate files another request.
class AddItemInDropContainerNearPointPostSa::TaskBuilder final
    : public AActionBuilder<AddItemInDropContainerNearPointPostSa> {
 public:
  INJECT(TaskBuilder(GameContext& game, ContainerActionContext& requests))
      : AActionBuilder("AddItemInDropContainerNearPoint"), game_(game), requests_(requests) {}

 private:
  void Act(QuestEntity&, const AddItemInDropContainerNearPointPostSa& node) override {
    // Looked up by name on each run, so the object needs to be in the scenes only when the step
    // ends, not when the tree is built.
    const engine::SceneObject* const point = engine::Device::Current().scenes().FindObject(node.spawnPoint);
    // Raised, it would come again in every frame, and keep the quest from going on.
    if (!point) return types::Log::Error("There is no object '" + node.spawnPoint + "' to put items near");
    // Distance is measured from the point, not from the player. If there is no crate, nothing is
    // requested and the quest goes on.
    if (const GameEntity* nearest = QuestUtils::GetNearestDropContainerInOasis(game_, point->position(), {}))
      PutInto(requests_, *nearest, node.objectType, node.amount);
  }

  GameContext& game_;
  ContainerActionContext& requests_;
};

class AddRecordToNotesDiaryPostSa::TaskBuilder final : public AActionBuilder<AddRecordToNotesDiaryPostSa> {
 public:
  INJECT(TaskBuilder(MissionActionContext& requests))
      : AActionBuilder("AddRecordToNotesDiary"), requests_(requests) {}

 private:
  void Act(QuestEntity& quest, const AddRecordToNotesDiaryPostSa& node) override {
    // The quest must belong to a mission, whose uid the record carries. The text goes along as a
    // localization key, not as translated words.
    requests_.CreateEntity()->AddAddMissionRecord(quest.inMission().MissionUid, node.recordLocKey);
  }

  MissionActionContext& requests_;
};

class RemoveMarkerFromAllQuestItemsPostSa::TaskBuilder final
    : public AActionBuilder<RemoveMarkerFromAllQuestItemsPostSa> {
 public:
  INJECT(TaskBuilder(GameContext& game)) : AActionBuilder("RemoveMarkerFromAllQuestItems"), game_(game) {}

 private:
  void Act(QuestEntity& quest, const RemoveMarkerFromAllQuestItemsPostSa& node) override {
    // Called only for its exception; the result is dropped. A step without a marker property is
    // reported as an error here, although the removal below does not need the property.
    RequireMarkerProperty<RemoveMarkerFromAllQuestItemsPostSa>(
        Utils::GetInputValueCastTo<QuestStepNode>(node, "input"));
    // Goes by the quest's uid alone, so it is not limited to the entities that this step's
    // collectors would find now. An entity that has since dropped out of a collector is no
    // obstacle.
    Ecs::Quest::RemoveQuestMarks(game_, quest.uid().Value);
  }

  GameContext& game_;
};

}  // namespace PostStepActions
}  // namespace Game::Models::Mission::Quests

// Binds one instance of each builder for all quests, which is why the builders keep no state of a
// quest. A new action needs a line here too: the library throws an ArgumentError for a node class
// that has no builder.
void Modules::Quests::Trees::BindStepActionBuilders(inject::Container& container) {
  using namespace Game::Models::Mission::Quests::PostStepActions;
  using namespace Game::Models::Mission::Quests::PreStepActions;
  container.BindInterfaces<AddItemInDropContainerNearPointPostSa::TaskBuilder>().Single();
  container.BindInterfaces<AddRecordToNotesDiaryPostSa::TaskBuilder>().Single();
  container.BindInterfaces<RemoveMarkerFromAllQuestItemsPostSa::TaskBuilder>().Single();
  container.BindInterfaces<AddItemInNearestDropContainerPreSa::TaskBuilder>().Single();
  container.BindInterfaces<AddNoteInNearestDropContainerPreSa::TaskBuilder>().Single();
  container.BindInterfaces<DialogShowPreSa::TaskBuilder>().Single();
  container.BindInterfaces<SetMarkerToAllQuestItemsPreSa::TaskBuilder>().Single();
}
