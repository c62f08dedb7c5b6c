/*
 * Declares three injected services that do not call one another and share only the contexts and
 * settings they are given. ContainerService answers questions from the entities, makes requests
 * for removals and moves, and hands additions to a processor chain. TakeItemsHandler works purely
 * on the sets passed to it, and ContainerFuelService reads the game context. The contexts and
 * settings are held by reference, so they must outlive the services.
 */
#pragma once

#include <vector>

#include "core/db/items/objects.h"
#include "inject/service.h"
#include "inventory/container_fuel_service.h"
#include "inventory/container_service.h"
#include "inventory/containers/take_items_handler.h"
#include "inventory/stacks.h"
#include "inventory/stacks/add_item_chain.h"

class GameContext;

namespace Game::Models::Container::Impl {

// The container and item contexts are held as const, yet their entities can still be changed
// through the lookups, which is how AddNewSlots sets a capacity.
class ContainerService final : public Implements<IContainerService> {
 public:
  INJECT(ContainerService(ContainerContext& containers, ContainerActionContext& requests,
                          ContainerItemContext& items, ::Db::Objects::IObjectsSettingBase& objects,
                          IAddItemProcessorChainFactory& chainFactory))
      : containers_(containers),
        requests_(requests),
        items_(items),
        objects_(objects),
        chainFactory_(chainFactory),
        removals_(requests) {}

  AddItemResponse AddItem(::Db::EObjectType objectType, int count, int capacity, Uid containerUid,
                          std::optional<int> slotIndex) override;
  ContainerItemEntity* GetFirstItemByTypeFromContainer(::Db::EObjectType objectType,
                                                       Uid containerUid) const override;
  void RemoveItem(::Db::EObjectType objectType, int countToRemove, Uid containerUid,
                  ItemFromContainerSource fromSource) override;
  int GetFreeSlotIndex(Uid containerUid) const override;
  bool CanAddItem(::Db::EObjectType objectType, int count, Uid containerUid) const override;
  bool CanEquipItemOrAddToInventory(::Db::EObjectType objectType, int count) const override;
  int AddNewSlots(Uid containerUid, int addNewSlots) override;
  int GetCurrentItemCountInContainerByType(::Db::EObjectType objectType, Uid containerUid) const override;
  void MoveItemsFromOneContainerToAnother(Uid sourceContainerUid, Uid targetContainerUid,
                                          ItemToContainerSource itemToContainerSource,
                                          std::function<void()> successAction, int multiplier) override;

 private:
  const ContainerContext& containers_;
  // The one context in which this class itself creates entities.
  ContainerActionContext& requests_;
  const ContainerItemContext& items_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  const IAddItemProcessorChainFactory& chainFactory_;
  // Built on the same request context that RemoveItem writes to, so that removals requested by
  // earlier calls count as claimed.
  WaitingRemovals removals_;
};

// Calls on one instance must not overlap, because they share the scratch list.
class TakeItemsHandler final : public Implements<ITakeItemsHandler> {
 public:
  int GetTotalItemsCount(ecs::Entities<ContainerItemEntity> itemSet,
                         ecs::Entities<ContainerItemEntity> innerItemsSet) override;

 private:
  struct ContainerItem {
    ::Db::EObjectType Type;
    // How many more items the stack can take; GetTotalItemsCount lowers it as inner stacks are
    // poured in.
    int Room;
  };

  // Of the outer stacks; kept between calls for its memory.
  std::vector<ContainerItem> snapshots_;
};

// Finds fuel by owner in the game context rather than through the item context. The pointers it
// returns belong to that context, and the list is a snapshot that does not follow later changes of
// count or owner.
class ContainerFuelService final : public Implements<IContainerFuelService> {
 public:
  INJECT(ContainerFuelService(GameContext& game, ::Db::Objects::IObjectsSettingBase& objects))
      : game_(game), objects_(objects) {}

  std::vector<GameEntity*> GetSortedContainerFuelItems(Uid containerUid) const override;

 private:
  const GameContext& game_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
};

}  // namespace Game::Models::Container::Impl
