/*
 * Declares the view that holds the handles to the widgets, and the controller through which other
 * code works them. Calls come in through the controller's interfaces or its own public methods,
 * and it reaches the widgets through View(). The linkable widgets get their content another way:
 * they listen to the entity they are linked to and redraw themselves when it reports a change. The
 * inbox button is also told to count again each time the view is shown.
 */
#pragma once

#include "game_model/generated/game_entity.h"
#include "game_model/generated/game_mode_listener.h"
#include "ui/hud/interact_view_controller.h"
#include "ui/hud/walking_buttons.h"
#include "ui/interact/linkable_objects.h"
#include "ui/interact/notice_buttons.h"
#include "ui/interact_buttons.h"
#include "ui/linkable_view.h"
#include "ui/stealth_mode_controller.h"
#include "ui/ui_initializable.h"
#include "ui/utils/buttons.h"
#include "windows/controller.h"

// The controller below keeps nothing but references to these, so a declaration is enough here.
class ContainerContext;
class GameContext;
class InputContext;

namespace Game::Ui::FastMenu {
struct IFastMenuViewController;
}
namespace Game::Ui::Input {
class TouchpadViewController;
}

// The HUD's action area: all its buttons, and the crosshair.
namespace Game::Ui::Interact {

// Its implementation takes the whole InteractView in Initialize and keeps the crosshair from it.
struct IWeaponCrosshairHandler;

// The buttons that begin and end the choice of a construction to move, and a hint while it lasts.
class EditPlacementLinkableView final : public Extends<::Core::Utils::GameLinkableUiView, IGameModeListener> {
 public:
  engine::Handle<engine::Button> ButtonEdit;
  engine::Handle<engine::Button> ButtonClose;
  engine::Handle<engine::SceneObject> TextEditObjectPlace;

  void OnCreated() override { Reset(); }
  void Listen(GameEntity* mode) override { mode->AddGameModeListener(this); }
  // Or nobody would know why nothing else can be used meanwhile.
  void OnGameMode(GameEntity* /*entity*/, Models::GameMode mode) override {
    // The comparison works both ways: PreEditPlacement shows the hint, and a change to another
    // mode hides it again.
    TextEditObjectPlace->SetActive(mode == Models::GameMode::PreEditPlacement);
  }
  // OnCreated calls this too, so the hint is hidden before a first mode has been reported.
  void Reset() override { TextEditObjectPlace->SetActive(false); }

  RECORD(EditPlacementLinkableView, (ButtonEdit), (ButtonClose), (TextEditObjectPlace))
};

class InteractView final : public SimpleUi::UiView {
 public:
  // The type is written with its namespace because this member has the same name, which would
  // otherwise hide the type within the class. This button and the left one each get their own set
  // of processors.
  engine::Handle<Interact::InteractLinkableButton> InteractLinkableButton;
  engine::Handle<InteractLinkableText> InteractObjectText;
  // Two sources drive it: its processors choose which icons are seen, while the weapon crosshair
  // handler moves its animator and its hit indicator.
  engine::Handle<InteractLinkableCrosshair> InteractCrosshair;
  engine::Handle<Interact::InteractLinkableButton> LeftInteractLinkableButton;
  engine::Handle<InventoryButtonView> ButtonInventory;
  engine::Handle<EditPlacementLinkableView> EditPlacementView;
  engine::Handle<engine::Button> ButtonCraft;
  // OnShow uses this handle without a check, so it must be set before the view is shown.
  engine::Handle<InboxButtonView> ButtonInbox;
  engine::Handle<engine::Button> ButtonJump;
  engine::Handle<ButtonSwitcher> ButtonStealthMode;
  // On that button, while the player sneaks.
  engine::Handle<engine::SceneObject> StealthModeMark;
  engine::Handle<engine::Button> ButtonInGameMenu;
  engine::Handle<engine::Button> buttonFastBuilding;

  // Names all the handles above, so a handle that is added belongs here too.
  RECORD(InteractView, (InteractLinkableButton), (InteractObjectText), (InteractCrosshair),
         (LeftInteractLinkableButton), (ButtonInventory), (EditPlacementView), (ButtonCraft), (ButtonInbox),
         (ButtonJump), (ButtonStealthMode), (StealthModeMark), (ButtonInGameMenu), (buttonFastBuilding))
};

// Callers that need only one side of the action area can depend on the interface for it. What has
// no override below is in none of these interfaces and needs the controller itself.
class InteractViewController final
    : public Extends<SimpleUi::UiController<InteractView>, IInteractViewController, IStealthModeController,
                     IInteractButtons, IWalkingButtons, inject::IInitializable,
                     MvUtils::Interfaces::IUiInitializable> {
 public:
  // Everything passed in is kept by reference and not owned, so it must outlive the controller.
  INJECT(InteractViewController(GameContext& game, ContainerContext& container, InputContext& input,
                                inject::SignalBus& signalBus, IWeaponCrosshairHandler& weaponCrosshairHandler,
                                Input::TouchpadViewController& touchpad,
                                FastMenu::IFastMenuViewController& fastMenu))
      : game_(game),
        container_(container),
        input_(input),
        signalBus_(signalBus),
        weaponCrosshairHandler_(weaponCrosshairHandler),
        touchpad_(touchpad),
        fastMenu_(fastMenu) {}

  void Initialize() override;
  void InitializeUi() override;

  void Interact() override;
  void OpenInventory() override;
  void OpenCraft() override;
  void StartPreEditPlacement();
  void StopPreEditPlacement();
  // An error while something is being placed already.
  void StartFastBuilding();

  void SetInventoryNotificationVisible(bool visible) override;
  void SetStealthMode(bool isSneaking) override;
  void SetStealthButtonState(bool isEnabled) override;
  // There is no button for jumping while a container is being searched.
  void SetInspecting(bool isInspecting);
  void SetButtonJumpVisible(bool visible) override;
  void SetButtonStealthModeVisible(bool visible) override;
  void SetButtonFastBuildingVisible(bool visible);
  void SetEditPlacementButtonEditVisible(bool visible);
  void SetEditPlacementButtonCloseVisible(bool visible);
  void SetEditPlacementTextVisible(bool visible);

 private:
  // A stack that is dragged out of the inbox leaves its capacity as it is.
  void OnShow() override { View().ButtonInbox->Recount(); }
  void OnPointerDown(const engine::Component& button, std::function<void()> action);
  void UpdateButtonJump();

  GameContext& game_;
  ContainerContext& container_;
  InputContext& input_;
  inject::SignalBus& signalBus_;
  IWeaponCrosshairHandler& weaponCrosshairHandler_;
  Input::TouchpadViewController& touchpad_;
  FastMenu::IFastMenuViewController& fastMenu_;
  rx::SubscriptionGroup subscriptions_;
  // The state before any call: jumping is offered, and the player neither sneaks nor searches a
  // container.
  bool isJumpOffered_ = true;
  bool isSneaking_ = false;
  bool isInspecting_ = false;
};

}  // namespace Game::Ui::Interact
