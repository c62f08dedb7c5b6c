/*
 * Creates containers as entities and answers questions about them: which one is the inventory or
 * the inbox, which enemy owns one, and as what source its items count. The flags set at creation
 * tell the kinds apart, and the later lookups rely on these flags and on the Uid and Owner links.
 * Stacks live in a context of their own and point to their container by InContainer and to their
 * slot by Index. MoveToInbox rewrites both, and needs an inbox to exist first.
 */
#include "inventory/container_entities.h"

#include <string>
#include <unordered_set>
#include <utility>

#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "core/uid_generator.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/equippable_component.h"
#include "inventory/generated/in_container_component.h"
#include "types/errors.h"

using Game::Models::Container::ItemToContainerSource;

namespace {

// The part that inventory, inbox and equipment share. The caller must still set the flag of the
// kind, since the context's lookups go by that and not by the name.
ContainerEntity* CreatePlayerContainer(ContainerContext& context, Uid owner, std::string name) {
  ContainerEntity* container = context.CreateEntity();
  container->AddUid(UidGenerator::Next());
  container->AddOwner(owner);
  container->AddName(std::move(name));
  return container;
}

}  // namespace

inline namespace ContainerExtensions {

ContainerEntity* CreateInventory(ContainerContext& context, Uid owner,
                                 const Db::Container::ContainerSettings& containerSettings) {
  ContainerEntity* inventory = CreatePlayerContainer(context, owner, "inventory");
  inventory->AddCapacity(containerSettings.StartCapacity);
  inventory->AddContainerSettings(containerSettings);
  inventory->isInventory(true);
  return inventory;
}

ContainerEntity* CreateInbox(ContainerContext& context, Uid owner) {
  ContainerEntity* inbox = CreatePlayerContainer(context, owner, "inbox");
  inbox->AddCapacity(0);
  inbox->AddContainerSettings({});
  inbox->isInbox(true);
  return inbox;
}

ContainerEntity* CreateEquipment(ContainerContext& context, Uid owner) {
  ContainerEntity* equipment = CreatePlayerContainer(context, owner, "equipment");
  equipment->isEquipment(true);
  return equipment;
}

ContainerEntity* CreateDropContainer(ContainerContext& context, Uid uid) {
  ContainerEntity* container = context.CreateEntity();
  container->AddUid(uid);
  container->isDropContainer(true);
  return container;
}

ContainerEntity* CreateInnerContainer(ContainerContext& context, Uid mainContainerUid, int capacity) {
  // Built as a drop container, so it carries both flags; GetAddItemSource counts on that. Its Uid
  // is freshly generated, and the link to the main container is the Owner below.
  ContainerEntity* inner = CreateDropContainer(context, UidGenerator::Next());
  inner->isInnerContainer(true);
  inner->AddCapacity(capacity);
  // The capacity is stored twice: 6 gives a present capacity of 6 and a StartCapacity of 6.
  inner->AddContainerSettings({.StartCapacity = capacity});
  inner->AddOwner(mainContainerUid);
  inner->isLocked(true);
  return inner;
}

ContainerEntity& GetContainer(const ContainerContext& context, Uid uid) {
  ContainerEntity* container = GetEntityWithUid(context, uid);
  if (!container)
    throw types::KeyNotFoundError("[ContainerExtensions] No container with uid " + uid.ToString());
  return *container;
}

Uid GetInventoryUid(const ContainerContext& context) {
  const ContainerEntity* inventory = context.inventoryEntity();
  if (!inventory) throw types::InvalidOperationError("[ContainerExtensions] There is no inventory");
  return inventory->uid().Value;
}

Uid GetInboxUid(const ContainerContext& context) {
  const ContainerEntity* inbox = context.inboxEntity();
  if (!inbox) throw types::InvalidOperationError("[ContainerExtensions] There is no inbox");
  return inbox->uid().Value;
}

bool IsInventoryOrInbox(const ContainerContext& context, Uid uid) {
  const ContainerEntity* container = GetEntityWithUid(context, uid);
  // An unknown Uid is simply a no here, whereas GetContainer throws for it.
  return container && IsInventoryOrInbox(*container);
}

bool IsInventoryOrInbox(const ContainerEntity& container) {
  return container.isInventory() || container.isInbox();
}

ContainerEntity* TryGetInnerContainer(const ContainerContext& context, Uid mainContainerUid) {
  // Other containers can share this owner, so the flag decides; if several compartments did, the
  // first one found would be returned.
  for (ContainerEntity* owned : GetEntitiesWithOwner(context, mainContainerUid)) {
    if (owned->isInnerContainer()) return owned;
  }
  return nullptr;
}

GameEntity* TryGetOwningEnemy(const GameContext& game, const ContainerEntity& container) {
  // An Owner is not always an enemy: it may be the player or, for a compartment, the main
  // container. So the owner is looked up among the Game entities and must have an EnemyType.
  if (!container.hasOwner()) return nullptr;
  GameEntity* owner = GetEntityWithUid(game, container.owner().Uid);
  return owner && owner->hasEnemyType() ? owner : nullptr;
}

ItemToContainerSource GetAddItemSource(const GameContext& game, const ContainerEntity& container) {
  // The order of the checks matters. Inventory, inbox and equipment leave at the first one. An
  // enemy's container gives Enemy even if it is a compartment, and only then is a compartment told
  // from a plain drop container.
  if (!container.isDropContainer()) return ItemToContainerSource::OtherContainer;
  if (TryGetOwningEnemy(game, container)) return ItemToContainerSource::Enemy;
  return container.isInnerContainer() ? ItemToContainerSource::InnerContainer
                                      : ItemToContainerSource::DropContainer;
}

void MoveToInbox(const ContainerContext& context, const ContainerItemContext& items,
                 std::span<ContainerItemEntity* const> stacks) {
  // Fetched before any stack is touched, so a missing inbox throws with all stacks still in their
  // old places.
  ContainerEntity& inbox = GetContainer(context, GetInboxUid(context));
  const auto waiting = GetEntitiesWithInContainer(items, inbox.uid().Value);
  std::unordered_set<int> taken;
  for (const ContainerItemEntity* stack : waiting) taken.insert(stack->index().Value);

  int slot = 0;
  // Fills the gaps from the lowest slot up. With slots 0 and 2 taken, three stacks go to 1, 3 and
  // 4. The slot number only rises, so two of the moved stacks cannot share one, though the set is
  // not updated.
  for (ContainerItemEntity* stack : stacks) {
    while (taken.contains(slot)) ++slot;
    stack->ReplaceInContainer(inbox.uid().Value);
    stack->ReplaceIndex(slot++);
  }
  // As many slots as stacks, whatever their indices: else the slot that the next gift adds may be taken, and
  // the gift lost. The HUD's button hears of it, too.
  if (!stacks.empty()) inbox.ReplaceCapacity(static_cast<int>(waiting.size()));
}

}  // namespace ContainerExtensions

inline namespace EcsEquipmentUtils {

ContainerItemEntity* FindEquippedItem(const ContainerContext& containers, const ContainerItemContext& items,
                                      Db::Objects::EEquipmentType equipmentType) {
  const ContainerEntity* equipment = containers.equipmentEntity();
  // Having no equipment yet is treated like an empty slot, not as an error as in GetInventoryUid.
  if (!equipment) return nullptr;
  for (ContainerItemEntity* stack : GetEntitiesWithInContainer(items, equipment->uid().Value)) {
    // Stacks without an Equippable are skipped before its value is read.
    if (stack->hasEquippable() && stack->equippable().Value == equipmentType) return stack;
  }
  return nullptr;
}

}  // namespace EcsEquipmentUtils
