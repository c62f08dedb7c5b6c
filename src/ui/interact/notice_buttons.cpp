/*
 * Paints the inventory and inbox buttons red with a mark while they have something to tell, and in
 * their own colour otherwise. That colour is read from the background in OnCreated, which must
 * therefore run before anything repaints it.
 */
#include "ui/interact/notice_buttons.h"

#include <string>

#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "inventory/generated/container_item_context.h"
#include "ui/interact/registration.h"

namespace Game::Ui::Interact {

void InventoryButtonView::OnCreated() {
  // Must come before the next call, which paints the background with this very value.
  defaultBackgroundColor_ = Background->color();
  SetNotificationVisible(false);
}

void InventoryButtonView::SetNotificationVisible(bool visible) {
  Background->color(visible ? types::Color::Red : defaultBackgroundColor_);
  Notifications->SetActive(visible);
}

void InboxButtonView::Inject(inject::Container& container) { container.Fill(containerItem_); }

void InboxButtonView::Listen(ContainerEntity* entity) {
  entity->AddContainerCapacityListener(this);
  SetNotificationCounter(entity->capacity().Value);
}

void InboxButtonView::Recount() {
  const ContainerEntity* const inbox = LinkedEntity();
  // Not linked to a container yet: what is shown stays as it is.
  if (!inbox) return;
  SetNotificationCounter(
      static_cast<int>(GetEntitiesWithInContainer(*containerItem_, inbox->uid().Value).size()));
}

void InboxButtonView::SetNotificationCounter(int count) {
  // With 0 the mark is hidden and the colour restored, but the text is still set to "0".
  Background->color(count > 0 ? types::Color::Red : defaultBackgroundColor_);
  Notifications->SetActive(count > 0);
  TextNotification->text(std::to_string(count));
}

}  // namespace Game::Ui::Interact

void Modules::Ui::Interact::RegisterNoticeButtons() {
  using namespace Game::Ui::Interact;
  engine::RegisterComponent<InventoryButtonView>();
  engine::RegisterComponent<InboxButtonView>();
}
