/*
 * Draws the dragged stack's icon and count under the finger. DrawSlot() may be called for every
 * movement: it fills the picture when the stack's Uid changes and otherwise just moves it.
 * HideSlot() ends the drag.
 */
#include "ui/containers/drag_view.h"

#include "core/db/presentation/icons.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_item_entity.h"
#include "ui/containers/registration.h"
#include "windows/binding.h"

namespace Game::Ui::Container {

void DragViewController::DrawSlot(const ContainerItemEntity& entity, const types::Vector3& position) {
  SlotView& slot = *View().Slot;
  // The exchange stores the new Uid and compares the old one, so repeated calls for one stack skip
  // the refill.
  if (std::exchange(currentDrawUid_, entity.uid().Value) != entity.uid().Value) {
    slot.object().SetActive(true);
    slot.Image->sprite(icons_.GetIconObject(entity.objectType().Value));
    slot.Count->text(std::to_string(entity.count().Value));
  }
  slot.object().position(position);
}

void DragViewController::HideSlot() {
  // Without this, dragging the same stack again would leave the picture inactive.
  currentDrawUid_ = Uid::Empty;
  View().Slot->object().SetActive(false);
}

}  // namespace Game::Ui::Container

void Modules::Ui::Containers::RegisterDragView() {
  using namespace Game::Ui::Container;
  engine::RegisterComponent<SlotView>();
  SimpleUi::RegisterView<DragViewController, DragView>();
}
