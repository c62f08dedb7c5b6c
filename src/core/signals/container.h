/*
 * Tells of items that enter, leave or are split in containers, and of containers that are opened,
 * emptied, unlocked or enlarged. RECORD lists a signal's fields with their attributes, and
 * RECORD_ATTRIBUTES says whether the signal as a whole feeds the analytics, the game log or both.
 * A signal without these attributes makes neither an event nor a line and serves only those that
 * listen for it.
 */
#pragma once

#include <optional>
#include <string>

#include "core/signals/attributes.h"
#include "core/uid.h"
#include "core/values/add_item_response.h"
#include "core/values/complete_action_source_type.h"
#include "core/values/containers.h"
#include "core/values/item_sources.h"
#include "core/values/objects.h"
#include "types/record.h"

namespace Game::Signals {

// Each expansion makes an event, but only one of the inventory makes a log line. With AddedSlots 5
// and TotalSlots 20 the line shows the 5, while the event carries both numbers.
struct SignalContainerExpand {
  Uid ContainerUid;
  int AddedSlots = 0;
  int TotalSlots = 0;
  bool IsInventory = false;
  ::Core::Utils::CompleteActionSourceType SourceType = ::Core::Utils::CompleteActionSourceType::Ads;
  int Price = 0;

  RECORD(SignalContainerExpand, (ContainerUid), (AddedSlots, GameLogAttribute{0}), (TotalSlots),
         (IsInventory, OverrideAttribute{"inventory"}, GameLogActivateAttribute{}), (SourceType), (Price))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, ISignalGameLog{},
                    GameLogAttribute{::Db::GameLog::GameLogType::ExpandInventory})
};

// The condition names only the own analytics, so AppMetrica gets an event for other containers
// too.
struct SignalTakeAllItemsFromContainer {
  Uid ContainerUid;
  bool IsDropContainer = false;
  bool RewardX2 = false;

  RECORD(SignalTakeAllItemsFromContainer, (ContainerUid), (IsDropContainer), (RewardX2))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, SendIfAttribute{OwnAnalytics, "IsDropContainer"})
};

struct SignalEquipItem {
  ::Db::EObjectType ItemType = ::Db::EObjectType::None;
  ::Db::Objects::EEquipmentType EquipmentType = ::Db::Objects::EEquipmentType::None;

  RECORD(SignalEquipItem, (ItemType), (EquipmentType))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

}  // namespace Game::Signals

namespace Game::Signals::Container {

// IsInventoryOrInbox is no parameter of the event, yet it decides twice: without it there is no
// log line and no AppMetrica event. The own analytics gets an event either way.
struct SignalAddItemInContainer {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  int AddedCount = 0;
  // DiaryReward keeps the item out of the game log only; the event is still made and names the
  // source.
  std::optional<::Game::Models::Container::ItemToContainerSource> Source;
  bool IsInventoryOrInbox = false;
  std::optional<std::string> ToContainerName;
  std::string LocationName;
  std::optional<::Game::Models::Location::EContainerID> DropContainerID;

  RECORD(SignalAddItemInContainer, (ObjectType, GameLogAttribute{1}), (AddedCount, GameLogAttribute{0}),
         (Source,
          GameLogIgnoreIfEqualAttribute{::Game::Models::Container::ItemToContainerSource::DiaryReward}),
         (IsInventoryOrInbox, IgnoreAttribute{}, GameLogActivateAttribute{}), (ToContainerName),
         (LocationName), (DropContainerID, OverrideAttribute{"container_id"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"game.item.get"},
                    SendIfAttribute{AppMetrica, "IsInventoryOrInbox"}, ISignalGameLog{},
                    GameLogAttribute{::Db::GameLog::GameLogType::AddItemToContainer})
};

// For the game log alone, and only when the item was meant for the inventory. No field claims a
// gap, so the line does not show the type, count or error.
struct SignalFailAddItemToContainer {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  int Count = 0;
  ::Game::Models::Container::AddItemResponse::ErrorType Error =
      ::Game::Models::Container::AddItemResponse::ErrorType::NoFreeSlots;
  bool IsInventory = false;

  RECORD(SignalFailAddItemToContainer, (ObjectType), (Count), (Error),
         (IsInventory, GameLogActivateAttribute{}))
  RECORD_ATTRIBUTES(ISignalGameLog{}, GameLogAttribute{::Db::GameLog::GameLogType::FailAddItem})
};

// The log line takes the count in gap 0 and the type in gap 1. SignalAddItemToFuelSlot makes a
// line of the same type, so the gaps must stay alike in both.
struct SignalRemoveItemFromContainer {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  Uid SourceUid;
  int RemovedCount = 0;
  Uid ContainerUid;
  bool IsInventory = false;
  std::optional<::Game::Models::Container::ItemFromContainerSource> Source;

  RECORD(SignalRemoveItemFromContainer, (ObjectType, GameLogAttribute{1}), (SourceUid),
         (RemovedCount, GameLogAttribute{0}), (ContainerUid), (IsInventory, GameLogActivateAttribute{}),
         (Source,
          GameLogIgnoreIfEqualAttribute{::Game::Models::Container::ItemFromContainerSource::DiaryReward}))
  RECORD_ATTRIBUTES(ISignalGameLog{}, GameLogAttribute{::Db::GameLog::GameLogType::RemoveItemFromContainer})
};

// Success starts as false, so whoever fires this must set it after a split that worked.
struct SignalSplitItemInContainer {
  Uid ItemUid;
  Uid ContainerUid;
  bool Success = false;

  RECORD(SignalSplitItemInContainer, (ItemUid), (ContainerUid), (Success))
};

}  // namespace Game::Signals::Container

namespace Game::Signals::DropContainer {

struct SignalOpenDropContainer {
  Uid DropContainerUid;
};

// A container with others in it.
struct SignalOpenComplexContainer {
  // Both fields are of one type and the inner container comes first; swapping them in a braced
  // list would still compile.
  Uid InnerContainerUid;
  Uid MainContainerUid;
};

struct SignalUnlockDropContainer {
  ::Core::Utils::CompleteActionSourceType SourceType = ::Core::Utils::CompleteActionSourceType::Ads;
  int Price = 0;

  RECORD(SignalUnlockDropContainer, (SourceType), (Price))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

}  // namespace Game::Signals::DropContainer
