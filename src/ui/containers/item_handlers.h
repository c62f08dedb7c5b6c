#pragma once

#include <concepts>

#include "engine/canvas/widgets.h"
#include "inject/service.h"
#include "ui/containers/button_views.h"
#include "ui/containers/item_slot.h"

class ContainerActionContext;
class ContainerContext;
class ContainerItemContext;
class ContainerItemEntity;
struct IEquipmentView;
class InputContext;
class PlayerActionContext;

namespace inject {
class SignalBus;
}

// The buttons that act on a screen's selected stack. Each rule is a class; the template of its name takes the
// button from a view.
namespace Game::Ui::Container::Handlers::Items {

class ASelectedItemHandler : public virtual inject::Injected, public virtual types::Mortal {
 public:
  // Overriders call this one first.
  void Inject(inject::Container& container) override;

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
class AUseItemHandler : public ASelectedItemHandler {
 public:
  void Inject(inject::Container& container) override;

 protected:
  using ASelectedItemHandler::ASelectedItemHandler;

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;

  PlayerActionContext* playerActions_ = nullptr;
};

// Does what dropping the stack onto its slot of the equipment does.
class AEquipHandler : public ASelectedItemHandler {
 public:
  void Inject(inject::Container& container) override;

 protected:
  using ASelectedItemHandler::ASelectedItemHandler;

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;

  IEquipmentView* equipmentView_ = nullptr;
};

// Closes the screen and begins to place the furniture.
class APlacementHandler : public ASelectedItemHandler {
 public:
  void Inject(inject::Container& container) override;

 protected:
  using ASelectedItemHandler::ASelectedItemHandler;

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;

  // May be null.
  InputContext* input_ = nullptr;
};

class ASplitHandler : public ASelectedItemHandler {
 protected:
  using ASelectedItemHandler::ASelectedItemHandler;

 private:
  bool Suits(const ContainerItemEntity& stack) const override;
  void OnPressed(ContainerItemEntity& stack) override;
};

// Throws away the stack that is selected when the player confirms.
class ADropHandler : public ASelectedItemHandler {
 public:
  static constexpr const char* ConfirmMessage =
      "Are you sure you want to drop the item? It cannot be undone.";

 protected:
  using ASelectedItemHandler::ASelectedItemHandler;

 private:
  bool Suits(const ContainerItemEntity&) const override { return true; }
  void OnPressed(ContainerItemEntity& stack) override;
  void Drop();
};

template <std::derived_from<IUseItemView> T>
class UseItemContainerHandler final : public AUseItemHandler {
 public:
  INJECT(UseItemContainerHandler(T& view)) : AUseItemHandler(view.GetUseButton()) {}
};

template <std::derived_from<IEquipItemView> T>
class EquipContainerHandler final : public AEquipHandler {
 public:
  INJECT(EquipContainerHandler(T& view)) : AEquipHandler(view.GetEquipButton()) {}
};

template <std::derived_from<IPlacementItemView> T>
class PlacementContainerHandler final : public APlacementHandler {
 public:
  INJECT(PlacementContainerHandler(T& view)) : APlacementHandler(view.GetPlacementButton()) {}
};

template <std::derived_from<ISplitItemView> T>
class SplitContainerHandler final : public ASplitHandler {
 public:
  INJECT(SplitContainerHandler(T& view)) : ASplitHandler(view.GetSplitButton()) {}
};

template <std::derived_from<IDropItemView> T>
class DropContainerHandler final : public ADropHandler {
 public:
  INJECT(DropContainerHandler(T& view)) : ADropHandler(view.GetDropButton()) {}
};

}  // namespace Game::Ui::Container::Handlers::Items
