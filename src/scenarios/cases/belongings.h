#pragma once

#include "core/find_entities.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"

// What the containers hold, whether a window shows it or not.
namespace Tests::Playable::Gameplay {

// An InvalidOperationError before the player has an inventory.
inline Uid InventoryUid() { return GetInventoryUid(Contexts::sharedInstance().container()); }
inline ContainerEntity& Inventory() {
  return GetContainer(Contexts::sharedInstance().container(), InventoryUid());
}

// The stacks; the set follows the container.
inline ecs::Entities<ContainerItemEntity> ItemsIn(Uid container) {
  return GetEntitiesWithInContainer(Contexts::sharedInstance().containerItem(), container);
}
inline ecs::Entities<ContainerItemEntity> InventoryItems() { return ItemsIn(InventoryUid()); }

}  // namespace Tests::Playable::Gameplay
