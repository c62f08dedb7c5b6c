/*
 * Works out the slot and stack rules on the entities of the container and item contexts, the slots
 * that a merge of two sets of stacks needs, and the order in which fuel is listed. Adding items
 * and adding slots take effect during the call. Removing and moving only create request entities,
 * so the stacks still show their old counts when the call returns.
 */
#include "inventory/containers/container_services.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>

#include "game_model/generated/game_context.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "types/numbers.h"

namespace Game::Models::Container::Impl {

using ::Db::EObjectType;

AddItemResponse ContainerService::AddItem(EObjectType objectType, int count, int capacity, Uid containerUid,
                                          std::optional<int> slotIndex) {
  AddItemResponse response;
  // The chain gives its result through the response passed by reference, and each call asks the
  // factory for a chain.
  chainFactory_.Create()->DoProcess({.ObjectType = objectType,
                                     .Count = count,
                                     .Capacity = capacity,
                                     .ContainerUid = containerUid,
                                     .SpecificSlotIndex = slotIndex},
                                    response);
  return response;
}

ContainerItemEntity* ContainerService::GetFirstItemByTypeFromContainer(EObjectType objectType,
                                                                       Uid containerUid) const {
  return FindStackOfKind(items_, containerUid, objectType);
}

// Spreads the removal over the stacks of the kind in the order of the lookup. To remove 7 from
// stacks with 3, 0 and 10 unclaimed items, it requests 3 from the first, skips the second and
// requests 4 from the third. If the stacks run out first, the shortfall is not reported.
void ContainerService::RemoveItem(EObjectType objectType, int countToRemove, Uid containerUid,
                                  ItemFromContainerSource fromSource) {
  // Without this clamp a negative count would pass through std::min into a request.
  int remaining = std::max(countToRemove, 0);
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(items_, containerUid)) {
    if (stack->objectType().Value != objectType) continue;
    // Earlier removal requests may still be waiting while the stack shows its full count. Reading
    // that count directly would let two calls in a row claim the same items.
    const int available = removals_.UnclaimedOf(*stack);
    if (available == 0) continue;
    const int count = std::min(available, remaining);
    requests_.CreateEntity()->AddRemoveItemFromContainer(stack->uid().Value, count, containerUid, fromSource);
    remaining -= count;
    if (remaining == 0) return;
  }
}

// Tries the slots upwards from 0: with capacity 4 and stacks in slots 0, 1 and 3 it gives 2. A
// stack at or beyond the capacity does not matter here, and a capacity of 0 gives -1.
int ContainerService::GetFreeSlotIndex(Uid containerUid) const {
  const int capacity = GetContainer(containers_, containerUid).capacity().Value;
  for (int slot = 0; slot < capacity; ++slot) {
    if (!FindStackInSlot(items_, containerUid, slot)) return slot;
  }
  return -1;
}

bool ContainerService::CanAddItem(EObjectType objectType, int count, Uid containerUid) const {
  if (objectType == EObjectType::Coin) return true;
  if (GetFreeSlotIndex(containerUid) >= 0) return true;
  // Reached only when no slot is free. Room is not added up across stacks: for a count of 5, two
  // stacks with room for 3 each give false, and one with room for 5 gives true.
  return std::ranges::any_of(GetEntitiesWithInContainer(items_, containerUid),
                             [&](const ContainerItemEntity* stack) {
                               return stack->objectType().Value == objectType && RoomIn(*stack) >= count;
                             });
}

bool ContainerService::CanEquipItemOrAddToInventory(EObjectType objectType, int count) const {
  if (objectType == EObjectType::Coin) return true;
  const auto slotType = objects_.GetObject(objectType).EquipmentType;
  // An empty equipment slot is enough whatever the count. Kinds that cannot be equipped, and those
  // whose slot is taken, go on to the inventory check.
  if (slotType != ::Db::Objects::EEquipmentType::None && !FindEquippedItem(containers_, items_, slotType)) {
    return true;
  }
  return CanAddItem(objectType, count, GetInventoryUid(containers_));
}

