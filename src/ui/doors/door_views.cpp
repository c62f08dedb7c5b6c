/*
 * Draws one slot of a door's lock: the icon of its item and how many are there out of how many
 * fit. The slot listens to the stack it is linked to and redraws when the type or the count
 * changes. Inject must have run before, since the icons come from the database it fills in.
 */
#include "ui/doors/door_views.h"

#include "core/db/presentation/icons.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "types/text.h"
#include "ui/doors/registration.h"

namespace Game::Ui::Door {

void ContainerItemLinkableDoorSlotView::Inject(inject::Container& container) {
  container.Fill(iconsDatabase_);
}

void ContainerItemLinkableDoorSlotView::Listen(ContainerItemEntity* entity) {
  entity->AddContainerItemObjectTypeListener(this);
  entity->AddContainerItemCountListener(this);
  entityUid_ = entity->uid().Value;
  // Listeners hear of later changes, so the values that are there already are drawn by hand.
  if (entity->hasObjectType()) OnObjectType(entity, entity->objectType().Value);
  if (entity->hasCount()) OnCount(entity, entity->count().Value);
}

void ContainerItemLinkableDoorSlotView::Reset() {
  entityUid_ = Uid::Empty;
  objectType_ = ::Db::EObjectType::None;
  ImageIcon->object().SetActive(false);
  TextCount->object().SetActive(false);
}

void ContainerItemLinkableDoorSlotView::OnCount(ContainerItemEntity* entity, int count) {
  const int capacity = entity->capacity().Value;
  TextCount->object().SetActive(true);
  // With 2 of 5 the 2 is red and has its own size; with 5 of 5 the whole text is plain.
  TextCount->text(types::Format(
      count < capacity ? "<size=25><color=#FF0000>{0}</color></size>/{1}" : "{0}/{1}", count, capacity));
}

void ContainerItemLinkableDoorSlotView::OnObjectType(ContainerItemEntity* /*entity*/,
                                                     ::Db::EObjectType type) {
  objectType_ = type;
  ImageIcon->object().SetActive(true);
  ImageIcon->sprite(iconsDatabase_->GetIconObject(type));
}

}  // namespace Game::Ui::Door

void Modules::Ui::Doors::RegisterLockSlots() {
  using namespace Game::Ui::Door;
  engine::RegisterComponent<ContainerItemLinkableDoorSlotView>();
  engine::RegisterComponent<DoorLockSlotCollection>();
}
