#pragma once

#include <optional>
#include <string>

#include "core/complete_action_source_type.h"
#include "core/db/enums/objects.h"
#include "core/uid.h"
#include "inventory/add_item_response.h"
#include "inventory/item_sources.h"
#include "types/record.h"
#include "world/container_id.h"

namespace Game::Signals {

struct SignalContainerExpand {
  Uid ContainerUid;
  int AddedSlots = 0;
  int TotalSlots = 0;
  bool IsInventory = false;
  ::Core::Utils::CompleteActionSourceType SourceType = ::Core::Utils::CompleteActionSourceType::Ads;
  int Price = 0;

  RECORD(SignalContainerExpand, (ContainerUid), (AddedSlots), (TotalSlots), (IsInventory), (SourceType),
         (Price))
};

}  // namespace Game::Signals

namespace Game::Signals::Container {

struct SignalAddItemInContainer {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  int AddedCount = 0;
  std::optional<::Game::Models::Container::ItemToContainerSource> Source;
  bool IsInventoryOrInbox = false;
  std::optional<std::string> ToContainerName;
  std::string LocationName;
  std::optional<::Game::Models::Location::EContainerID> DropContainerID;

  RECORD(SignalAddItemInContainer, (ObjectType), (AddedCount), (Source), (IsInventoryOrInbox),
         (ToContainerName), (LocationName), (DropContainerID))
};

struct SignalFailAddItemToContainer {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  int Count = 0;
  ::Game::Models::Container::AddItemResponse::ErrorType Error =
      ::Game::Models::Container::AddItemResponse::ErrorType::NoFreeSlots;
  bool IsInventory = false;

  RECORD(SignalFailAddItemToContainer, (ObjectType), (Count), (Error), (IsInventory))
};

struct SignalRemoveItemFromContainer {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  Uid SourceUid;
  int RemovedCount = 0;
  Uid ContainerUid;
  bool IsInventory = false;
  std::optional<::Game::Models::Container::ItemFromContainerSource> Source;

  RECORD(SignalRemoveItemFromContainer, (ObjectType), (SourceUid), (RemovedCount), (ContainerUid),
         (IsInventory), (Source))
};

struct SignalSplitItemInContainer {
  Uid ItemUid;
  Uid ContainerUid;
  bool Success = false;

  RECORD(SignalSplitItemInContainer, (ItemUid), (ContainerUid), (Success))
};

}  // namespace Game::Signals::Container
