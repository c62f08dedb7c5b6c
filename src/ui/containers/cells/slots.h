#pragma once

#include <functional>

#include "engine/canvas/widgets.h"
#include "inject/service.h"
#include "inventory/generated/container_item_count_listener.h"
#include "inventory/generated/container_item_durability_listener.h"
#include "inventory/generated/container_item_entity.h"
#include "inventory/generated/container_item_fuel_listener.h"
#include "inventory/generated/container_item_object_type_listener.h"
#include "inventory/generated/container_item_selected_item_listener.h"
#include "inventory/generated/container_item_selected_item_removed_listener.h"
#include "types/field_limits.h"
#include "ui/containers/cells/item_slot.h"
#include "ui/linkable_view.h"

namespace Db::Icons {
struct IIconsDatabase;
}
namespace inject {
class SignalBus;
}

// The cells of the containers' screens.
namespace Game::Ui::Container {

// Shows one stack and follows it. All touches are those on its BackgroundImage.
class ContainerItemLinkableItemSlot : public Extends<::Core::Utils::ContainerItemLinkableUiView, IItemSlot>,
                                      public virtual inject::Injected,
                                      public IContainerItemCountListener,
                                      public IContainerItemFuelListener,
                                      public IContainerItemObjectTypeListener,
                                      public IContainerItemSelectedItemListener,
                                      public IContainerItemSelectedItemRemovedListener,
                                      public IContainerItemDurabilityListener {
 public:
  using Action = std::function<void()>;

  engine::Handle<engine::Image> BackgroundImage;
  engine::Handle<engine::Image> FuelFrame;
  engine::Handle<engine::Image> ImageSelect;
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Image> ImageDurability;
  // The whole bar.
  engine::Handle<engine::SceneObject> Durability;
  engine::Handle<engine::Text> TextFuelCount;
  engine::Handle<engine::Text> TextCount;

  void Inject(inject::Container& container) override;
  void OnCreated() override { SetShowFuel(false); }

  Uid EntityUid() const override { return entityUid_; }
  ::Db::EObjectType ObjectType() const override { return objectType_; }
  int Count() const override { return count_; }

  void Listen(ContainerItemEntity* entity) override;
  void Unlisten(ContainerItemEntity* entity) override;
  void Reset() override;

  bool IsShowFuel() const { return isShowFuel_; }
  // Whether a stack that burns tells how much fuel it gives.
  void SetShowFuel(bool value);

  rx::Subscription SubscribeSelect(Action onSelect);
  // The action is given the finger's place on the screen. No long press is told while a drag lasts.
  rx::Subscription SubscribeDrag(std::function<void(const types::Vector3&)> onDrag);
  // Of a drag that began here.
  rx::Subscription SubscribeEndDrag(Action onEndDrag);
  rx::Subscription SubscribeDrop(Action onDrop);
  // Its stack was selected; it is no longer, or the slot was unlinked.
  rx::Subscription SubscribeSelected(Action onSelected);
  rx::Subscription SubscribeSelectedRemove(Action onRemoved);
  // Its stack has grown or shrunk.
  rx::Subscription SubscribeCount(Action onCount);
  // Both close the information that a long press has opened.
  rx::Subscription SubscribePointerUp();
  rx::Subscription SubscribeBeginDrag();

  RECORD(ContainerItemLinkableItemSlot, (BackgroundImage), (FuelFrame), (ImageSelect), (ImageIcon),
         (ImageDurability), (Durability), (TextFuelCount), (TextCount))

 protected:
  virtual void SetCount(int count);
  virtual void SetObjectType(::Db::EObjectType objectType);

 private:
  void OnCount(ContainerItemEntity*, int value) override;
  void OnFuel(ContainerItemEntity*, float value) override { SetFuel(value); }
  void OnObjectType(ContainerItemEntity*, ::Db::EObjectType value) override { SetObjectType(value); }
  void OnSelectedItem(ContainerItemEntity*) override { SetSelect(true); }
  void OnSelectedItemRemoved(ContainerItemEntity*) override { SetSelect(false); }
  void OnDurability(ContainerItemEntity* entity, float value) override { SetDurability(*entity, value); }

  void SetFuel(float fuel);
  void SetDurability(const ContainerItemEntity& entity, float durability);
  void SetSelect(bool value);
  void SubscribeShowHint();

  rx::Subject<> selected_;
  rx::Subject<> selectionRemoved_;
  rx::Subject<> counted_;
  bool isShowFuel_ = false;
  bool isFuel_ = false;
  Uid entityUid_ = Uid::Empty;
  ::Db::EObjectType objectType_ = ::Db::EObjectType::None;
  int count_ = 0;
  ::Db::Icons::IIconsDatabase* icons_ = nullptr;
  inject::SignalBus* signalBus_ = nullptr;
  rx::SerialSubscription longPresses_;
};

// Of a container that can grow: it may lie beyond the capacity, and the first such one buys a slot while no
// stack has stayed behind in it.
class ContainerItemExpandableSlot final : public ContainerItemLinkableItemSlot {
 public:
  engine::Handle<engine::Image> Plus;
  engine::Handle<engine::Image> LockedImageFrame;
  bool IsPlus = false;
  // Within the capacity.
  bool InventorySlot = false;

  void SetPlusVisible(bool visible);
  bool SellsSlot() const { return IsPlus && EntityUid() == Uid::Empty; }

  void Listen(ContainerItemEntity* entity) override;
  void Reset() override;

  RECORD_EXTENDS(ContainerItemExpandableSlot, ContainerItemLinkableItemSlot, (Plus, types::MayBeEmpty{}),
                 (LockedImageFrame))

 private:
  void ShowPlus();
};

// Of a compartment.
class ContainerItemLockableSlot final : public ContainerItemLinkableItemSlot {
 public:
  engine::Handle<engine::Image> LockedImageFrame;

  void SetLocked(bool show) { LockedImageFrame->object().SetActive(show); }

  RECORD_EXTENDS(ContainerItemLockableSlot, ContainerItemLinkableItemSlot, (LockedImageFrame))
};

}  // namespace Game::Ui::Container
