/*
 * Connects the buttons of the HUD with the game and lets other code show or hide them. Initialize
 * subscribes to the buttons and to the signal for added items, and InitializeUi links the parts to
 * the entities that they display. A press then becomes an input entity, a flag on the input
 * context, a change of game mode or an opened window. Most setters pass straight through to the
 * view, but the jump button depends on three stored flags that UpdateButtonJump combines.
 */
#include "ui/interact/interact_view.h"

#include <initializer_list>

#include "actions/generated/input_context.h"
#include "actions/player_state.h"
#include "core/signals/container.h"
#include "game_model/generated/game_context.h"
#include "inventory/generated/container_context.h"
#include "ui/containers/windows.h"
#include "ui/hud/fast_menu_view_controller.h"
#include "ui/input/input_views.h"
#include "ui/interact/registration.h"
#include "ui/menu/in_game_menu.h"
#include "ui/weapon_crosshair_handler.h"
#include "windows/binding.h"

namespace Game::Ui::Interact {

using Models::GameMode;
using SimpleUi::EWindowLayer;

void InteractViewController::Initialize() {
  InteractView& view = View();
  for (const auto& button : {view.InteractLinkableButton, view.LeftInteractLinkableButton}) {
    OnClick(*button->ButtonInteract, [this] { Interact(); });
    // A drag that begins on the button is handed to the touch pad, so that the look still turns.
    // Taken this way, it adds nothing to the distance by which the pad tells taps from drags.
    subscriptions_.Add(engine::EventsOf<engine::DragTrigger>(*button->ButtonInteract)
                           .Subscribe([this](const engine::PointerEvent& drag) {
                             touchpad_.SetDragPointerEventData(drag);
                           }));
  }
  OnClick(*view.ButtonInventory->Button, [this] { OpenInventory(); });
  OnClick(*view.ButtonCraft, [this] { OpenCraft(); });
  OnClick(*view.ButtonInbox->Button,
          [this] { SimpleUi::OpenWindow<Container::InboxWindow>(signalBus_, EWindowLayer::Local); });
  // Jump and stealth mode answer to the press itself, while the OnClick buttons wait for a click.
  OnPointerDown(*view.ButtonJump, [this] { input_.isJump(true); });
  OnPointerDown(*view.ButtonStealthMode, [this] { input_.isStealthModePressed(true); });
  OnClick(*view.EditPlacementView->ButtonEdit, [this] { StartPreEditPlacement(); });
  OnClick(*view.EditPlacementView->ButtonClose, [this] { StopPreEditPlacement(); });
  OnClick(*view.ButtonInGameMenu,
          [this] { SimpleUi::OpenWindow<InGameMenuWindow>(signalBus_, EWindowLayer::Local); });
  OnClick(*view.buttonFastBuilding, [this] { StartFastBuilding(); });

  using Signals::Container::SignalAddItemInContainer;
  subscriptions_.Add(
      signalBus_.Subscribe<SignalAddItemInContainer>([this](const SignalAddItemInContainer& added) {
        // The mark stays until OpenInventory or InitializeUi clears it. Items added to other
        // containers do not raise it.
        if (added.IsInventoryOrInbox) SetInventoryNotificationVisible(true);
      }));
}

void InteractViewController::OnPointerDown(const engine::Component& button, std::function<void()> action) {
  // The action lives inside the subscription, so whatever it captures must last as long as
  // subscriptions_ does.
  subscriptions_.Add(engine::EventsOf<engine::PointerDownTrigger>(button).Subscribe(
      [action = std::move(action)](const engine::PointerEvent&) { action(); }));
}

void InteractViewController::InitializeUi() {
  InteractView& view = View();
  SetInventoryNotificationVisible(false);
  // Naming the base class as element type lets parts of different classes stand in one list.
  for (AInteractLinkableObject* part : std::initializer_list<AInteractLinkableObject*>{
           &*view.InteractLinkableButton, &*view.LeftInteractLinkableButton, &*view.InteractObjectText,
           &*view.InteractCrosshair}) {
    // Unlinking first lets InitializeUi run again: the part moves to the present entity and does
    // not stay tied to an earlier one.
    part->Unlink();
    part->Link(game_.interactInfoEntity(), game_);
  }
  view.EditPlacementView->Unlink();
  view.EditPlacementView->Link(game_.gameModeEntity(), game_);
  view.ButtonInbox->Unlink();
  view.ButtonInbox->Link(container_.inboxEntity(), container_);
  weaponCrosshairHandler_.Initialize(view);
}

// Every press makes a new entity, unlike jump and stealth mode, where a second press merely sets
// the same flag again.
void InteractViewController::Interact() { input_.CreateEntity()->isInteract(true); }

void InteractViewController::OpenInventory() {
  // Opening the inventory counts as having seen the new items.
  SetInventoryNotificationVisible(false);
  fastMenu_.OpenInventory(false);
}

void InteractViewController::OpenCraft() { fastMenu_.OpenCraft(false); }

// Not from the water, where nothing can be used.
void InteractViewController::StartPreEditPlacement() {
  if (::Ecs::Utils::IsInMode(game_, GameMode::Game)) game_.ReplaceGameMode(GameMode::PreEditPlacement);
}

void InteractViewController::StopPreEditPlacement() {
  // The check keeps a late press from throwing the player out of some other mode, as only
  // PreEditPlacement may go back to Game from here.
  if (::Ecs::Utils::IsInMode(game_, GameMode::PreEditPlacement)) game_.ReplaceGameMode(GameMode::Game);
}

void InteractViewController::StartFastBuilding() {
  // A placement that is already under way keeps its object; without the check, a press would
  // replace it with None.
  if (!input_.hasPlacementMode()) input_.SetPlacementMode(::Db::EObjectType::None, std::nullopt);
}

void InteractViewController::SetInventoryNotificationVisible(bool visible) {
  View().ButtonInventory->SetNotificationVisible(visible);
}

void InteractViewController::SetStealthMode(bool isSneaking) {
  // No reasons are stored for this button as they are for the jump button: the last call decides,
  // whether it comes from here or from outside.
  SetButtonFastBuildingVisible(!isSneaking);
  View().StealthModeMark->SetActive(isSneaking);
  isSneaking_ = isSneaking;
  UpdateButtonJump();
}

void InteractViewController::SetInspecting(bool isInspecting) {
  // If a search ends while the player is sneaking, the flag is cleared but the button stays
  // hidden, because isSneaking_ still holds it back.
  isInspecting_ = isInspecting;
  UpdateButtonJump();
}

void InteractViewController::SetStealthButtonState(bool isEnabled) {
  View().ButtonStealthMode->SetEnabled(isEnabled);
}

void InteractViewController::SetButtonJumpVisible(bool visible) {
  // Only an offer: during sneaking or a search, true is remembered and takes effect once neither
  // hides the button any more.
  isJumpOffered_ = visible;
  UpdateButtonJump();
}

// The end of one reason to hide it must not bring it back in spite of another: it would cover a swim button.
void InteractViewController::UpdateButtonJump() {
  View().ButtonJump->object().SetActive(isJumpOffered_ && !isSneaking_ && !isInspecting_);
}

void InteractViewController::SetButtonStealthModeVisible(bool visible) {
  View().ButtonStealthMode->object().SetActive(visible);
}

void InteractViewController::SetButtonFastBuildingVisible(bool visible) {
  View().buttonFastBuilding->object().SetActive(visible);
}

void InteractViewController::SetEditPlacementButtonEditVisible(bool visible) {
  View().EditPlacementView->ButtonEdit->object().SetActive(visible);
}

void InteractViewController::SetEditPlacementButtonCloseVisible(bool visible) {
  View().EditPlacementView->ButtonClose->object().SetActive(visible);
}

void InteractViewController::SetEditPlacementTextVisible(bool visible) {
  View().EditPlacementView->TextEditObjectPlace->SetActive(visible);
}

}  // namespace Game::Ui::Interact

void Modules::Ui::Interact::RegisterViews() {
  using namespace Game::Ui::Interact;
  RegisterLinkableObjects();
  RegisterNoticeButtons();
  engine::RegisterComponent<EditPlacementLinkableView>();
  SimpleUi::RegisterView<InteractViewController, InteractView>();
  RegisterInspectionView();
}

void Modules::Ui::Interact::BindTaggedControls(inject::Container& container) {
  using namespace Game::Ui::Interact;
  // The lambda runs when the interface is resolved, not here, so InteractView need not exist yet
  // at the time of binding.
  container.Bind<Libs::Analytics::IAnalyticable>().FromMethod(
      [](inject::Container& scene) { return scene.Resolve<InteractView>().ButtonInventory; });
}
