#pragma once

#include <array>

#include "inventory/generated/container_locked_removed_listener.h"
#include "ui/containers/container_handlers.h"
#include "ui/containers/item_handlers.h"
#include "ui/containers/slot_grids.h"
#include "ui/containers/windows.h"

class ActionContext;

namespace Game::Models::Camera {
struct IPlayerCameraHolder;
}
namespace Game::Ui::Interact {
struct IInteractViewController;
}

// The panels of the inventory and of the containers that are shown beside it. Each is open while it is shown.
namespace Game::Ui::Container {

// Enemies stand still while it is shown.
class InventoryViewController final : public Extends<AExpandableViewController<InventoryView>,
                                                     IInventoryViewController, inject::IInitializable> {
 public:
  INJECT(InventoryViewController(Handlers::Items::UseItemContainerHandler<InventoryView>& use,
                                 Handlers::Items::PlacementContainerHandler<InventoryView>& placement,
                                 Handlers::Items::EquipContainerHandler<InventoryView>& equip,
                                 Handlers::Items::SplitContainerHandler<InventoryView>& split,
                                 Handlers::Items::DropContainerHandler<InventoryView>& drop,
                                 Interact::IInteractViewController* hudButtons))
      : handlers_{&use, &placement, &equip, &split, &drop}, hudButtons_(hudButtons) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;
  void ShowButtons();
  void HideButtons();

  std::array<Handlers::Items::ASelectedItemHandler*, 5> handlers_;
  // May be null.
  Interact::IInteractViewController* hudButtons_;
};

// A panel whose container a button empties into the inventory. Unless it says otherwise nothing can be put
// into it.
template <class TController, class THandler>
class ATakeableViewController : public Extends<TController, ITakeButtonsViewController> {
 public:
  void Inject(inject::Container& container) override {
    TController::Inject(container);
    container.Fill(takeAll_, camera_);
  }
  void InitTakeButtons() final {
    if (this->View().IsShow()) takeAll_->InitButtonActiveState();
  }

 protected:
  THandler* takeAll_ = nullptr;
  Models::Camera::IPlayerCameraHolder* camera_ = nullptr;

 private:
  void DropSlot(int /*index*/, ContainerItemLinkableItemSlot& /*slot*/) override {}
  // No signal tells of a stack that was dragged onto another of its kind.
  void OnContentChanged() final { InitTakeButtons(); }
};

class ChestViewController final
    : public ATakeableViewController<AExpandableViewController<ChestView>,
                                     Handlers::Items::TakeAllItemsContainerHandler<ChestView>> {
 public:
  // Before each opening of its window; the chest's container has the station's Uid.
  void SetChestUid(Uid uid) { chestUid_ = uid; }

 private:
  void OnShow() override;
  void OnHide() override;
  void DropSlot(int index, Slot& slot) override { ASlotGrid::DropSlot(index, slot); }

  Uid chestUid_ = Uid::Empty;
};

class InboxViewController final
    : public ATakeableViewController<ALinkableContainerViewController<InboxView>,
                                     Handlers::Items::TakeAllItemsContainerHandler<InboxView>> {
  void OnShow() override;
  void OnHide() override { Close(); }
};

namespace DropContainer {

using TakeAllHandler = Handlers::Items::TakeAllItemsContainerHandler<DropContainerView>;
using ComplexTakeAllHandler = Handlers::Items::ComplexTakeAllItemsContainerHandler<InnerDropContainerView>;

class DropContainerViewController final
    : public Extends<
          ATakeableViewController<ALinkableContainerViewController<DropContainerView>, TakeAllHandler>,
          inject::IInitializable> {
 public:
  INJECT(DropContainerViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;

  inject::SignalBus& signalBus_;
  rx::SerialSubscription openings_;
  Uid dropContainerUid_ = Uid::Empty;
};

class ComplexDropContainerViewController final
    : public Extends<ATakeableViewController<ALinkableContainerViewController<ComplexDropContainerView>,
                                             ComplexTakeAllHandler>,
                     inject::IInitializable> {
 public:
  INJECT(ComplexDropContainerViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;

  inject::SignalBus& signalBus_;
  rx::SerialSubscription openings_;
  Uid mainContainerUid_ = Uid::Empty;
};

// The compartment, which an ad unlocks.
class InnerDropContainerViewController final
    : public Extends<
          ATakeableViewController<ALockableViewController<InnerDropContainerView>, ComplexTakeAllHandler>,
          inject::IInitializable>,
      public IContainerLockedRemovedListener,
      public Libs::AdWrapper::ARewardedAdListener {
 public:
  INJECT(InnerDropContainerViewController(ActionContext& actions, inject::SignalBus& signalBus,
                                          IRewardVideoService& ads))
      : actions_(actions), signalBus_(signalBus), ads_(ads) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;
  void OnLockedRemoved(ContainerEntity* compartment) override { Update(*compartment); }
  void OnAdRewarded() override;
  void OnAdDeclined() override {}

  // Null once it has gone.
  ContainerEntity* Compartment() const;
  void Update(const ContainerEntity& compartment);
  void OfferUnlock();

  ActionContext& actions_;
  inject::SignalBus& signalBus_;
  IRewardVideoService& ads_;
  rx::SerialSubscription openings_;
  Uid innerContainerUid_ = Uid::Empty;
};

}  // namespace DropContainer
}  // namespace Game::Ui::Container
