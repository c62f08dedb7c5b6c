/*
 * Gives controllers and handlers one way to reach the slots and buttons of views that are laid out
 * differently. A view holds handles to its widgets; ALinkableContainerView hands out the slot
 * collection through ILinkableContainerView, and GetItems walks it as the slot type the caller
 * asks for. Buttons are reached through small interfaces such as ITakeAllItemsView, so their users
 * need not know the concrete view. The handles are dereferenced without a check and must be set
 * before a getter is called.
 */
#pragma once

#include <functional>
#include <vector>

#include "core/signals/analytics_attributes.h"
#include "monetization/revenue_targeting_visibility.h"
#include "ui/containers/buttons/button_views.h"
#include "ui/containers/cells/slots.h"
#include "ui/linkable_collections.h"
#include "ui/utils/buttons.h"

// The views that show a container's stacks.
namespace Game::Ui::Container {

using ISlotCollection =
    Ecs::Views::Linkable::Impl::Ui::IUiLinkableCollection<ContainerItemEntity, ContainerItemLinkableItemSlot>;

// Grows and shrinks; a CellGrid on its root places the slots.
class LinkableContainerItems final
    : public Ecs::Views::Linkable::Impl::Ui::UiLinkableMonoCollectionBase<ContainerItemEntity,
                                                                          ContainerItemLinkableItemSlot> {
 public:
  void Resize(int size) override;
};

// Unlike LinkableContainerItems it has no Resize of its own, so nothing here arranges a grid for
// it.
class StaticLinkableContainerItems final
    : public Ecs::Views::Linkable::Impl::Ui::UiStaticLinkableMonoCollectionBase<
          ContainerItemEntity, ContainerItemLinkableItemSlot> {};

// Hides which collection class a view uses; callers see only the common ISlotCollection.
struct ILinkableContainerView {
  virtual ~ILinkableContainerView() = default;
  virtual ISlotCollection& GetLinkableContainerItems() const = 0;

  // The slots in their order, or those that pass. An InvalidCastError when one is no T.
  template <class T>
  std::vector<T*> GetItems(const std::function<bool(const T&)>& predicate = nullptr) const {
    // These pointers are borrowed from the collection and are good only as long as its slots
    // exist.
    std::vector<T*> found;
    for (const auto& slot : GetLinkableContainerItems()) {
      T* const wanted = dynamic_cast<T*>(&*slot);
      // The cast comes before the predicate, so one slot of the wrong type fails the whole call,
      // even if the predicate would have turned it down.
      if (!wanted) throw types::InvalidCastError(slot.ToString() + " is no " + types::TypeName<T>());
      // The default predicate is an empty std::function, which would throw if called; hence the
      // test before it.
      if (!predicate || predicate(*wanted)) found.push_back(wanted);
    }
    return found;
  }
};

// The collection type must derive from ISlotCollection, as the getter returns the dereferenced
// handle as one.
template <class TLinkableContainer>
class ALinkableContainerView : public Extends<SimpleUi::UiView, ILinkableContainerView> {
 public:
  engine::Handle<TLinkableContainer> linkableContainerItems;

  ISlotCollection& GetLinkableContainerItems() const override { return *linkableContainerItems; }

  RECORD(ALinkableContainerView, (linkableContainerItems))
};

using AGridView = ALinkableContainerView<LinkableContainerItems>;

// --- the player's

struct IInventoryView {
  virtual ~IInventoryView() = default;
  // How many of its slots lie within the capacity.
  virtual int GetInventorySlots() const = 0;
};

// Leaves GetInventorySlots pure, so it stays abstract until InventoryView supplies the count.
class AInventoryView : public Extends<AGridView, IInventoryView, Libs::Analytics::IAnalyticable> {};

// Puts each item action behind its own interface, so code for splitting needs to know
// ISplitItemView and nothing of the other buttons.
class InventoryView final : public Extends<AInventoryView, IUseItemView, IEquipItemView, IPlacementItemView,
                                           ISplitItemView, IDropItemView> {
 public:
  engine::Handle<engine::Button> ButtonUse;
  engine::Handle<engine::Button> ButtonPutOn;
  engine::Handle<engine::Button> ButtonPlacement;
  engine::Handle<engine::Button> ButtonSplit;
  engine::Handle<engine::Button> ButtonDrop;

  engine::Button& GetUseButton() const override { return *ButtonUse; }
  engine::Button& GetEquipButton() const override { return *ButtonPutOn; }
  engine::Button& GetPlacementButton() const override { return *ButtonPlacement; }
  engine::Button& GetSplitButton() const override { return *ButtonSplit; }
  engine::Button& GetDropButton() const override { return *ButtonDrop; }
  int GetInventorySlots() const override;

  // Continues the record of AGridView because AInventoryView, in between, has none.
  RECORD_EXTENDS(InventoryView, AGridView, (ButtonUse), (ButtonPutOn), (ButtonPlacement), (ButtonSplit),
                 (ButtonDrop))
};

// --- those that are shown beside it

class AChestView
    : public Extends<AGridView, Libs::Analytics::IAnalyticable, ITakeAllItemsView, ITakeAllSwitchableView> {
 public:
  engine::Handle<engine::Button> ButtonTakeAll;
  engine::Handle<Interact::ButtonSwitcher> TakeAllSwitcher;

  engine::Button& GetTakeAllItemsButton() const override { return *ButtonTakeAll; }
  Interact::ButtonSwitcher& GetTakeAllSwitcher() const override { return *TakeAllSwitcher; }
  // How many of its slots lie within the capacity, where they are expandable ones.
  int GetChestSlots() const;

  RECORD_EXTENDS(AChestView, AGridView, (ButtonTakeAll), (TakeAllSwitcher))
};

// Adds nothing to its base, but as a type of its own it can be told apart from InboxView when
// handlers are bound per view.
class ChestView final : public AChestView {};

class InboxView final : public AChestView {};

namespace DropContainer {

using ALootView = Extends<AGridView, Libs::Analytics::IAnalyticable,
                          Models::RevenueTargeting::IRevenueTargetingUiVisibility>;

// Adds the take-all button and its switcher to the loot views. ComplexDropContainerView derives
// from ALootView directly and so has neither.
class ATakeableLootView : public Extends<ALootView, ITakeAllItemsView, ITakeAllSwitchableView> {
 public:
  engine::Handle<engine::Button> TakeAllItemsButton;
  engine::Handle<Interact::ButtonSwitcher> TakeAllSwitcher;

  engine::Button& GetTakeAllItemsButton() const override { return *TakeAllItemsButton; }
  Interact::ButtonSwitcher& GetTakeAllSwitcher() const override { return *TakeAllSwitcher; }

  RECORD_EXTENDS(ATakeableLootView, AGridView, (TakeAllItemsButton), (TakeAllSwitcher))
};

class DropContainerView final : public ATakeableLootView {};

// The main part of a container with a compartment.
class ComplexDropContainerView final : public ALootView {};

// The compartment. Its button takes all from both parts.
class InnerDropContainerView final : public ATakeableLootView {
 public:
  engine::Handle<engine::Button> UnlockButton;

  // Switches the whole object that carries the button, not just whether it can be pressed.
  void ShowUnlockButton(bool show) { UnlockButton->object().SetActive(show); }

  RECORD_EXTENDS(InnerDropContainerView, ATakeableLootView, (UnlockButton))
};

}  // namespace DropContainer
}  // namespace Game::Ui::Container
