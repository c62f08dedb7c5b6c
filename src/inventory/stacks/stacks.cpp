#include "inventory/stacks.h"

#include <algorithm>
#include <limits>

#include "game_model/generated/game_entity.h"
#include "game_model/generated/item_in_hands_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_entity.h"
#include "inventory/generated/remove_item_from_container_component.h"

namespace Game::Models::Container {

ContainerItemEntity* FindStack(const ContainerItemContext& items, Uid uid) {
  ContainerItemEntity* stack = GetEntityWithUid(items, uid);
  return stack && stack->hasInContainer() ? stack : nullptr;
}

ContainerItemEntity* FindStackInSlot(const ContainerItemContext& items, Uid containerUid, int slotIndex) {
  for (ContainerItemEntity* stack : GetEntitiesWithInContainer(items, containerUid)) {
    if (stack->index().Value == slotIndex) return stack;
  }
  return nullptr;
}

int SlotsToAdd(const ContainerItemContext& items, const ContainerEntity& container, int freeSlots) {
  int added = 0;
  for (; freeSlots > 0; ++added)
    if (!FindStackInSlot(items, container.uid().Value, container.capacity().Value + added)) --freeSlots;
  return added;
}

ContainerItemEntity* FindStackOfKind(const ContainerItemContext& items, Uid containerUid,
                                     ::Db::EObjectType kind) {
  for (ContainerItemEntity* stack : GetEntitiesWithInContainer(items, containerUid)) {
    if (stack->objectType().Value == kind) return stack;
  }
  return nullptr;
}

bool IsInHands(const GameEntity& character, const ContainerItemEntity& stack) {
  return character.hasItemInHands() && character.itemInHands().ItemUid == stack.uid().Value;
}

int RoomIn(const ContainerItemEntity& stack) {
  if (!stack.hasCapacity() || !stack.hasCount()) return 0;
  return std::max(stack.capacity().Value - stack.count().Value, 0);
}

std::int64_t StacksNeeded(std::int64_t count, int limit) {
  if (count <= 0) return 0;
  if (limit <= 0) return std::numeric_limits<std::int64_t>::max();
  return (count + limit - 1) / limit;
}

int Pour(ContainerItemEntity& source, ContainerItemEntity& destination) {
  const int moved = std::min(source.count().Value, RoomIn(destination));
  source.ReplaceCount(source.count().Value - moved);
  destination.ReplaceCount(destination.count().Value + moved);
  return moved;
}

void DestroyStack(ContainerItemEntity& stack) {
  stack.RemoveInContainer();
  stack.isDestroyed(true);
}

WaitingRemovals::WaitingRemovals(ContainerActionContext& requests)
    : requests_(requests.GetGroup(
          ContainerActionMatcher::RemoveItemFromContainer().NoneOf(ContainerActionMatcher::Destroyed()))) {}

int WaitingRemovals::UnclaimedOf(const ContainerItemEntity& stack) const {
  std::int64_t claimed = 0;
  for (const ContainerActionEntity* request : requests_) {
    const auto removal = request->removeItemFromContainer();
    if (removal.ItemUid == stack.uid().Value) claimed += removal.RemovedCount;
  }
  return static_cast<int>(std::max<std::int64_t>(stack.count().Value - claimed, 0));
}

}  // namespace Game::Models::Container
