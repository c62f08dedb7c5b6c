#pragma once

#include "ui/containers/cells/slot_grids.h"
#include "ui/equipment_view.h"
#include "ui/ui_initializable.h"

namespace Game::Models::Camera {
struct IPlayerCameraHolder;
}

// What the player wears and holds: a slot for each kind of equipment, around a live picture of him.
namespace Game::Ui::Container {

// It shows no count.
class EquipmentContainerItemSlot final : public ContainerItemLinkableItemSlot {
 public:
  ::Db::Objects::EEquipmentType EquipmentType = ::Db::Objects::EEquipmentType::None;
  // The outline of what belongs here.
  engine::Handle<engine::Image> EmptyIcon;

  void Reset() override;

  RECORD_EXTENDS(EquipmentContainerItemSlot, ContainerItemLinkableItemSlot, (EquipmentType), (EmptyIcon))

 private:
  void SetCount(int /*count*/) override {}
  void SetObjectType(::Db::EObjectType objectType) override;
};

// Carries the camera that films the character.
class CharacterEquipmentView final : public engine::Component {
 public:
  // In degrees: how far the player has turned the picture.
  float RotationY() const { return rotationY_; }
  void ResetRotation() { rotationY_ = 0; }
  void AddDragRotation(float degrees) { rotationY_ += degrees; }
  // These do nothing without a camera.
  void SetPosition(const types::Vector3& position);
  void SetRotation(const types::Quaternion& rotation);

  RECORD(CharacterEquipmentView, (cameraContainer_))

 private:
  engine::Handle<engine::SceneObject> cameraContainer_;
  float rotationY_ = 0;
};

using AFixedGridView = ALinkableContainerView<StaticLinkableContainerItems>;

class EquipmentView final : public Extends<AFixedGridView, IEquipmentView> {
 public:
  engine::Handle<Container::CharacterEquipmentView> CharacterEquipmentView;
  // Dragging across it turns the character.
  engine::Handle<engine::Image> ImageTableItems;

  int EquipmentSlotsCount() const override { return linkableContainerItems->Count(); }
  EquipmentSlotInfo GetItem(::Db::Objects::EEquipmentType type) const override;

  RECORD_EXTENDS(EquipmentView, AFixedGridView, (CharacterEquipmentView), (ImageTableItems))
};

class EquipmentViewController final
    : public Extends<ALinkableContainerViewController<EquipmentView>, inject::IInitializable,
                     MvUtils::Interfaces::IUiInitializable> {
 public:
  // Degrees a second for each pixel that the finger moves in a frame.
  static constexpr float CharacterRotationSpeed = 10;

  INJECT(EquipmentViewController(inject::SignalBus& signalBus, Models::Camera::IPlayerCameraHolder& camera))
      : signalBus_(signalBus), camera_(camera) {}

  void Initialize() override;
  void InitializeUi() override;

 private:
  void OnShow() override;
  void OnHide() override;
  void OnInContainer(ContainerItemEntity* entity, Uid containerUid) override;
  void OnInContainerRemoved(ContainerItemEntity* entity) override;
  void DropSlot(int index, Slot& slot) override;
  void FollowPlayer();

  inject::SignalBus& signalBus_;
  Models::Camera::IPlayerCameraHolder& camera_;
  rx::SerialSubscription turning_;
  rx::SerialSubscription following_;
};

}  // namespace Game::Ui::Container
