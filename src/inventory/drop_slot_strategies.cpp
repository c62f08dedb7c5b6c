/*
 * Carries out the drop of a selected stack onto a slot, with one strategy for each sort of slot. A
 * strategy first looks up again what the screen named, because the stacks may have changed since,
 * and returns without a change if the drop does not suit. The container and equipment strategies
 * then share the steps of the base class, which change the stacks at once and leave a request to
 * select the slot. The door strategy pours into the key slot directly, while the fuel strategy
 * changes nothing itself and passes both Uids on as an action.
 */
#include "inventory/drop_slot_strategies.h"

#include <utility>

#include "actions/generated/action_context.h"
#include "core/signals/container.h"
#include "game_model/generated/fuel_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/containers/arrivals.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/equippable_component.h"
#include "inventory/stacks.h"
#include "presentation/location_view_holder.h"
#include "types/log.h"
#include "types/text.h"

namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy {

using namespace ::Game::Models::Container;

namespace {

// Does not look whether the slot is free; that is up to the callers. SwapSlots relies on this, as
// for a moment both of its stacks have the same place.
void Place(ContainerItemEntity& stack, Uid containerUid, int slotIndex) {
  stack.ReplaceInContainer(containerUid);
  stack.ReplaceIndex(slotIndex);
}

// The stack that a drop names, as long as it lies in the container that the drop names.
ContainerItemEntity* FindDestination(const ContainerItemContext& items, Uid containerUid, Uid itemUid) {
  ContainerItemEntity* stack = FindStack(items, itemUid);
  return stack && stack->inContainer().Uid == containerUid ? stack : nullptr;
}

bool AreOfOneKind(const ContainerItemEntity& one, const ContainerItemEntity& other) {
  return one.objectType().Value == other.objectType().Value;
}

// Two stacks without an equipment type do not match, so ordinary items are not taken for wearable
// ones.
bool AreWornInOneSlot(const ContainerItemEntity& one, const ContainerItemEntity& other) {
  return one.hasEquippable() && other.hasEquippable() && one.equippable().Value == other.equippable().Value;
}

}  // namespace

void AContainerDropStrategy::MoveItemToEmptySlot(ContainerItemEntity& stack, Uid containerUid,
                                                 int slotIndex) {
  Place(stack, containerUid, slotIndex);
  stack.isSelectedItem(false);
  types::Log::Info(
      types::Format("[AContainerDropStrategy] -> MoveItemToEmptySlot, replace slot index: {0}", slotIndex));
  CreateSelectSlot(requests_, stack.uid().Value);
}

// With room for 3 in the destination and 5 in the source, 3 move and 2 stay behind. The slot is
// selected even when nothing moved.
int AContainerDropStrategy::AddItemsInSlot(ContainerItemEntity& source, ContainerItemEntity& destination) {
  const int moved = Pour(source, destination);
  CreateSelectSlot(requests_, destination.uid().Value);
  return moved;
}

void AContainerDropStrategy::SwapSlots(ContainerItemEntity& source, ContainerItemEntity& destination) {
  // Kept before the first Place overwrites them. Without the copies the destination would be put
  // back where it already lies, and both stacks would end in one slot.
  const Uid sourceContainer = source.inContainer().Uid;
  const int sourceSlot = source.index().Value;
  Place(source, destination.inContainer().Uid, destination.index().Value);
  types::Log::Info(
      types::Format("[AContainerDropStrategy] -> SwapSlots, source slot index: {0}, destination index: {1}",
                    sourceSlot, destination.index().Value));
  Place(destination, sourceContainer, sourceSlot);
  CreateSelectSlot(requests_, source.uid().Value);
}

void ContainerDropSlotStrategy::MoveItemToSlot(ContainerItemEntity& selectedItem, Uid containerUid,
                                               Uid itemUid, int slotIndex) {
  if (!GetEntityWithUid(containers_, containerUid)) return;
  if (itemUid == Uid::Empty) {
    // The screen took the slot for empty, but a stack may have arrived there since. Two stacks
    // would then share one index.
    if (FindStackInSlot(items_, containerUid, slotIndex)) return;
    // Sent before the move, while the stack still names its old container. Afterwards origin and
    // target would be the same.
    SendAddItemSignal(selectedItem.objectType().Value, selectedItem.count().Value,
                      selectedItem.inContainer().Uid, containerUid);
    return MoveItemToEmptySlot(selectedItem, containerUid, slotIndex);
  }

  ContainerItemEntity* destination = FindDestination(items_, containerUid, itemUid);
  if (!destination) return;
  const ContainerEntity& origin = GetContainer(containers_, selectedItem.inContainer().Uid);
  // A swap or merge out of the equipment must not bring something into it that is not worn in that
  // slot.
  if (origin.isEquipment() && !AreWornInOneSlot(selectedItem, *destination)) return;
  // Stacks of one kind are merged or left alone, but not swapped, even when the destination is
  // full and nothing moves.
  if (AreOfOneKind(selectedItem, *destination)) {
    const int moved = AddItemsInSlot(selectedItem, *destination);
    // Or a mission would not count it. Out of other containers it is mere rearranging.
    if (moved > 0 && origin.isDropContainer() && origin.uid().Value != containerUid)
      SendAddItemSignal(selectedItem.objectType().Value, moved, origin.uid().Value, containerUid);
    return;
  }
  // A swap would put the player's own stack into the inbox or the loot, so out of these a stack
  // goes to an empty slot or onto its own kind.
  if (!origin.isInbox() && !origin.isDropContainer()) SwapSlots(selectedItem, *destination);
}

void ContainerDropSlotStrategy::SendAddItemSignal(::Db::EObjectType objectType, int count,
                                                  Uid fromContainerUid, Uid toContainerUid) {
  const ContainerEntity& from = GetContainer(containers_, fromContainerUid);
  Report(signals_,
         {objectType, count, GetAddItemSource(game_, from), &from, GetContainer(containers_, toContainerUid)},
         location_.LocationName());
}

void EquipmentDropStrategy::MoveItemToSlot(ContainerItemEntity& selectedItem, Uid containerUid, Uid itemUid,
                                           int slotIndex) {
  if (!selectedItem.hasEquippable() || selectedItem.equippable().Value != equipmentTypeSlot_) return;
  if (itemUid == Uid::Empty) {
    if (FindStackInSlot(items_, containerUid, slotIndex)) return;
    return PutItemToEmptySlot(selectedItem, containerUid, slotIndex);
  }

  ContainerItemEntity* worn = FindDestination(items_, containerUid, itemUid);
  // Exchanging an item for one of the same kind would change nothing that is worn, so it is
  // refused.
  if (!worn || AreOfOneKind(selectedItem, *worn)) return;
  SwapSlots(selectedItem, *worn);
  FireEquipped(selectedItem);
}

void EquipmentDropStrategy::PutItemToEmptySlot(ContainerItemEntity& stack, Uid containerUid, int slotIndex) {
  // Filled in before the stack changes, since it needs the old count, container and slot. Of 4
  // items in slot 2, one is put on and a request for 3 goes back to slot 2.
  AddItemToContainerData rest{.ObjectType = stack.objectType().Value,
                              .Count = stack.count().Value - 1,
                              .ContainerUid = stack.inContainer().Uid,
                              .Source = ItemToContainerSource::OtherContainer,
                              .SlotIndex = stack.index().Value};
  // The rest has one slot to return to, also when the stack was larger than those of its kind are.
  if (stack.hasCapacity()) rest.MaxItemCountInSlot = stack.capacity().Value;

  // Cut down to one before the move, so that the stack does not enter the equipment with more than
  // the one item that is worn.
  stack.ReplaceCount(1);
  MoveItemToEmptySlot(stack, containerUid, slotIndex);
  CreateAddItemInContainer(requests_, std::move(rest));
  types::Log::Info(
      types::Format("[AContainerDropStrategy] -> PutItemToEmptySlot, replace slot index: {0}", slotIndex));
  FireEquipped(stack);
}

// The stack must have Equippable. MoveItemToSlot has checked that before it reaches either caller.
void EquipmentDropStrategy::FireEquipped(const ContainerItemEntity& stack) {
  signalBus_.Fire(::Game::Signals::SignalEquipItem{stack.objectType().Value, stack.equippable().Value});
}

// The key slot is itself a stack, found by itemUid, so the container and the index are not needed.
// A full slot, another kind of key or a stack that is no door slot leaves everything as it was.
void DoorLockedDropSlotStrategy::MoveItemToSlot(ContainerItemEntity& selectedItem, Uid /*containerUid*/,
                                                Uid itemUid, int /*slotIndex*/) {
  ContainerItemEntity* keySlot = FindStack(items_, itemUid);
  if (!keySlot || !keySlot->isDoorLockSlot() || RoomIn(*keySlot) == 0) return;
  if (AreOfOneKind(selectedItem, *keySlot)) AddItemsToDoorSlot(selectedItem, *keySlot);
}

// Unlike AddItemsInSlot this asks for no selection, so the door's slot does not become the
// selected one.
void DoorLockedDropSlotStrategy::AddItemsToDoorSlot(ContainerItemEntity& source,
                                                    ContainerItemEntity& keySlot) {
  Pour(source, keySlot);
  types::Log::Info(types::Format("[DoorLockedDropSlotStrategy] -> AddItemsToDoorSlot, object type: {0}",
                                 keySlot.objectType().Value));
}

void FuelDropSlotStrategy::MoveItemToSlot(ContainerItemEntity& selectedItem, Uid /*containerUid*/,
                                          Uid itemUid, int /*slotIndex*/) {
  // An item without fuel value is turned away here, before an action is made for it.
  if (!selectedItem.hasFuel() || selectedItem.fuel().Value <= 0) return;
  actions_.CreateEntity()->AddAddItemFromContainerToFuelSlot(selectedItem.uid().Value, itemUid);
}

}  // namespace Ecs::ContainerAction::Systems::DragAndDrop::Strategy
