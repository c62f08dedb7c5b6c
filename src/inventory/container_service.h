#pragma once

#include <functional>
#include <optional>

#include "core/uid.h"
#include "core/values/add_item_response.h"
#include "core/values/item_sources.h"
#include "core/values/objects.h"

class ContainerItemEntity;

namespace Game::Models::Container {

// The slot and stack rules of all containers. Where a call needs the container's capacity, a container that
// does not exist is a KeyNotFoundError.
struct IContainerService {
  virtual ~IContainerService() = default;

  // At once, and all or nothing: tops up the stacks of that kind in slot order, then opens stacks of at most
  // `capacity` items in the free slots, or only in the slot that is named, if that is free.
  virtual AddItemResponse AddItem(::Db::EObjectType objectType, int count, int capacity, Uid containerUid,
                                  std::optional<int> slotIndex) = 0;
  // Null when there is none.
  virtual ContainerItemEntity* GetFirstItemByTypeFromContainer(::Db::EObjectType objectType,
                                                               Uid containerUid) const = 0;
  // Only makes the requests. A container that holds fewer gives all it has.
  virtual void RemoveItem(::Db::EObjectType objectType, int countToRemove, Uid containerUid,
                          ItemFromContainerSource fromSource) = 0;
  // The lowest, or -1.
  virtual int GetFreeSlotIndex(Uid containerUid) const = 0;
  // An estimate: yes for coins, with any free slot, or when one stack of the kind has room for all.
  virtual bool CanAddItem(::Db::EObjectType objectType, int count, Uid containerUid) const = 0;
  // The same for the inventory, and yes for what can go straight into an empty slot of the equipment.
  virtual bool CanEquipItemOrAddToInventory(::Db::EObjectType objectType, int count) const = 0;
  // Gives the new capacity.
  virtual int AddNewSlots(Uid containerUid, int addNewSlots) = 0;
  virtual int GetCurrentItemCountInContainerByType(::Db::EObjectType objectType, Uid containerUid) const = 0;
  // Only makes the requests, one for each stack. The callback, which may be empty, is called for each stack
  // that arrives.
  virtual void MoveItemsFromOneContainerToAnother(Uid sourceContainerUid, Uid targetContainerUid,
                                                  ItemToContainerSource itemToContainerSource,
                                                  std::function<void()> successAction, int multiplier) = 0;
};

}  // namespace Game::Models::Container
