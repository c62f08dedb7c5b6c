// What the player's finger does to slots: selecting, dragging and dropping. A stack that is being dragged has
// the flag Temp.

#include "core/binding/system_registry.h"
#include "core/systems/request_system.h"
#include "inventory/container_requests.h"
#include "inventory/container_service.h"
#include "inventory/containers/registration.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/drag_slot_component.h"
#include "inventory/generated/drop_slot_component.h"
#include "inventory/generated/select_item_in_container_component.h"
#include "inventory/generated/select_slot_component.h"
#include "inventory/generated/unselect_slot_component.h"
#include "inventory/stacks.h"
#include "presentation/canvas_holder.h"
#include "survival/coin_purse.h"
#include "ui/drag_slot_handler.h"

namespace {

using namespace Game::Models::Container;
using Game::Models::Canvas::ICanvasHolder;

// Each container has its own selection.
class SelectSlotSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(SelectSlotSystem(ContainerActionContext& requests, ContainerItemContext& items))
      : ARequestSystem(requests, ContainerActionMatcher::SelectSlot()), items_(items) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    // For an unknown stack the present selection stays as it is. The container is read below
    // without a test, so the stack found here has to be in one.
    ContainerItemEntity* selected = FindStack(items_, request.selectSlot().ItemUid);
    if (!selected) return;
    // On the stack itself too, so that selecting it again is heard of.
    for (ContainerItemEntity* stack : GetEntitiesWithInContainer(items_, selected->inContainer().Uid)) {
      // Changing the flag during this loop is fine because the lookup goes by container, not by
      // selection.
      stack->isSelectedItem(false);
    }
    // Set after the loop has cleared the rest, which leaves one selected stack in this container
    // and other containers untouched.
    selected->isSelectedItem(true);
  }

  const ContainerItemContext& items_;
};

// Clears the flag on the named stack alone; an unknown uid is ignored.
class UnselectSlotSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(UnselectSlotSystem(ContainerActionContext& requests, ContainerItemContext& items))
      : ARequestSystem(requests, ContainerActionMatcher::UnselectSlot()), items_(items) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    if (auto* stack = GetEntityWithUid(items_, request.unselectSlot().ItemUid)) stack->isSelectedItem(false);
  }

  const ContainerItemContext& items_;
};

// Turns a kind of item into a selection of its first stack. It makes a SelectSlot request instead
// of setting the flag, so clearing the old selection stays in SelectSlotSystem.
class SelectItemInContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(SelectItemInContainerSystem(ContainerActionContext& requests, IContainerService& service))
      : ARequestSystem(requests, ContainerActionMatcher::SelectItemInContainer()),
        requests_(requests),
        service_(service) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const auto& wanted = request.selectItemInContainer();
    // With no stack of the kind, no request is made and the old selection remains.
    if (const auto* stack = service_.GetFirstItemByTypeFromContainer(wanted.Type, wanted.ContainerUid)) {
      CreateSelectSlot(requests_, stack->uid().Value);
    }
  }

  ContainerActionContext& requests_;
  const IContainerService& service_;
};

// Each drag request marks the stack and draws its image at the new position. The mark outlasts the
// request and is cleared by LetGo.
class DragSlotSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(DragSlotSystem(ContainerActionContext& requests, ContainerItemContext& items, ICanvasHolder& canvas,
                        IDragSlotHandler& image))
      : ARequestSystem(requests, ContainerActionMatcher::DragSlot()),
        items_(items),
        canvas_(canvas),
        image_(image) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    ContainerItemEntity* stack = FindStack(items_, request.dragSlot().Uid);
    if (!stack) return;
    // This does not select the stack. DropSlotSystem looks for both flags, so a stack that is
    // dragged without being selected is not dropped.
    stack->isTemp(true);
    // The request holds a screen position, while the image is placed in the canvas's own
    // coordinates.
    image_.DrawSlot(*stack, canvas_.GetPositionFromScreenPosition(request.dragSlot().Position));
  }

  const ContainerItemContext& items_;
  const ICanvasHolder& canvas_;
  IDragSlotHandler& image_;
};

// Takes the requests that may end a drag.
class ADragEndingSystem : public ecs::AReactiveSystemWithPool<ContainerActionEntity> {
 protected:
  ADragEndingSystem(ContainerActionContext& requests, const ecs::Matcher<ContainerActionEntity>& kind,
                    ContainerItemContext& items)
      : AReactiveSystemWithPool(requests, kind.Added()),
        kind_(kind),
        dragged_(items.GetGroup(ContainerItemMatcher::Temp())) {}