int ContainerService::AddNewSlots(Uid containerUid, int addNewSlots) {
  ContainerEntity& container = GetContainer(containers_, containerUid);
  // The sum is made in 64 bits, so it cannot overflow before it is brought back into the range of
  // int. The container's upper limit is not looked at here; ExpandContainerSystem compares with it
  // before it offers slots.
  container.ReplaceCapacity(types::Saturate(std::int64_t{container.capacity().Value} + addNewSlots));
  return container.capacity().Value;
}

int ContainerService::GetCurrentItemCountInContainerByType(EObjectType objectType, Uid containerUid) const {
  // Many large stacks could overflow an int, so the total is narrowed only at the end.
  std::int64_t count = 0;
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(items_, containerUid)) {
    if (stack->objectType().Value == objectType) count += stack->count().Value;
  }
  return types::Saturate(count);
}

void ContainerService::MoveItemsFromOneContainerToAnother(Uid sourceContainerUid, Uid targetContainerUid,
                                                          ItemToContainerSource itemToContainerSource,
                                                          std::function<void()> successAction,
                                                          int multiplier) {
  // Each stack gets its own data with its own copy of the callback. An empty source container
  // makes no requests, so the callback is then not called at all.
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(items_, sourceContainerUid)) {
    requests_.CreateEntity()->AddMoveItemToAnotherContainer(std::make_shared<MoveItemToAnotherContainerData>(
        MoveItemToAnotherContainerData{.SourceUid = stack->uid().Value,
                                       .SourceContainerUid = sourceContainerUid,
                                       .TargetContainerUid = targetContainerUid,
                                       .Source = itemToContainerSource,
                                       .Multiplier = multiplier,
                                       .SuccessAction = successAction}));
  }
}

// Counts the slots in use if the inner stacks were poured into the outer ones. Take outer stacks
// of wood with room 3 and of stone with room 0, and inner stacks of 5 wood and 2 stone: 3 wood fit
// and 2 are left, no stone fits, so the result is 2 + 1 + 1 = 4. A remainder takes a whole slot,
// and its spare room is not offered to later inner stacks.
int TakeItemsHandler::GetTotalItemsCount(ecs::Entities<ContainerItemEntity> itemSet,
                                         ecs::Entities<ContainerItemEntity> innerItemsSet) {
  // Room is counted down on copies, so the entities stay as they are while room used by one inner
  // stack is gone for the next.
  snapshots_.clear();
  for (const ContainerItemEntity* stack : itemSet)
    snapshots_.push_back({stack->objectType().Value, RoomIn(*stack)});

  int slots = static_cast<int>(itemSet.size());
  for (const ContainerItemEntity* inner : innerItemsSet) {
    int rest = inner->count().Value;
    for (ContainerItem& outer : snapshots_) {
      if (outer.Type != inner->objectType().Value) continue;
      const int moved = std::min(rest, outer.Room);
      outer.Room -= moved;
      rest -= moved;
    }
    if (rest > 0) ++slots;
  }
  return slots;
}

std::vector<GameEntity*> ContainerFuelService::GetSortedContainerFuelItems(Uid containerUid) const {
  const auto fuelPerOne = [this](const GameEntity* item) {
    return objects_.GetObject(item->objectType().Value).FuelPerOne;
  };
  std::vector<GameEntity*> fuel;
  for (GameEntity* owned : GetEntitiesWithOwner(game_, containerUid)) {
    // The component tests must precede fuelPerOne, which reads the object type. The sort below
    // reads the count, so an entity without one must not get into the list.
    if (owned->hasObjectType() && owned->hasCount() && fuelPerOne(owned) > 0) fuel.push_back(owned);
  }
  // The largest total comes first, not the best fuel per item: 10 items of 2 each (20) go before 3
  // items of 5 each (15). Equal totals keep the order of the owner lookup.
  std::ranges::stable_sort(fuel, std::greater{}, [&](const GameEntity* item) {
    return static_cast<float>(item->count().Value) * fuelPerOne(item);
  });
  return fuel;
}

}  // namespace Game::Models::Container::Impl
