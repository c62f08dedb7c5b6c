#pragma once

#include "engine/canvas/widgets.h"
#include "inventory/generated/container_item_count_listener.h"
#include "inventory/generated/container_item_entity.h"
#include "inventory/generated/container_item_object_type_listener.h"
#include "ui/linkable_collections.h"
#include "windows/window.h"

namespace Db::Icons {
struct IIconsDatabase;
}

// What stands beside the inventory when the player tries a locked door.
namespace Game::Ui::Door {

// One slot of the lock: what it asks for, and how many it has of how many.
class ContainerItemLinkableDoorSlotView final : public ::Core::Utils::ContainerItemLinkableUiView,
                                                public virtual inject::Injected,
                                                public IContainerItemCountListener,
                                                public IContainerItemObjectTypeListener {
 public:
  // Takes the drops.
  engine::Handle<engine::Image> BackgroundImage;
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Text> TextCount;

  // Uid::Empty and None while it shows nothing.
  Uid EntityUid() const { return entityUid_; }
  ::Db::EObjectType ObjectType() const { return objectType_; }

  void Inject(inject::Container& container) override;
  void Listen(ContainerItemEntity* entity) override;
  void Reset() override;

  RECORD(ContainerItemLinkableDoorSlotView, (BackgroundImage), (ImageIcon), (TextCount))

 private:
  void OnCount(ContainerItemEntity* entity, int count) override;
  void OnObjectType(ContainerItemEntity* entity, ::Db::EObjectType type) override;

  Uid entityUid_ = Uid::Empty;
  ::Db::EObjectType objectType_ = ::Db::EObjectType::None;
  ::Db::Icons::IIconsDatabase* iconsDatabase_ = nullptr;
};

class DoorLockSlotCollection final
    : public Ecs::Views::Linkable::Impl::Ui::UiLinkableMonoCollectionBase<ContainerItemEntity,
                                                                          ContainerItemLinkableDoorSlotView> {
};

class DoorLockedView final : public SimpleUi::UiView {
 public:
  engine::Handle<DoorLockSlotCollection> LockSlots;
  engine::Handle<engine::Button> ButtonUnlock;
  // In the button's place, until all slots are full.
  engine::Handle<engine::SceneObject> ButtonUnlockDeactivated;

  RECORD(DoorLockedView, (LockSlots), (ButtonUnlock), (ButtonUnlockDeactivated))
};

// --- a window that the game neither binds nor opens

class OpenDoorAlertView final : public SimpleUi::UiView {};

class OpenDoorAlertViewController final : public SimpleUi::UiController<OpenDoorAlertView> {};

class OpenDoorAlertWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "OpenDoorAlert"; }

 private:
  void AddControllers() override { AddController<OpenDoorAlertViewController>(); }
};

}  // namespace Game::Ui::Door
