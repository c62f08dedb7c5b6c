/*
 * Shows what the player wears and turns his live picture. A drag adds degrees to the view, and a
 * callback run every frame combines them with the player's own position and rotation to place the
 * camera's carrier. The slots follow the equipment container, and stacks entering or leaving it
 * have their equipped flag updated, tools excepted. A drop becomes a request with a strategy for
 * the slot's kind.
 */
#include "ui/containers/equipment.h"

#include "core/generated/object_type_component.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_requests.h"
#include "inventory/drop_slot_strategies.h"
#include "inventory/generated/container_context.h"
#include "presentation/camera_holders.h"
#include "rx/scheduler.h"
#include "types/text.h"
#include "ui/containers/registration.h"
#include "windows/binding.h"

namespace Game::Ui::Container {

using ::Db::Objects::EEquipmentType;

// --- the views

void EquipmentContainerItemSlot::Reset() {
  ContainerItemLinkableItemSlot::Reset();
  // An emptied slot shows its outline again; SetObjectType() hides it once a stack is drawn.
  EmptyIcon->object().SetActive(true);
}

void EquipmentContainerItemSlot::SetObjectType(::Db::EObjectType objectType) {
  ContainerItemLinkableItemSlot::SetObjectType(objectType);
  EmptyIcon->object().SetActive(false);
}

void CharacterEquipmentView::SetPosition(const types::Vector3& position) {
  if (cameraContainer_) cameraContainer_->position(position);
}

void CharacterEquipmentView::SetRotation(const types::Quaternion& rotation) {
  if (cameraContainer_) cameraContainer_->rotation(rotation);
}

EquipmentSlotInfo EquipmentView::GetItem(EEquipmentType type) const {
  // The index is the slot's place in the order of GetItems(): if the third slot matches, the
  // result holds 2. The first match wins.
  int index = 0;
  for (EquipmentContainerItemSlot* slot : GetItems<EquipmentContainerItemSlot>()) {
    if (slot->EquipmentType == type) return {index, slot};
    ++index;
  }
  throw types::KeyNotFoundError(types::Format("[EquipmentView] No slot with type: {0}", type));
}

// --- the picture of the character

void EquipmentViewController::Initialize() {
  const auto turn = [this](const engine::PointerEvent& event) {
    const float seconds = engine::Device::Current().clock().deltaTime();
    // A move of 20 pixels in a frame of 0.02 seconds adds 20 * 10 * 0.02 = 4 degrees.
    View().CharacterEquipmentView->AddDragRotation(event.delta.x * CharacterRotationSpeed * seconds);
  };
  turning_.Set(engine::EventsOf<engine::DragTrigger>(*View().ImageTableItems).Subscribe(turn));
}

void EquipmentViewController::InitializeUi() {
  // Runs from here on whether or not the panel is shown, as OnHide() does not end it.
  following_.Set(engine::Device::Current().scheduler().EveryFrame([this] { FollowPlayer(); }));
}

void EquipmentViewController::FollowPlayer() {
  const GameEntity* const player = game_->playerEntity();
  // Without a player the camera's carrier keeps its last place.
  if (!player) return;
  CharacterEquipmentView& character = *View().CharacterEquipmentView;
  character.SetPosition(player->position().Value);
  // The drag's turn is applied on top of the player's heading: an upright player at 90 degrees
  // with a drag of 30 gives 120.
  character.SetRotation(player->rotation().Value *
                        types::Quaternion::AngleAxis(character.RotationY(), types::Vector3::Up));
}

// --- the slots

void EquipmentViewController::OnShow() {
  camera_.SetCameraBlueEnabled(true);
  // Without an equipment container the slots are left unopened, yet the picture still works.
  if (const ContainerEntity* equipment = containers_->equipmentEntity()) Open(equipment->uid().Value);
  // Each showing starts from the player's own heading, without the turn of an earlier drag.
  View().CharacterEquipmentView->ResetRotation();
}

void EquipmentViewController::OnHide() {
  camera_.SetCameraBlueEnabled(false);
  Close();
}

void EquipmentViewController::OnInContainer(ContainerItemEntity* entity, Uid containerUid) {
  // A tool is at hand in the inventory, too.
  if (!entity->isTool()) entity->isEquipped(containerUid == GetContainerUid());
  // Called for tools as well, since they too are drawn in the slots.
  ASlotGrid::OnInContainer(entity, containerUid);
}

void EquipmentViewController::OnInContainerRemoved(ContainerItemEntity* entity) {
  // The lookups below need the Uid, so a stack that has lost it is passed over.
  if (!entity->hasUid()) return;
  const bool isAnotherOfItsKindWorn =
      !GetSlot(entity->uid().Value) && !IsSlotEmpty(entity->objectType().Value);
  // This stack has no slot here while one of its type is filled, so going on could disturb the
  // stack that is worn.
  if (isAnotherOfItsKindWorn) return;
  ASlotGrid::OnInContainerRemoved(entity);
  if (!entity->isTool()) entity->isEquipped(false);
}

void EquipmentViewController::DropSlot(int index, Slot& slot) {
  using Ecs::ContainerAction::Systems::DragAndDrop::Strategy::EquipmentDropStrategy;
  // The cast to a reference throws std::bad_cast if the slot is of another class.
  const EEquipmentType type = dynamic_cast<EquipmentContainerItemSlot&>(slot).EquipmentType;
  // Nothing moves yet: the request carries the target slot, the Uid of its present stack and the
  // strategy that knows the slot's kind.
  CreateDropContainerSlot(*requests_, GetContainerUid(), slot.EntityUid(), index,
                          std::make_shared<EquipmentDropStrategy>(*requests_, *items_, type, signalBus_));
}

}  // namespace Game::Ui::Container

void Modules::Ui::Containers::RegisterEquipmentView() {
  using namespace Game::Ui::Container;
  engine::RegisterComponent<EquipmentContainerItemSlot>();
  engine::RegisterComponent<CharacterEquipmentView>();
  SimpleUi::RegisterView<EquipmentViewController, EquipmentView>();
}
