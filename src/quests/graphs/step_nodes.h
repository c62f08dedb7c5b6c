#pragma once

#include <string>
#include <vector>

#include "core/values/item_sources.h"
#include "core/values/objects.h"
#include "quests/graphs/quest_nodes.h"

// The steps of missions, and what is done before and after them.
namespace Game::Models::Mission::Quests {

namespace Steps {

// Waits until so many items have come from that source into the inventory or the inbox.
class ObtainItemsOfSameTypeQuestStepNode final : public QuestStepNode {
 public:
  class TaskBuilder;

  ::Db::EObjectType objectType = ::Db::EObjectType::None;
  Container::ItemToContainerSource source{};
  int amount = 0;

  ObtainItemsOfSameTypeQuestStepNode() {
    DeclareInputs({"objectType", "amount"});
    DeclareOutputs({"eachObtainPostActions"});
  }

  types::Value GetParameter() const override { return objectType; }

  RECORD(ObtainItemsOfSameTypeQuestStepNode, (title), (objectType), (source), (amount))
};

}  // namespace Steps

namespace PreStepActions {

// Puts items into the drop container that is nearest to the player, unless the location has just these.
class AbstractAddObjectInNearestDropContainerPreSa : public APreStepAction {
 public:
  template <class Node>
  class ATaskBuilder;

  struct AddingItemInfo {
    ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
    int Amount = 0;

    RECORD(AddingItemInfo, (ObjectType), (Amount))
  };

  std::string locationName;

  virtual AddingItemInfo GetAddingItemInfo() const = 0;

 protected:
  AbstractAddObjectInNearestDropContainerPreSa() { DeclareInputs({"locationName"}); }
};

class AddItemInNearestDropContainerPreSa final : public AbstractAddObjectInNearestDropContainerPreSa {
 public:
  class TaskBuilder;

  ::Db::EObjectType objectType = ::Db::EObjectType::None;
  int amount = 0;

  AddingItemInfo GetAddingItemInfo() const override { return {objectType, amount}; }

  RECORD(AddItemInNearestDropContainerPreSa, (locationName), (objectType), (amount))
};

class AddNoteInNearestDropContainerPreSa final : public AbstractAddObjectInNearestDropContainerPreSa {
 public:
  class TaskBuilder;

  AddingItemInfo GetAddingItemInfo() const override { return {::Db::EObjectType::Note, 1}; }

  RECORD(AddNoteInNearestDropContainerPreSa, (locationName))
};

// The step does not wait for the dialog to be dismissed.
class DialogShowPreSa final : public APreStepAction {
 public:
  class TaskBuilder;

  ::Utils::Localization::Generated::ELocalizationKey descriptionLocKey{};
  // For a mission's last word, since the mission that goes on next speaks in the same moment.
  bool staysUntilRead = false;

  RECORD(DialogShowPreSa, (descriptionLocKey), (staysUntilRead))
};

// Marks what the step's collectors find, as its MarkerProperty says.
class SetMarkerToAllQuestItemsPreSa final : public APreStepAction {
 public:
  class TaskBuilder;
};

}  // namespace PreStepActions

namespace PostStepActions {

class AddItemInDropContainerNearPointPostSa final : public APostStepAction {
 public:
  class TaskBuilder;

  ::Db::EObjectType objectType = ::Db::EObjectType::None;
  int amount = 0;
  // The name of a scene object; the drop container nearest to it gets the items.
  std::string spawnPoint;

  RECORD(AddItemInDropContainerNearPointPostSa, (objectType), (amount), (spawnPoint, types::Required{}))
};

class AddRecordToNotesDiaryPostSa final : public APostStepAction {
 public:
  class TaskBuilder;

  ::Utils::Localization::Generated::ELocalizationKey recordLocKey{};
  // There is no screen for the diary.
  bool showDiary = true;

  RECORD(AddRecordToNotesDiaryPostSa, (recordLocKey), (showDiary))
};

// Removes the marks of the whole quest, not only those of its step.
class RemoveMarkerFromAllQuestItemsPostSa final : public APostStepAction {
 public:
  class TaskBuilder;
};

}  // namespace PostStepActions
}  // namespace Game::Models::Mission::Quests
