#pragma once

#include <memory>

#include "core/uid.h"
#include "inventory/container_request_data.h"
#include "inventory/drop_slot_strategy.h"
#include "types/maths.h"

class ContainerActionContext;
class ContainerActionEntity;
class ContainerContext;

namespace Game::Models::Container {
struct DropContainerContent;
}

// Requests that several folders make, each on a new entity.
inline namespace ContainerActionExtensions {

ContainerActionEntity* CreateAddItemInContainer(ContainerActionContext& context,
                                                Game::Models::Container::AddItemToContainerData data);
// For what was paid for: when the inventory has no room for all of it by then, it waits in the inbox.
void CreateAddItemInInventoryOrInbox(ContainerActionContext& context, const ContainerContext& containers,
                                     Db::EObjectType objectType, int count,
                                     Game::Models::Container::ItemToContainerSource source);
// One such request for each item that was rolled.
void RequestContent(ContainerActionContext& context,
                    const Game::Models::Container::DropContainerContent& content);
void CreateSelectSlot(ContainerActionContext& context, Uid itemUid);
void CreateUnselectSlot(ContainerActionContext& context, Uid itemUid);
// Drops the stack that is selected and being dragged. itemUid names the stack in the slot, or is empty.
void CreateDropContainerSlot(
    ContainerActionContext& context, Uid containerUid, Uid itemUid, int slotIndex,
    std::shared_ptr<Ecs::ContainerAction::Systems::DragAndDrop::Strategy::IDropSlotStrategy> strategy);
void CreateEndDragContainerSlot(ContainerActionContext& context);
// The position is the finger's, on the screen.
void CreateDragSlot(ContainerActionContext& context, Uid uid, const types::Vector3& position);
void ChangeItemDurability(ContainerActionContext& context, Uid uid, float delta);

}  // namespace ContainerActionExtensions
