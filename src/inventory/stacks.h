#pragma once

#include <cstdint>

#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/in_container_component.h"

class ContainerActionContext;
class ContainerActionEntity;
class ContainerEntity;
class GameEntity;

// What all rules of this folder ask of stacks.
namespace Game::Models::Container {

// Null when there is no such stack, or when it has left its container for good.
ContainerItemEntity* FindStack(const ContainerItemContext& items, Uid uid);
// Null for a free slot.
ContainerItemEntity* FindStackInSlot(const ContainerItemContext& items, Uid containerUid, int slotIndex);
// By how many slots the container must grow for so many free ones: stacks may lie beyond its capacity.
int SlotsToAdd(const ContainerItemContext& items, const ContainerEntity& container, int freeSlots);
// The one that has been in the container for longest, or null.
ContainerItemEntity* FindStackOfKind(const ContainerItemContext& items, Uid containerUid,
                                     ::Db::EObjectType kind);

bool IsInHands(const GameEntity& character, const ContainerItemEntity& stack);

// How many more items it takes: none when it has no limit of its own, or is above it.
int RoomIn(const ContainerItemEntity& stack);
// For so many items. With a limit below 1 that is more than any container has.
std::int64_t StacksNeeded(std::int64_t count, int limit);
// Moves as many items as there is room for, and returns how many.
int Pour(ContainerItemEntity& source, ContainerItemEntity& destination);
// Its slot is free at once.
void DestroyStack(ContainerItemEntity& stack);

// A removal is carried out some time after it was asked for, and whoever asked has had the items' worth by
// then. Until it is, those items must not be taken a second time or leave their stack.
class WaitingRemovals {
 public:
  explicit WaitingRemovals(ContainerActionContext& requests);

  // How many of the stack's items they will leave.
  int UnclaimedOf(const ContainerItemEntity& stack) const;
  // It has items, and keeps them all.
  bool IsWhole(const ContainerItemEntity& stack) const {
    return stack.count().Value > 0 && UnclaimedOf(stack) == stack.count().Value;
  }

 private:
  const ecs::Group<ContainerActionEntity>& requests_;
};

}  // namespace Game::Models::Container
