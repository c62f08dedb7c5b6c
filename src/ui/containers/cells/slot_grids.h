#pragma once

#include <functional>
#include <optional>

#include "inventory/generated/container_capacity_listener.h"
#include "inventory/generated/container_item_in_container_listener.h"
#include "inventory/generated/container_item_in_container_removed_listener.h"
#include "rx/reactive_value.h"
#include "ui/containers/views.h"
#include "windows/controller.h"

class ContainerActionContext;
class ContainerContext;
class ContainerItemContext;
class GameContext;
class SignalContext;

namespace Ecs::Views::Linkable::Impl::Location {
struct ILocationViewHolder;
}

// The controllers behind the grids of slots. They change no stack: fingers become requests, and the slots
// follow what the rules make of those.
namespace Game::Ui::Container {

// While it is open it shows one container: each stack in the slot of its Index.
class ASlotGrid : public Extends<SimpleUi::UiControllerBase, IItemSlotGetter>,
                  public IContainerItemInContainerListener,
                  public IContainerItemInContainerRemovedListener,
                  public IContainerCapacityListener,
                  public ecs::EntityObserver {
 public:
  using Slot = ContainerItemLinkableItemSlot;

  // Follows the stacks' flags, not the finger.
  rx::ReactiveValue<engine::Handle<Slot>> SelectedSlot;

  // Overriders call this one first.
  void Inject(inject::Container& container) override;

  // Closes first. It stays closed when there is no such container. The actions may be empty.
  void Open(Uid containerUid, std::function<void(Slot&)> onSelect = {},
            std::function<void()> onUnselect = {});
  void Close();

  const IItemSlot* ItemSlot() const override { return SelectedSlot.value().Get(); }
  // The one that shows this stack, or null.
  Slot* GetSlot(Uid itemUid) const;
  // Whether no slot shows that kind.
  bool IsSlotEmpty(::Db::EObjectType objectType) const;

 protected:
  virtual const ILinkableContainerView& Grid() const = 0;
  // Uid::Empty while it is closed.
  Uid GetContainerUid() const { return containerUid_; }
  // Enough for the capacity and for every stack, which may lie beyond it.
  int SlotsNeeded(const ContainerEntity& container) const;

  virtual void Resize(const ContainerEntity& container);
  virtual void SubscribeSelectSlot(Slot& slot);
  virtual void SubscribeDragAndDrop(Slot& slot, int index);
  // Only for taking a stack away.
  void SubscribeDrag(Slot& slot, int index);
  virtual void SelectSlot(Slot& slot);
  // The stack that is being dragged was let go on that slot.
  virtual void DropSlot(int index, Slot& slot);

  // Of any stack and any container.
  void OnInContainer(ContainerItemEntity* entity, Uid containerUid) override;
  void OnInContainerRemoved(ContainerItemEntity* entity) override;
  // A stack has entered or left the container that it shows, or has another count.
  virtual void OnContentChanged() {}

  GameContext* game_ = nullptr;
  ContainerContext* containers_ = nullptr;
  ContainerItemContext* items_ = nullptr;
  ContainerActionContext* requests_ = nullptr;

 private:
  ISlotCollection& Slots() const { return Grid().GetLinkableContainerItems(); }
  void OnCapacity(ContainerEntity* container, int capacity) override;
  void OnEntityDestroyed(ecs::Entity*) override { listening_ = nullptr; }

  void Fit(const ContainerEntity& container);
  void LinkEntityToSlot(ContainerItemEntity& entity);
  void StartListening();
  void StopListening();
  void OnSelected(Slot& slot);
  void OnSelectedRemoved(const Slot& slot);
  void DragSlot(const Slot& slot, int index, const types::Vector3& position);
  void EndDrag();

  SignalContext* signals_ = nullptr;
  Ecs::Views::Linkable::Impl::Location::ILocationViewHolder* location_ = nullptr;
  Uid containerUid_ = Uid::Empty;
  std::function<void(Slot&)> onSelect_;
  std::function<void()> onUnselect_;
  // Bears the listeners that hear of all stacks.
  ContainerItemEntity* listening_ = nullptr;
  // Where the drag began that is going on.
  std::optional<int> draggedSlot_;
  rx::SubscriptionGroup slotSubscriptions_;
};

// Shows all the slots that the container can grow to; the first beyond its capacity buys one more. A stack
// that lies beyond it can be used and taken away, but nothing can be dropped there.
class AExpandableSlotGrid : public ASlotGrid {
 protected:
  void Resize(const ContainerEntity& container) override;
  void SubscribeDragAndDrop(Slot& slot, int index) override;
  void SelectSlot(Slot& slot) override;
};

// The stacks of a locked container can be seen but not handled. Whoever unlocks it opens the grid again.
class ALockableSlotGrid : public ASlotGrid {
 protected:
  void Resize(const ContainerEntity& container) override;
  void SubscribeSelectSlot(Slot& slot) override;
  void SubscribeDragAndDrop(Slot& slot, int index) override;

 private:
  bool ContainerIsLocked() const;
};

// One of the three with the class of its view.
template <class TGrid, class TView>
class ASlotGridController : public TGrid {
 public:
  void Inject(inject::Container& container) override {
    TGrid::Inject(container);
    container.Fill(view_);
  }

 protected:
  TView& View() const { return *view_; }

 private:
  SimpleUi::IUiView& AnyView() const final { return *view_; }
  const ILinkableContainerView& Grid() const final { return *view_; }

  engine::Handle<TView> view_;
};

template <class TView>
using ALinkableContainerViewController = ASlotGridController<ASlotGrid, TView>;
template <class TView>
using AExpandableViewController = ASlotGridController<AExpandableSlotGrid, TView>;
template <class TView>
using ALockableViewController = ASlotGridController<ALockableSlotGrid, TView>;

}  // namespace Game::Ui::Container
