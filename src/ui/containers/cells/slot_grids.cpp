/*
 * Ties the stacks of one container to a grid of slots while it is open. Open sizes the grid,
 * subscribes to its slots and links each stack to one; after that, entity events link, unlink or
 * resize. Touches run the other way: they create requests, and SelectedSlot changes only when a
 * slot reports that its stack's flag has changed. Fit is the common path for opening and growing,
 * and through its virtual steps the expandable and lockable grids decide how many slots there are
 * and what each allows.
 */
#include "ui/containers/cells/slot_grids.h"

#include <algorithm>

#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/drop_slot_strategies.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/container_settings_component.h"
#include "inventory/max_capacity.h"
#include "presentation/location_view_holder.h"
#include "types/text.h"
#include "ui/containers/buttons/container_handlers.h"
#include "ui/generated/signal_context.h"

namespace Game::Ui::Container {

void ASlotGrid::Inject(inject::Container& container) {
  container.Fill(game_, containers_, items_, requests_, signals_, location_);
}

// --- opening and closing

void ASlotGrid::Open(Uid containerUid, std::function<void(Slot&)> onSelect,
                     std::function<void()> onUnselect) {
  Close();
  ContainerEntity* const container = GetEntityWithUid(*containers_, containerUid);
  if (!container) return;

  // Must be set before Fit: a lockable grid finds its container by this uid while the slots are
  // being subscribed.
  containerUid_ = containerUid;
  onSelect_ = std::move(onSelect);
  onUnselect_ = std::move(onUnselect);
  container->AddContainerCapacityListener(this);
  StartListening();
  // Comes before the stacks, because LinkEntityToSlot indexes straight into the slots made here.
  Fit(*container);
  // A stack without an index has no place in the grid and is passed over.
  for (ContainerItemEntity* stack : GetEntitiesWithInContainer(*items_, containerUid))
    if (stack->hasIndex()) LinkEntityToSlot(*stack);
}

void ASlotGrid::Close() {
  if (containerUid_ == Uid::Empty) return;
  // The uid is emptied first, so a second Close returns at once and OnInContainer links nothing
  // more. The container itself may already be gone.
  ContainerEntity* const container = GetEntityWithUid(*containers_, std::exchange(containerUid_, Uid::Empty));
  if (container) container->StopListening(*this);
  StopListening();
  // A hidden slot does not hear its finger leave.
  if (draggedSlot_) EndDrag();
  // Has to be asked while the slot still knows its stack, thus before the unlinking below.
  if (const IItemSlot* selected = ItemSlot()) CreateUnselectSlot(*requests_, selected->EntityUid());
  // Emptied before the slots are unlinked: when they then report their selection gone,
  // OnSelectedRemoved finds no match and does not call onUnselect_.
  SelectedSlot.value(nullptr);
  Slots().UnlinkAll();
  slotSubscriptions_.Clear();
}

void ASlotGrid::StartListening() {
  listening_ = items_->CreateEntity();
  // Should the entity be destroyed from elsewhere, OnEntityDestroyed clears the pointer and
  // StopListening has nothing left to do.
  listening_->Subscribe(*this);
  listening_->AddContainerItemInContainerListener(this);
  listening_->AddContainerItemInContainerRemovedListener(this);
}

void ASlotGrid::StopListening() {
  ContainerItemEntity* const entity = std::exchange(listening_, nullptr);
  if (!entity) return;
  // Otherwise the end of this entity would reach OnEntityDestroyed later and clear listening_,
  // which may by then hold the entity of a newly opened container.
  entity->Unsubscribe(*this);
  // It stays until the end of the frame, and would pass that frame's events on.
  entity->RemoveContainerItemInContainerListener();
  entity->RemoveContainerItemInContainerRemovedListener();
  entity->isDestroyed(true);
}

// --- following the container

int ASlotGrid::SlotsNeeded(const ContainerEntity& container) const {
  // With a capacity of 10 and a stack at index 12 this gives 13; with no stacks it gives 10.
  int needed = container.capacity().Value;
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(*items_, container.uid().Value))
    if (stack->hasIndex()) needed = std::max(needed, stack->index().Value + 1);
  return needed;
}

void ASlotGrid::Resize(const ContainerEntity& container) { Slots().Resize(SlotsNeeded(container)); }

void ASlotGrid::Fit(const ContainerEntity& container) {
  // Goes first, since the subscriptions below depend on the number of slots and on the state that
  // the overriders set in them.
  Resize(container);
  // An empty optional compares as false, so this ends only a drag whose slot has been cut off,
  // such as one from slot 12 when 12 slots remain.
  if (draggedSlot_ >= Slots().Count()) EndDrag();
  // All are made anew, as a slot may now allow more or less than before; keeping the old ones
  // would answer each touch twice.
  slotSubscriptions_.Clear();
  for (int index = 0; index < Slots().Count(); ++index) {
    Slot& slot = Slots()[index];
    // Also where nothing else is allowed: every stack tells what it is.
    slotSubscriptions_.Add(slot.SubscribePointerUp());
    slotSubscriptions_.Add(slot.SubscribeCount([this] { OnContentChanged(); }));
    SubscribeSelectSlot(slot);
    SubscribeDragAndDrop(slot, index);
  }
}

