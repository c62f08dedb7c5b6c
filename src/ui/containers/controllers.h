#pragma once

#include <array>

#include "ui/containers/buttons/container_handlers.h"
#include "ui/containers/buttons/item_handlers.h"
#include "ui/containers/cells/slot_grids.h"
#include "ui/containers/windows.h"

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
  INJECT(InventoryViewController(
      Handlers::Items::UseItemContainerHandler& use, Handlers::Items::PlacementContainerHandler& placement,
      Handlers::Items::EquipContainerHandler& equip, Handlers::Items::SplitContainerHandler& split,
      Handlers::Items::DropContainerHandler& drop, Interact::IInteractViewController* hudButtons,
      std::vector<ICraftStartViewController*> craftPanels))
      : handlers_{&use, &placement, &equip, &split, &drop},
        hudButtons_(hudButtons),
        craftPanels_(std::move(craftPanels)) {}

  void Initialize() override;

 private:
  void OnShow() override;
  void OnHide() override;
  // What suits a stack also depends on its count, on the free slots and on what is worn.
  void OnContentChanged() override;
  void OnInContainer(ContainerItemEntity* entity, Uid containerUid) override;
  void ShowButtons();
  void HideButtons();

  std::array<Handlers::Items::ASelectedItemHandler*, 5> handlers_;
  // May be null.
  Interact::IInteractViewController* hudButtons_;
  std::vector<ICraftStartViewController*> craftPanels_;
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

}  // namespace Game::Ui::Container