  // Or a later drop would take a stack of this drag.
  void LetGo() {
    // Clearing the flag takes the stack out of the group, so the loop runs over a copy.
    for (ContainerItemEntity* stack : ecs::Copy(dragged_)) stack->isTemp(false);
  }

 private:
  // A request is collected when its component is added, and may have been destroyed or changed by
  // the time it is handled.
  bool Filter(ContainerActionEntity* request) final {
    return kind_.Matches(request->components()) && !request->isDestroyed();
  }

  ecs::Matcher<ContainerActionEntity> kind_;
  const ecs::Group<ContainerItemEntity>& dragged_;
};

class EndDragSlotSystem final : public ADragEndingSystem {
 public:
  INJECT(EndDragSlotSystem(ContainerActionContext& requests, ContainerItemContext& items,
                           IDragSlotHandler& image))
      : ADragEndingSystem(requests, ContainerActionMatcher::EndDragSlot(), items),
        waitingDrops_(requests.GetGroup(
            ContainerActionMatcher::DropSlot().NoneOf(ContainerActionMatcher::Destroyed()))),
        image_(image) {}

 private:
  // Several end requests in one batch have the same effect as one. The image is hidden in either
  // case, even when the flag is left for a drop.
  void Execute(const std::vector<ContainerActionEntity*>& requests) override {
    for (ContainerActionEntity* request : requests) request->isDestroyed(true);
    // The drop that ends this drag comes next, and needs the flag.
    if (waitingDrops_.empty()) LetGo();
    image_.HideSlot();
  }

  // Leaves out destroyed requests, or a drop that is already dealt with would keep the flag on its
  // stack.
  const ecs::Group<ContainerActionEntity>& waitingDrops_;
  IDragSlotHandler& image_;
};

// Hands the stack that is selected and being dragged to the strategy of the slot that it lands on.
class DropSlotSystem final : public ADragEndingSystem {
 public:
  INJECT(DropSlotSystem(ContainerActionContext& requests, ContainerItemContext& items,
                        Survival::CoinPurse& purse))
      : ADragEndingSystem(requests, ContainerActionMatcher::DropSlot(), items),
        held_(items.GetGroup(
            ContainerItemMatcher::AllOf(ContainerItemMatcher::SelectedItem(), ContainerItemMatcher::Temp()))),
        purse_(purse),
        removals_(requests) {}

 private:
  void Execute(const std::vector<ContainerActionEntity*>& requests) override {
    // Must be read before LetGo, which clears Temp and so empties this group.
    ContainerItemEntity* stack = held_.First();
    LetGo();
    for (ContainerActionEntity* request : requests) {
      // The request is used up even when nothing can be dropped. The stack is checked again for
      // each request, because an earlier drop in the batch may have changed it.
      request->isDestroyed(true);
      // It may have been emptied or taken while the finger was on it.
      if (stack && stack->hasInContainer() && removals_.IsWhole(*stack)) Drop(*stack, request->dropSlot());
    }
  }

  void Drop(ContainerItemEntity& stack,
            const Ecs::ContainerAction::Components::DragAndDrop::DropSlotComponent& drop) {
    // Let go over its own slot, the stack stays where it is.
    if (stack.uid().Value == drop.ItemUid) return;
    // Coins go to the purse whichever slot they land on, so the slot's strategy is not asked. The
    // credit comes before the count is set to 0, as it reads that count.
    if (stack.objectType().Value == Db::EObjectType::Coin) {
      purse_.Credit(stack.count().Value, {"DropSlot", std::nullopt});
      return stack.ReplaceCount(0);
    }
    // The strategy is used without a test, so whoever makes the drop request has to supply one. It
    // decides what happens to a stack already in the slot.
    drop.DropSlotStrategy->MoveItemToSlot(stack, drop.ContainerUid, drop.ItemUid, drop.SlotIndex);
  }

  // Stacks with both flags; a selected stack that is not being dragged is not among them.
  const ecs::Group<ContainerItemEntity>& held_;
  Survival::CoinPurse& purse_;
  WaitingRemovals removals_;
};

}  // namespace

void Modules::Inventory::Containers::RegisterSlotSystems(SystemRegistry& registry) {
  // EndDragSlotSystem is listed before DropSlotSystem, so when both requests wait it must leave
  // Temp set for the drop to find its stack.
  registry.Add<SelectSlotSystem, UnselectSlotSystem, SelectItemInContainerSystem, DragSlotSystem,
               EndDragSlotSystem, DropSlotSystem>();
}
