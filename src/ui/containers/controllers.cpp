/*
 * Ties the grids of the inventory, a chest and the inbox to their containers while their panels
 * are shown. Showing a panel passes a container's Uid to Open(), and hiding it ends in Close().
 * The inventory also keeps its item buttons in step with the selected stack, while the other two
 * point their take-all button at the container first.
 */
#include "ui/containers/controllers.h"

#include "game_model/generated/game_context.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "presentation/camera_holders.h"
#include "ui/containers/registration.h"
#include "ui/hud/interact_view_controller.h"
#include "windows/binding.h"

namespace Game::Ui::Container {

// --- the inventory

void InventoryViewController::Initialize() {
  for (auto* handler : handlers_) handler->Configure(*this);
}

void InventoryViewController::OnShow() {
  if (hudButtons_) hudButtons_->SetInventoryNotificationVisible(false);
  Open(
      GetInventoryUid(*containers_), [this](Slot&) { ShowButtons(); }, [this] { HideButtons(); });
  // A new opening starts without item buttons; selecting a slot brings them through the first
  // callback above.
  HideButtons();
  game_->isGamePaused(true);
}

void InventoryViewController::OnHide() {
  Close();
  game_->isGamePaused(false);
}

void InventoryViewController::OnContentChanged() {
  // With nothing selected the buttons stay as they are.
  if (ItemSlot()) ShowButtons();
}

// What is put on neither comes nor goes, so the recipes beside it hear of it only here.
void InventoryViewController::OnInContainer(ContainerItemEntity* entity, Uid containerUid) {
  ASlotGrid::OnInContainer(entity, containerUid);
  OnContentChanged();
  for (ICraftStartViewController* panel : craftPanels_) panel->UpdateView();
}

void InventoryViewController::ShowButtons() {
  // Activate() lets the handler itself decide, so a button that doesn't suit the stack is hidden
  // here.
  for (auto* handler : handlers_) handler->Activate();
}

void InventoryViewController::HideButtons() {
  for (auto* handler : handlers_) handler->Deactivate();
}

// --- chests and the inbox

void ChestViewController::OnShow() {
  camera_->SetCameraBlueEnabled(true);
  // Comes before Open(), so that a change of content told from then on finds the button set to
  // this chest.
  takeAll_->Configure(chestUid_);
  Open(chestUid_);
}

void ChestViewController::OnHide() {
  camera_->SetCameraBlueEnabled(false);
  Close();
}

void InboxViewController::OnShow() {
  const Uid inbox = GetInboxUid(*containers_);
  takeAll_->Configure(inbox);
  Open(inbox);
}

}  // namespace Game::Ui::Container

void Modules::Ui::Containers::RegisterStorageViews() {
  using namespace Game::Ui::Container;
  SimpleUi::RegisterView<InventoryViewController, InventoryView>();
  SimpleUi::RegisterView<ChestViewController, ChestView>();
  SimpleUi::RegisterView<InboxViewController, InboxView>();
}