void ASlotGrid::OnCapacity(ContainerEntity* container, int /*capacity*/) { Fit(*container); }

void ASlotGrid::OnInContainer(ContainerItemEntity* entity, Uid containerUid) {
  // A stack that went to another container counts as removed from this one; if no slot shows it,
  // nothing happens.
  if (containerUid_ == Uid::Empty || containerUid != containerUid_) return OnInContainerRemoved(entity);
  // A stack may arrive beyond the last slot: index 12 in a grid of 12 needs a thirteenth before it
  // can be linked.
  if (entity->index().Value >= Slots().Count()) Fit(GetContainer(*containers_, containerUid_));
  LinkEntityToSlot(*entity);
  OnContentChanged();
}

// A stack that is flagged destroyed is still there; one that has gone has reset its slot itself.
void ASlotGrid::OnInContainerRemoved(ContainerItemEntity* entity) {
  if (Slot* slot = entity->hasUid() ? GetSlot(entity->uid().Value) : nullptr) {
    slot->Unlink();
    OnContentChanged();
  }
}

void ASlotGrid::LinkEntityToSlot(ContainerItemEntity& entity) {
  // A stack that moves within the container leaves its old slot first, or two slots would show the
  // same uid and GetSlot would find only the first.
  if (Slot* former = GetSlot(entity.uid().Value)) former->Unlink();
  const int index = entity.index().Value;
  types::Log::Info(
      types::Format("[ALinkableContainerViewController] LinkEntityToSlot, slot index: -> {0}, slots: {1}",
                    index, Slots().Count()));
  Slot& slot = Slots()[index];
  // Whatever stack was here gives way. If the stacks of slots 2 and 5 trade places, linking the
  // first empties both slots and fills one; the second then fills the other when it is linked.
  slot.Unlink();
  slot.Link(&entity, *items_);
}

ASlotGrid::Slot* ASlotGrid::GetSlot(Uid itemUid) const {
  // Uid::Empty finds the first empty slot, so ask with the uid of a real stack.
  const auto found =
      std::ranges::find(Slots().Items(), itemUid, [](const auto& slot) { return slot->EntityUid(); });
  return found == Slots().end() ? nullptr : &**found;
}

// For the kind None the answer is true only when no slot is empty.
bool ASlotGrid::IsSlotEmpty(::Db::EObjectType objectType) const {
  return std::ranges::none_of(Slots().Items(),
                              [objectType](const auto& slot) { return slot->ObjectType() == objectType; });
}

// --- selecting

void ASlotGrid::SubscribeSelectSlot(Slot& slot) {
  slotSubscriptions_.Add(slot.SubscribeSelect([this, &slot] { SelectSlot(slot); }));
  slotSubscriptions_.Add(slot.SubscribeSelected([this, &slot] { OnSelected(slot); }));
  slotSubscriptions_.Add(slot.SubscribeSelectedRemove([this, &slot] { OnSelectedRemoved(slot); }));
}

void ASlotGrid::SelectSlot(Slot& slot) { CreateSelectSlot(*requests_, slot.EntityUid()); }

// The rules keep a selection for each container, but the buttons act on the inventory's alone. So the latest
// takes back all others.
void ASlotGrid::OnSelected(Slot& slot) {
  const ContainerItemEntity* latest = nullptr;
  // Counts on the group giving the latest selection last: for A, B and C it asks to unselect A and
  // B and leaves C. Stacks of other containers are in the group too.
  for (const ContainerItemEntity* stack : items_->GetGroup(ContainerItemMatcher::SelectedItem())) {
    if (latest) CreateUnselectSlot(*requests_, latest->uid().Value);
    latest = stack;
  }
  SelectedSlot.SetAndNotify(&slot);
  if (onSelect_) onSelect_(slot);
}

// A frame's removals are told before its additions, so a change of selection ends with the new slot.
void ASlotGrid::OnSelectedRemoved(const Slot& slot) {
  // Slots also report this when a stack that was not selected leaves them, so only the one held in
  // SelectedSlot counts.
  if (SelectedSlot.value().Get() != &slot) return;
  SelectedSlot.value(nullptr);
  if (onUnselect_) onUnselect_();
}

// --- dragging

