/*
 * Turns calls from other folders into requests, each an entity with one component or flag in the
 * action context. Nothing here changes a container or a stack; that happens when a system takes up
 * the request. Both the inventory-or-inbox helper and RequestContent go through
 * CreateAddItemInContainer, so an added item has the same form of request whatever asked for it.
 */
#include "inventory/container_requests.h"

#include <utility>

#include "inventory/container_entities.h"
#include "inventory/drop_container_service.h"
#include "inventory/generated/container_action_context.h"

inline namespace ContainerActionExtensions {

ContainerActionEntity* CreateAddItemInContainer(ContainerActionContext& context,
                                                Game::Models::Container::AddItemToContainerData data) {
  ContainerActionEntity* request = context.CreateEntity();
  request->AddAddItemToContainer(std::move(data));
  return request;
}

void CreateAddItemInInventoryOrInbox(ContainerActionContext& context, const ContainerContext& containers,
                                     Db::EObjectType objectType, int count,
                                     Game::Models::Container::ItemToContainerSource source) {
  // The order of the next steps matters. The data is first aimed at the inbox and copied into
  // FailAction while its own FailAction is still empty, so a failed inbox request does not start
  // another. Only then is the original aimed at the inventory. For 30 items that do not fit,
  // FailAction makes a second request for the same 30 with the inbox's uid.
  Game::Models::Container::AddItemToContainerData items{
      .ObjectType = objectType, .Count = count, .ContainerUid = GetInboxUid(containers), .Source = source};
  // The context is captured by reference and must outlive the request, as the callback runs later.
  items.FailAction = [&context, forInbox = items] { CreateAddItemInContainer(context, forInbox); };
  items.ContainerUid = GetInventoryUid(containers);
  CreateAddItemInContainer(context, std::move(items));
}

void RequestContent(ContainerActionContext& context,
                    const Game::Models::Container::DropContainerContent& content) {
  // Entries are not merged: two entries of one kind become two requests, and empty content makes
  // none. FailAction stays empty, so an entry that does not fit is not sent elsewhere from here.
  for (const Game::Models::Container::ItemData& item : content.Items) {
    CreateAddItemInContainer(context,
                             {.ObjectType = item.ObjectType,
                              .Count = item.Count,
                              .ContainerUid = item.ContainerUid,
                              .Source = Game::Models::Container::ItemToContainerSource::GenerateContent});
  }
}

void CreateSelectSlot(ContainerActionContext& context, Uid itemUid) {
  context.CreateEntity()->AddSelectSlot(itemUid);
}

void CreateUnselectSlot(ContainerActionContext& context, Uid itemUid) {
  context.CreateEntity()->AddUnselectSlot(itemUid);
}

void CreateDropContainerSlot(
    ContainerActionContext& context, Uid containerUid, Uid itemUid, int slotIndex,
    std::shared_ptr<Ecs::ContainerAction::Systems::DragAndDrop::Strategy::IDropSlotStrategy> strategy) {
  context.CreateEntity()->AddDropSlot(containerUid, itemUid, slotIndex, std::move(strategy));
}

void CreateEndDragContainerSlot(ContainerActionContext& context) {
  context.CreateEntity()->isEndDragSlot(true);
}

void CreateDragSlot(ContainerActionContext& context, Uid uid, const types::Vector3& position) {
  context.CreateEntity()->AddDragSlot(uid, position);
}

void ChangeItemDurability(ContainerActionContext& context, Uid uid, float delta) {
  context.CreateEntity()->AddChangeItemDurability(uid, delta);
}

}  // namespace ContainerActionExtensions
