/*
 * Carries the buttons of the placement window to the rest of the game. Turning goes straight to
 * the preview service, confirming creates an action entity, and cancelling removes the mode from
 * the input context. No handler here places anything or closes the window itself.
 */
#include "ui/dialogs/placement.h"

#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "crafting/construction_preview_service.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_mode_component.h"
#include "ui/building/fast_building.h"
#include "ui/dialogs/hud_panels.h"
#include "ui/dialogs/registration.h"
#include "ui/input/input_views.h"
#include "windows/binding.h"

namespace Game::Ui {

void PlacementViewController::Initialize() {
  OnClick(*View().ButtonInteract, [this] { Confirm(); });
  OnClick(*View().ButtonRight, [this] { preview_.RotateRight(); });
  OnClick(*View().ButtonLeft, [this] { preview_.RotateLeft(); });
  OnClick(*View().ButtonCancel, [this] {
    // A second press finds the mode gone and does nothing.
    if (input_.hasPlacementMode()) input_.RemovePlacementMode();
  });
}

void PlacementViewController::Confirm() {
  using Models::GameMode;
  // The mode decides what confirming means: a new placement or a change to one that exists. A mode
  // that is not listed throws, so a new one has to be added here before the button may be pressed
  // in it.
  switch (const GameMode mode = game_.gameMode().Value) {
    case GameMode::Game:
    case GameMode::Swimming:  // he has just walked into water, which closes the window
      break;
    case GameMode::Placement:
      action_.CreateEntity()->AddDoPlacement(std::nullopt);
      break;
    case GameMode::EditPlacement:
      action_.CreateEntity()->isEditPlacement(true);
      break;
    default:
      types::ThrowUnhandled(types::TypeName<GameMode>(), types::EnumName(mode));
  }
}

void PlacementWindow::AddControllers() {
  AddController<InfoMessageViewController>();
  AddController<PlacementViewController>();
  AddController<FastBuilding::FastBuildingController>();
  AddController<Input::MoveViewController>();
  AddController<Input::TouchpadViewController>();
}

}  // namespace Game::Ui

void Modules::Ui::Dialogs::RegisterPlacementView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<PlacementViewController, PlacementView>();
}

void Modules::Ui::Dialogs::BindPlacementWindow(inject::Container& container) {
  using namespace Game::Ui;
  container.BindSelfAndInterfaces<PlacementWindow>().Single();
}
