/*
 * Shows the window of a locked door, where the player fills the lock with items before he can
 * unlock it. A signal entity brings the door's Uid to the system, which gives it to the controller
 * and then opens the window. On showing, each stack of the door gets a slot. A drop on a slot
 * becomes a container request, and a changed count comes back to the controller as a listener,
 * which then shows or hides the unlock button. On hiding, the slots, listeners and drop
 * subscriptions are let go.
 */
#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "inventory/container_requests.h"
#include "inventory/drop_slot_strategies.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/stacks.h"
#include "ui/containers/cells/cell_grid.h"
#include "ui/containers/drag_view.h"
#include "ui/containers/windows.h"
#include "ui/dialogs/close.h"
#include "ui/doors/door_views.h"
#include "ui/doors/registration.h"
#include "ui/generated/signal_show_locked_door_component.h"
#include "ui/signals/signal_system.h"
#include "ui/status/coins.h"
#include "windows/binding.h"

namespace Game::Ui::Door {

using Models::Container::RoomIn;

namespace {

// The slots of a lock are stacks whose container is the door. What is put into them stays there.
class DoorLockedViewController final
    : public Extends<SimpleUi::UiController<DoorLockedView>, inject::IInitializable>,
      public IContainerItemCountListener {
 public:
  INJECT(DoorLockedViewController(ActionContext& actions, ContainerItemContext& items,
                                  ContainerActionContext& requests, inject::SignalBus& signalBus))
      : actions_(actions), items_(items), requests_(requests), signalBus_(signalBus) {}

  void Initialize() override {
    const auto close = [this] { SimpleUi::CloseWindow(signalBus_, *this, SimpleUi::EWindowLayer::Local); };
    // close is copied into the handler, as the local is gone when a click comes. It is handed on
    // with the action, so the click alone does not close the window.
    OnClick(*View().ButtonUnlock, [this, close] { actions_.CreateEntity()->AddUnlockDoor(doorUid_, close); });
  }

  // Before the window opens.
  void SetDoorUid(Uid doorUid) { doorUid_ = doorUid; }

 private:
  using Slot = ContainerItemLinkableDoorSlotView;

  void OnShow() override {
    DoorLockSlotCollection& slots = *View().LockSlots;
    const auto lockItems = GetEntitiesWithInContainer(items_, doorUid_);
    slots.Resize(static_cast<int>(lockItems.size()));
    Container::CellGrid::ArrangeBelow(*slots.collectionRoot);
    // Indices count from 1: of three stacks, index 1 goes to slots[0] and index 3 to slots[2].
    // They must run from 1 to the number of stacks without gaps, or a slot outside the collection
    // is asked for.
    for (ContainerItemEntity* item : lockItems) Link(slots[item->index().Value - 1], *item);
    ShowWhetherFull();
  }

  void OnHide() override {
    for (const auto& slot : *View().LockSlots) Unlink(*slot);
    // Without this the next showing would add to the old subscriptions, and one drop could make
    // two requests.
    slotDisposables_.Clear();
  }

  void OnCount(ContainerItemEntity* item, int count) override {
    if (count <= item->capacity().Value) ShowWhetherFull();
  }

  void Link(Slot& slot, ContainerItemEntity& item) {
    item.AddContainerItemCountListener(this);
    slot.Link(&item, items_);
    slotDisposables_.Add(
        engine::EventsOf<engine::DropTrigger>(*slot.BackgroundImage)
            .Subscribe([this, itemUid = item.uid().Value](const engine::PointerEvent&) { DropOn(itemUid); }));
  }

  void Unlink(Slot& slot) {
    // Comes before slot.Unlink(), while the slot still knows its stack.
    if (ContainerItemEntity* item = slot.LinkedEntity()) item->StopListening(*this);
    slot.Unlink();
  }

  void DropOn(Uid itemUid) {
    using Ecs::ContainerAction::Systems::DragAndDrop::Strategy::DoorLockedDropSlotStrategy;
    CreateDropContainerSlot(requests_, doorUid_, itemUid, -1,
                            std::make_shared<DoorLockedDropSlotStrategy>(items_));
  }

  void ShowWhetherFull() {
    // One stack with room left is enough to keep the unlock button away; a door without stacks
    // counts as full.
    bool isFull = true;
    for (const ContainerItemEntity* item : GetEntitiesWithInContainer(items_, doorUid_))
      isFull &= RoomIn(*item) == 0;
    View().ButtonUnlock->object().SetActive(isFull);
    View().ButtonUnlockDeactivated->SetActive(!isFull);
  }

  ActionContext& actions_;
  ContainerItemContext& items_;
  ContainerActionContext& requests_;
  inject::SignalBus& signalBus_;
  Uid doorUid_ = Uid::Empty;
  rx::SubscriptionGroup slotDisposables_;
};

class DoorLockedWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "DoorLocked"; }

 private:
  void AddControllers() override {
    AddControllerWhenInMode<CoinsViewController>(::Core::Models::MatchMode::EMatchMode::Regular);
    AddController<Container::DragViewController>();
    AddController<Container::IInventoryViewController>();
    AddController<DoorLockedViewController>();
    AddController<CloseViewController>();
  }
};

class SignalShowLockedDoorSystem final : public Ecs::Signal::Systems::ASignalSystem {
 public:
  INJECT(SignalShowLockedDoorSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                    DoorLockedViewController& controller))
      : ASignalSystem(signal, SignalMatcher::SignalShowLockedDoor(), signalBus), controller_(controller) {}

 private:
  void CarryOut(SignalEntity& request) override {
    // OnShow finds the stacks by this Uid, so setting it after the opening would show the slots of
    // the door before.
    controller_.SetDoorUid(request.signalShowLockedDoor().DoorUid);
    OpenOnce<DoorLockedWindow>(controller_);
  }

  DoorLockedViewController& controller_;
};

}  // namespace
}  // namespace Game::Ui::Door

void Modules::Ui::Doors::RegisterViews() {
  using namespace Game::Ui::Door;
  RegisterLockSlots();
  engine::RegisterComponent<OpenDoorAlertView>();
  SimpleUi::RegisterView<DoorLockedViewController, DoorLockedView>();
}

void Modules::Ui::Doors::RegisterSystems(SystemRegistry& registry) {
  using namespace Game::Ui::Door;
  registry.Add<SignalShowLockedDoorSystem>();
}

void Modules::Ui::Doors::BindWindow(inject::Container& container) {
  using namespace Game::Ui::Door;
  container.BindSelfAndInterfaces<DoorLockedWindow>().Single();
}
