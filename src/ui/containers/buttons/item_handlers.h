#pragma once

#include "engine/canvas/widgets.h"
#include "inject/service.h"
#include "inventory/container_service.h"
#include "inventory/stacks.h"
#include "ui/containers/buttons/button_views.h"
#include "ui/containers/cells/item_slot.h"

class ContainerActionContext;
class ContainerContext;
class ContainerItemContext;
class ContainerItemEntity;
struct IEquipmentView;
class InputContext;
class PlayerActionContext;

namespace Db::Objects {
struct IObjectsSettingBase;
}
namespace inject {
class SignalBus;
}

// The buttons that act on a screen's selected stack.
namespace Game::Ui::Container::Handlers::Items {

class ASelectedItemHandler : public virtual inject::Injected, public virtual types::Mortal {
 public:
  void Inject(inject::Container& container) final;

  // From now on the button acts on that screen's selection, if there is one.
  void Configure(const IItemSlotGetter& itemSlotGetter);
  // Shows the button if it suits the selected stack, and hides it otherwise.
  void Activate();
  void Deactivate();

 protected:
  explicit ASelectedItemHandler(engine::Button& button) : button_(&button) {}

  const IItemSlot* SelectedSlot() const { return itemSlotGetter_->ItemSlot(); }
  // Null also for a stack that has left its container.
  ContainerItemEntity* SelectedStack() const;
  void CloseScreen() const;

  ContainerContext* containers_ = nullptr;
  ContainerItemContext* items_ = nullptr;
  ContainerActionContext* requests_ = nullptr;
  inject::SignalBus* signalBus_ = nullptr;

 private:
  virtual bool Suits(const ContainerItemEntity& stack) const = 0;
  virtual void OnPressed(ContainerItemEntity& stack) = 0;

  engine::Handle<engine::Button> button_;
  const IItemSlotGetter* itemSlotGetter_ = nullptr;
  rx::SerialSubscription clicks_;
};

// Consumes one item.
class UseItemContainerHandler final : public ASelectedItemHandler {
 public:
  INJECT(UseItemContainerHandler(IUseItemView& view, PlayerActionContext& playerActions,
                                 ContainerActionContext& requests))
      : ASelectedItemHandler(view.GetUseButton()), playerActions_(playerActions), removals_(requests) {}

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;

  PlayerActionContext& playerActions_;
  Models::Container::WaitingRemovals removals_;
};

// Does what dropping the stack onto its slot of the equipment does.
class EquipContainerHandler final : public ASelectedItemHandler {
 public:
  INJECT(EquipContainerHandler(IEquipItemView& view, IEquipmentView& equipmentView))
      : ASelectedItemHandler(view.GetEquipButton()), equipmentView_(equipmentView) {}

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;

  const IEquipmentView& equipmentView_;
};

// Closes the screen and begins to place the furniture.
class PlacementContainerHandler final : public ASelectedItemHandler {
 public:
  INJECT(PlacementContainerHandler(IPlacementItemView& view, InputContext* input))
      : ASelectedItemHandler(view.GetPlacementButton()), input_(input) {}

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;

  // May be null.
  InputContext* input_;
};

class SplitContainerHandler final : public ASelectedItemHandler {
 public:
  INJECT(SplitContainerHandler(ISplitItemView& view, Models::Container::IContainerService& containerService))
      : ASelectedItemHandler(view.GetSplitButton()), containerService_(containerService) {}

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;

  const Models::Container::IContainerService& containerService_;
};

// Throws away the stack, if it is still selected when the player confirms.
class DropContainerHandler final : public ASelectedItemHandler {
 public:
  static constexpr const char* ConfirmMessage =
      "Are you sure you want to drop the item? It cannot be undone.";

  INJECT(DropContainerHandler(IDropItemView& view, ::Db::Objects::IObjectsSettingBase& objects))
      : ASelectedItemHandler(view.GetDropButton()), objects_(objects) {}

 private:
  bool Suits(const ContainerItemEntity&) const override { return true; }
  void OnPressed(ContainerItemEntity& stack) override;
  void Drop(Uid askedAbout, int count);

  const ::Db::Objects::IObjectsSettingBase& objects_;
};

}  // namespace Game::Ui::Container::Handlers::Items
