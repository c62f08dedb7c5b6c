#pragma once

#include <functional>
#include <optional>

#include "core/uid.h"
#include "core/values/item_sources.h"
#include "core/values/objects.h"

namespace Game::Models::Container {

struct AddItemToContainerData {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  // A request for 0 items does nothing.
  int Count = 0;
  Uid ContainerUid = {};
  Uid FromContainerUid = {};
  std::optional<ItemToContainerSource> Source = {};
  // Called once the items went in, with the stack made or filled last; not called for coins added to the
  // inventory.
  std::function<void(Uid)> SuccessAction = {};
  // Called when the items did not fit.
  std::function<void()> FailAction = {};
  // Takes the place of the item kind's own stack size.
  std::optional<int> MaxItemCountInSlot = {};
  // New stacks go into this one slot only.
  std::optional<int> SlotIndex = {};
  // A full container gets another slot.
  bool MakesRoom = false;
};

struct MoveItemToAnotherContainerData {
  // The stack to move, and the container that it is in.
  Uid SourceUid;
  Uid SourceContainerUid;
  Uid TargetContainerUid;
  std::optional<ItemToContainerSource> Source = {};
  // The count that arrives is the stack's count times this, except for notes.
  int Multiplier = 0;
  std::function<void()> SuccessAction = {};
};

}  // namespace Game::Models::Container
