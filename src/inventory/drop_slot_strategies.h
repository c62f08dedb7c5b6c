#pragma once

#include "core/values/objects.h"
#include "inventory/drop_slot_strategy.h"

class ActionContext;
class ContainerActionContext;
class ContainerContext;
class ContainerItemContext;
class GameContext;
class SignalContext;

namespace inject {
class SignalBus;
}
namespace Ecs::Views::Linkable::Impl::Location {
struct ILocationViewHolder;
}

// A drop that is refused changes nothing and tells nobody. So it is with one whose slot no longer holds what
// the screen showed.
namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy {

// The three ways in which a stack can land. Each selects what then lies in the slot.
class AContainerDropStrategy : public IDropSlotStrategy {
 protected:
  explicit AContainerDropStrategy(ContainerActionContext& requests) : requests_(requests) {}

  void MoveItemToEmptySlot(ContainerItemEntity& stack, Uid containerUid, int slotIndex);
  // What does not fit stays in the source. Returns how many did.
  int AddItemsInSlot(ContainerItemEntity& source, ContainerItemEntity& destination);
  void SwapSlots(ContainerItemEntity& source, ContainerItemEntity& destination);

  ContainerActionContext& requests_;
};

// For the slots of ordinary containers: moves, merges or swaps.
class ContainerDropSlotStrategy final : public AContainerDropStrategy {
 public:
  using ILocationViewHolder = ::Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;

  ContainerDropSlotStrategy(const ContainerContext& containers, const ContainerItemContext& items,
                            const GameContext& game, ContainerActionContext& requests, SignalContext& signals,
                            const ILocationViewHolder& location)
      : AContainerDropStrategy(requests),
        containers_(containers),
        items_(items),
        game_(game),
        signals_(signals),
        location_(location) {}

  void MoveItemToSlot(ContainerItemEntity& selectedItem, Uid containerUid, Uid itemUid,
                      int slotIndex) override;

 private:
  void SendAddItemSignal(::Db::EObjectType objectType, int count, Uid fromContainerUid, Uid toContainerUid);

  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  const GameContext& game_;
  SignalContext& signals_;
  const ILocationViewHolder& location_;
};

// For a slot of the equipment, which takes only what is worn there.
class EquipmentDropStrategy final : public AContainerDropStrategy {
 public:
  EquipmentDropStrategy(ContainerActionContext& requests, const ContainerItemContext& items,
                        ::Db::Objects::EEquipmentType equipmentTypeSlot, inject::SignalBus& signalBus)
      : AContainerDropStrategy(requests),
        items_(items),
        equipmentTypeSlot_(equipmentTypeSlot),
        signalBus_(signalBus) {}

  void MoveItemToSlot(ContainerItemEntity& selectedItem, Uid containerUid, Uid itemUid,
                      int slotIndex) override;
  // One item goes there; the rest returns to the stack's former container in the next frame.
  void PutItemToEmptySlot(ContainerItemEntity& stack, Uid containerUid, int slotIndex);

 private:
  void FireEquipped(const ContainerItemEntity& stack);

  const ContainerItemContext& items_;
  ::Db::Objects::EEquipmentType equipmentTypeSlot_;
  inject::SignalBus& signalBus_;
};

// For a key slot of a locked door, which takes what it lacks of its own kind.
class DoorLockedDropSlotStrategy final : public IDropSlotStrategy {
 public:
  explicit DoorLockedDropSlotStrategy(const ContainerItemContext& items) : items_(items) {}

  void MoveItemToSlot(ContainerItemEntity& selectedItem, Uid containerUid, Uid itemUid,
                      int slotIndex) override;

 private:
  static void AddItemsToDoorSlot(ContainerItemEntity& source, ContainerItemEntity& keySlot);

  const ContainerItemContext& items_;
};

// For a fuel slot, whose Uid takes the place of the item's.
class FuelDropSlotStrategy final : public IDropSlotStrategy {
 public:
  explicit FuelDropSlotStrategy(ActionContext& actions) : actions_(actions) {}

  void MoveItemToSlot(ContainerItemEntity& selectedItem, Uid containerUid, Uid itemUid,
                      int slotIndex) override;

 private:
  ActionContext& actions_;
};

}  // namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy
