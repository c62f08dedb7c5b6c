#pragma once

#include "core/uid.h"

class ContainerItemEntity;

namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy {

// What becomes of a stack that is dropped onto a slot. The slot's screen makes one for each drop.
class IDropSlotStrategy {
 public:
  virtual ~IDropSlotStrategy() = default;
  // The container is the slot's own; itemUid names the stack that lies in the slot, or is empty.
  virtual void MoveItemToSlot(ContainerItemEntity& selectedItem, Uid containerUid, Uid itemUid,
                              int slotIndex) = 0;
};

}  // namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy
