#include "ui/containers/controllers.h"

#include "actions/generated/action_context.h"
#include "core/contexts_extensions.h"
#include "core/signals/container.h"
#include "game_model/generated/game_context.h"
#include "inject/signal_bus.h"
#include "inventory/container_extensions.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "monetization/ads/ads_service.h"
#include "presentation/camera_holders.h"
#include "ui/hud/interact_view_controller.h"

namespace Game::Ui::Container {

// --- the inventory

void InventoryViewController::Initialize() {
  for (auto* handler : handlers_) handler->Configure(*this);
}

void InventoryViewController::OnShow() {
  if (hudButtons_) hudButtons_->SetInventoryNotificationVisible(false);
  Open(
      GetInventoryUid(*containers_), [this](Slot&) { ShowButtons(); }, [this] { HideButtons(); });
  HideButtons();
  game_->isGamePaused(true);
}

void InventoryViewController::OnHide() {
  Close();
  game_->isGamePaused(false);
}

void InventoryViewController::ShowButtons() {
  for (auto* handler : handlers_) handler->Activate();
}

void InventoryViewController::HideButtons() {
  for (auto* handler : handlers_) handler->Deactivate();
}

// --- chests and the inbox

void ChestViewController::OnShow() {
  camera_->SetCameraBlueEnabled(true);
  takeAll_->Configure(chestUid_);
  Open(chestUid_);
}

void ChestViewController::OnHide() {
  camera_->SetCameraBlueEnabled(false);
  Close();
  chestUid_ = Uid::Empty;
}

void InboxViewController::OnShow() {
  const Uid inbox = GetInboxUid(*containers_);
  takeAll_->Configure(inbox);
  Open(inbox);
}

// --- drop containers

namespace DropContainer {
namespace {

using Signals::DropContainer::SignalOpenComplexContainer;
using Signals::DropContainer::SignalOpenDropContainer;

constexpr const char* kUnlockAdPlace = "UnlockInnerContainer";

void RemoveEmptiedEnemyLoot(ContainerActionContext& requests) {
  requests.CreateEntity()->isDestroyAllEnemyEmptyDropContainer(true);
}

}  // namespace

void DropContainerViewController::Initialize() {
  openings_.Set(signalBus_.Subscribe<SignalOpenDropContainer>(
      [this](const SignalOpenDropContainer& signal) { dropContainerUid_ = signal.DropContainerUid; }));
}

void DropContainerViewController::OnShow() {
  game_->isGamePaused(true);
  camera_->SetCameraBlueEnabled(true);
  takeAll_->Configure(dropContainerUid_);
  Open(dropContainerUid_);
}

void DropContainerViewController::OnHide() {
  game_->isGamePaused(false);
  camera_->SetCameraBlueEnabled(false);
  Close();
  RemoveEmptiedEnemyLoot(*requests_);
}

void ComplexDropContainerViewController::Initialize() {
  openings_.Set(signalBus_.Subscribe<SignalOpenComplexContainer>(
      [this](const SignalOpenComplexContainer& signal) { mainContainerUid_ = signal.MainContainerUid; }));
}

void ComplexDropContainerViewController::OnShow() {
  camera_->SetCameraBlueEnabled(true);
  takeAll_->ConfigureMain(mainContainerUid_);
  Open(mainContainerUid_);
}

void ComplexDropContainerViewController::OnHide() {
  camera_->SetCameraBlueEnabled(false);
  Close();
  RemoveEmptiedEnemyLoot(*requests_);
}

void InnerDropContainerViewController::Initialize() {
  openings_.Set(signalBus_.Subscribe<SignalOpenComplexContainer>(
      [this](const SignalOpenComplexContainer& signal) { innerContainerUid_ = signal.InnerContainerUid; }));
  OnClick(*View().UnlockButton, [this] { OfferUnlock(); });
}

ContainerEntity* InnerDropContainerViewController::Compartment() const {
  return GetEntityWithUid(*containers_, innerContainerUid_);
}

void InnerDropContainerViewController::OnShow() {
  ContainerEntity* const compartment = Compartment();
  if (!compartment) return;
  compartment->AddContainerLockedRemovedListener(this);
  Update(*compartment);
}

void InnerDropContainerViewController::OnHide() {
  ContainerEntity* const shown = GetEntityWithUid(*containers_, GetContainerUid());
  if (shown && shown->hasContainerLockedRemovedListener()) shown->RemoveContainerLockedRemovedListener();
  Close();
}

void InnerDropContainerViewController::Update(const ContainerEntity& compartment) {
  const bool hasItems = !GetEntitiesWithInContainer(*items_, innerContainerUid_).empty();
  takeAll_->ConfigureInner(innerContainerUid_);
  View().ShowUnlockButton(compartment.isLocked() && hasItems);
  Open(innerContainerUid_);
}

void InnerDropContainerViewController::OfferUnlock() {
  const ContainerEntity* const compartment = Compartment();
  if (compartment && compartment->isLocked() && compartment->hasCoins())
    ads_.Show(Libs::AdWrapper::AdRequest::Create(kUnlockAdPlace, this));
}

void InnerDropContainerViewController::OnAdRewarded() {
  actions_.CreateEntity()->AddUnlockInnerContainer(innerContainerUid_);
}

}  // namespace DropContainer
}  // namespace Game::Ui::Container