void ASlotGrid::SubscribeDragAndDrop(Slot& slot, int index) {
  SubscribeDrag(slot, index);
  slotSubscriptions_.Add(slot.SubscribeDrop([this, &slot, index] { DropSlot(index, slot); }));
}

void ASlotGrid::SubscribeDrag(Slot& slot, int index) {
  slotSubscriptions_.Add(slot.SubscribeBeginDrag());
  slotSubscriptions_.Add(slot.SubscribeDrag(
      [this, &slot, index](const types::Vector3& position) { DragSlot(slot, index, position); }));
  slotSubscriptions_.Add(slot.SubscribeEndDrag([this] { EndDrag(); }));
}

void ASlotGrid::DragSlot(const Slot& slot, int index, const types::Vector3& position) {
  if (slot.EntityUid() == Uid::Empty) return;
  // Noted at every move, so that Close and Fit can end the drag when the slot can no longer do so.
  draggedSlot_ = index;
  // Another finger may have chosen something else meanwhile, and only what is selected can be dropped.
  if (ItemSlot() != &slot) CreateSelectSlot(*requests_, slot.EntityUid());
  CreateDragSlot(*requests_, slot.EntityUid(), position);
}

// Also runs when a finger leaves after dragging from an empty slot; the request goes out then as
// well.
void ASlotGrid::EndDrag() {
  draggedSlot_.reset();
  CreateEndDragContainerSlot(*requests_);
}

void ASlotGrid::DropSlot(int index, Slot& slot) {
  using Ecs::ContainerAction::Systems::DragAndDrop::Strategy::ContainerDropSlotStrategy;
  // The uid is that of the stack lying on the target, Uid::Empty if there is none. The dragged
  // stack is not named here.
  CreateDropContainerSlot(*requests_, containerUid_, slot.EntityUid(), index,
                          std::make_shared<ContainerDropSlotStrategy>(*containers_, *items_, *game_,
                                                                      *requests_, *signals_, *location_));
}

// --- a container that can grow

void AExpandableSlotGrid::Resize(const ContainerEntity& container) {
  const int capacity = container.capacity().Value;
  const int most = MaxCapacity(container.containerSettings().Value);
  // With a capacity of 10, a limit of 15 and a stack at index 16 there are 17 slots: 0 to 9 are
  // usable, 10 shows the plus, and the rest are locked. At the limit no plus is shown.
  Grid().GetLinkableContainerItems().Resize(std::max(most, SlotsNeeded(container)));

  int index = 0;
  for (ContainerItemExpandableSlot* slot : Grid().GetItems<ContainerItemExpandableSlot>()) {
    slot->SetPlusVisible(index == capacity && capacity < most);
    // SubscribeDragAndDrop reads this, which is why Fit resizes before it subscribes.
    slot->InventorySlot = index < capacity;
    // Asks whether the slot has a Plus object at all, not whether it shows: without one, a locked
    // slot loses its background.
    slot->BackgroundImage->object().SetActive(slot->InventorySlot || slot->Plus);
    slot->LockedImageFrame->object().SetActive(!slot->InventorySlot);
    ++index;
  }
}

void AExpandableSlotGrid::SubscribeDragAndDrop(Slot& slot, int index) {
  // The cast throws for any other class of slot, so the view of such a grid must hold expandable
  // ones only.
  if (dynamic_cast<ContainerItemExpandableSlot&>(slot).InventorySlot)
    ASlotGrid::SubscribeDragAndDrop(slot, index);
  else
    SubscribeDrag(slot, index);
}

void AExpandableSlotGrid::SelectSlot(Slot& slot) {
  // Asked at each touch, because a stack can come to this slot or leave it without another Fit.
  if (dynamic_cast<ContainerItemExpandableSlot&>(slot).SellsSlot())
    Handlers::RequestOneMoreSlot(*requests_, GetContainerUid());
  else
    ASlotGrid::SelectSlot(slot);
}

// --- a container that can be locked

bool ALockableSlotGrid::ContainerIsLocked() const {
  return GetContainer(*containers_, GetContainerUid()).isLocked();
}

void ALockableSlotGrid::Resize(const ContainerEntity& container) {
  ASlotGrid::Resize(container);
  for (auto* slot : Grid().GetItems<ContainerItemLockableSlot>()) slot->SetLocked(container.isLocked());
}

void ALockableSlotGrid::SubscribeSelectSlot(Slot& slot) {
  // Without these subscriptions SelectedSlot stays empty as well. Long presses still work, since
  // the slot itself sets them up.
  if (!ContainerIsLocked()) ASlotGrid::SubscribeSelectSlot(slot);
}

void ALockableSlotGrid::SubscribeDragAndDrop(Slot& slot, int index) {
  if (!ContainerIsLocked()) ASlotGrid::SubscribeDragAndDrop(slot, index);
}

}  // namespace Game::Ui::Container
