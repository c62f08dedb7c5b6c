/*
 * Runs the panels for searched loot: a plain container, a complex one and its lockable
 * compartment. A signal merely stores a Uid; the later OnShow() reads it, sets the take-all button
 * and opens the grid, so the signal has to come before the window. For the compartment, a rewarded
 * ad leads to an unlock action, and the removal of the lock draws the panel anew.
 */
#include "ui/containers/drop_containers.h"

#include "actions/generated/action_context.h"
#include "core/find_entities.h"
#include "core/signals/container.h"
#include "game_model/generated/game_context.h"
#include "inject/signal_bus.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "monetization/ads_service.h"
#include "presentation/camera_holders.h"
#include "ui/containers/registration.h"
#include "windows/binding.h"

namespace Game::Ui::Container::DropContainer {
namespace {

using Signals::DropContainer::SignalOpenComplexContainer;
using Signals::DropContainer::SignalOpenDropContainer;

constexpr const char* UnlockAdPlace = "UnlockInnerContainer";

void RemoveEmptiedEnemyLoot(ContainerActionContext& requests) {
  // This just raises a request; no container is destroyed within the call.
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
  // The Uid is the one from the latest signal. A signal that comes while the panel is shown
  // changes nothing on it until the next OnShow().
  takeAll_->Configure(dropContainerUid_);
  Open(dropContainerUid_);
}

void DropContainerViewController::OnHide() {
  game_->isGamePaused(false);
  camera_->SetCameraBlueEnabled(false);
  Close();
  // Asked for after Close(), when the panel has let go of its container.
  RemoveEmptiedEnemyLoot(*requests_);
}

void ComplexDropContainerViewController::Initialize() {
  // The same signal carries the compartment's Uid, which InnerDropContainerViewController takes
  // for itself.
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
  // Looked up anew at each call, as a kept pointer could outlast the container.
  return GetEntityWithUid(*containers_, innerContainerUid_);
}

void InnerDropContainerViewController::OnShow() {
  ContainerEntity* const compartment = Compartment();
  // With the compartment gone, no listener is added and no grid is opened.
  if (!compartment) return;
  compartment->AddContainerLockedRemovedListener(this);
  Update(*compartment);
}

void InnerDropContainerViewController::OnHide() {
  // Goes by the Uid the grid has open, as a new signal may already have replaced
  // innerContainerUid_.
  ContainerEntity* const shown = GetEntityWithUid(*containers_, GetContainerUid());
  if (shown && shown->hasContainerLockedRemovedListener()) shown->RemoveContainerLockedRemovedListener();
  Close();
}

void InnerDropContainerViewController::Update(const ContainerEntity& compartment) {
  const bool hasItems = !GetEntitiesWithInContainer(*items_, innerContainerUid_).empty();
  takeAll_->ConfigureInner(innerContainerUid_);
  // A locked compartment with three stacks offers the unlocking; a locked but empty one, or one
  // already unlocked, does not.
  View().ShowUnlockButton(compartment.isLocked() && hasItems);
  Open(innerContainerUid_);
}

void InnerDropContainerViewController::OfferUnlock() {
  const ContainerEntity* const compartment = Compartment();
  // Checked at the click, since the compartment may have gone or lost its lock after the button
  // was drawn.
  if (compartment && compartment->isLocked() && compartment->hasCoins())
    ads_.Show(Libs::AdWrapper::AdRequest::Create(UnlockAdPlace, this));
}

void InnerDropContainerViewController::OnAdRewarded() {
  // The lock is not touched here. The panel follows when OnLockedRemoved() tells that it has gone.
  actions_.CreateEntity()->AddUnlockInnerContainer(innerContainerUid_);
}

}  // namespace Game::Ui::Container::DropContainer

void Modules::Ui::Containers::RegisterDropContainerViews() {
  using namespace Game::Ui::Container::DropContainer;
  SimpleUi::RegisterView<DropContainerViewController, DropContainerView>();
  SimpleUi::RegisterView<ComplexDropContainerViewController, ComplexDropContainerView>();
  SimpleUi::RegisterView<InnerDropContainerViewController, InnerDropContainerView>();
}
