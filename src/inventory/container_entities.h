#pragma once

#include <span>

#include "core/uid.h"
#include "core/values/item_sources.h"
#include "core/values/objects.h"

class ContainerContext;
class ContainerEntity;
class ContainerItemContext;
class ContainerItemEntity;
class GameContext;
class GameEntity;

namespace Db::Container {
struct ContainerSettings;
}

inline namespace ContainerExtensions {

ContainerEntity* CreateInventory(ContainerContext& context, Uid owner,
                                 const Db::Container::ContainerSettings& containerSettings);
// Without slots: it grows with what is sent to it.
ContainerEntity* CreateInbox(ContainerContext& context, Uid owner);
// Without a capacity: the equipment's screen says how many slots there are.
ContainerEntity* CreateEquipment(ContainerContext& context, Uid owner);
// Bare; it takes the Uid of its Game entity.
ContainerEntity* CreateDropContainer(ContainerContext& context, Uid uid);
// Locked.
ContainerEntity* CreateInnerContainer(ContainerContext& context, Uid mainContainerUid, int capacity);

// A KeyNotFoundError when there is none.
ContainerEntity& GetContainer(const ContainerContext& context, Uid uid);
// An InvalidOperationError before the player has that container.
Uid GetInventoryUid(const ContainerContext& context);
Uid GetInboxUid(const ContainerContext& context);
bool IsInventoryOrInbox(const ContainerContext& context, Uid uid);
bool IsInventoryOrInbox(const ContainerEntity& container);
// Null when the container has no compartment.
ContainerEntity* TryGetInnerContainer(const ContainerContext& context, Uid mainContainerUid);
// The enemy whose loot the container holds, or null.
GameEntity* TryGetOwningEnemy(const GameContext& game, const ContainerEntity& container);
// Why items that are taken out of this container enter another.
Game::Models::Container::ItemToContainerSource GetAddItemSource(const GameContext& game,
                                                                const ContainerEntity& container);

// As they are, each into a slot of its own; there is always room.
void MoveToInbox(const ContainerContext& context, const ContainerItemContext& items,
                 std::span<ContainerItemEntity* const> stacks);

}  // namespace ContainerExtensions

inline namespace EcsEquipmentUtils {

// The stack in the equipment's slot of that type, or null.
ContainerItemEntity* FindEquippedItem(const ContainerContext& containers, const ContainerItemContext& items,
                                      Db::Objects::EEquipmentType equipmentType);

}  // namespace EcsEquipmentUtils
