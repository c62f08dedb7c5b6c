/*
 * Gathers the whole interface in one place, for the engine and for the injection container.
 * RegisterClasses makes components and views known, RegisterSystems hands the systems to their
 * registry, and the Bind functions fill the containers of the project, the menu and the game. Most
 * of the work is passed on to the registration functions of the separate areas. Registering a view
 * does not bind its window: a window can be opened in a scene only if a Bind function has put it
 * in that scene's reach.
 */
#include "ui/module.h"

#include "core/signals/game.h"
#include "core/signals/messages.h"
#include "engine/objects/required_component.h"
#include "engine/objects/scene_object.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "ui/building/registration.h"
#include "ui/containers/registration.h"
#include "ui/craft/registration.h"
#include "ui/dialogs/registration.h"
#include "ui/doors/registration.h"
#include "ui/hud/registration.h"
#include "ui/inbox/inbox_adding_items.h"
#include "ui/input/registration.h"
#include "ui/interact/registration.h"
#include "ui/log/registration.h"
#include "ui/markers/registration.h"
#include "ui/menu/game_ended.h"
#include "ui/menu/in_game_menu.h"
#include "ui/menu/menu_windows.h"
#include "ui/menu/registration.h"
#include "ui/menu/settings.h"
#include "ui/paid_actions/registration.h"
#include "ui/project/dialog_windows.h"
#include "ui/project/load_window.h"
#include "ui/project/project_windows.h"
#include "ui/signals/registration.h"
#include "ui/status/registration.h"
#include "ui/utils/buttons.h"
#include "windows/binding.h"
#include "windows/input_filter.h"

namespace Modules::Ui {

// Covers the views of every scene together, including spare ones that no window bound here uses. A
// new view with its controller needs a line here or in its area's own function.
void RegisterClasses() {
  // These six are bare components without a controller, so they are registered directly and not
  // through RegisterView.
  engine::RegisterComponent<::Core::Utils::Ui::FlatUiButtonOffset>();
  engine::RegisterComponent<::Core::Utils::Ui::MenuButtonOffset>();
  engine::RegisterComponent<Game::Ui::Interact::ButtonSwitcher>();
  engine::RegisterComponent<Game::Ui::Buttons::ButtonBodyColorAvailableOrNot>();
  engine::RegisterComponent<Game::Ui::Buttons::ButtonColorAvailableOrNot>();
  engine::RegisterComponent<Game::Ui::Buttons::ButtonSpriteAvailableOrNot>();

  Input::RegisterViews();
  // Views shared between scenes and those of the menu are named one by one here, while the areas
  // of the game below register their own.
  SimpleUi::RegisterView<EmptyController, EmptyView>();
  SimpleUi::RegisterView<LoadingController, LoadingView>();
  SimpleUi::RegisterView<AlertController, AlertView>();
  SimpleUi::RegisterView<ConfirmationViewController, ConfirmationView>();
  SimpleUi::RegisterView<Game::Ui::LoadAd::LoadController, Game::Ui::LoadAd::LoadView>();
  SimpleUi::RegisterView<MainMenuViewController, MainMenuView>();
  SimpleUi::RegisterView<MainSubmenuViewController, MainSubmenuView>();
  SimpleUi::RegisterView<Game::Ui::InboxAddingItems::InboxAddingItemsViewController,
                         Game::Ui::InboxAddingItems::InboxAddingItemsView>();
  PaidActions::RegisterViews();

  Status::RegisterVitalViews();
  Status::RegisterNoiseView();
  Status::RegisterEnemyParametersView();
  Status::RegisterCoinsView();
  Status::RegisterBuffsView();
  Status::RegisterProgressViews();
  Hud::RegisterDamageView();
  Hud::RegisterHintView();
  Hud::RegisterFastMenuView();
  Log::RegisterViews();
  Dialogs::RegisterHudPanels();
  Dialogs::RegisterCloseView();
  Dialogs::RegisterItemInfoViews();
  Dialogs::RegisterPlacementView();
  Building::RegisterViews();
  Dialogs::RegisterChooseUsernameView();
  Dialogs::RegisterAdTestView();

  Containers::RegisterViews();
  Craft::RegisterViews();
  Doors::RegisterViews();
  Interact::RegisterViews();
  Markers::RegisterViews();
  Menu::RegisterInGameMenuView();
  // Registers the in-game settings and those for the menu's scene alike, though BindGameWindows
  // binds the in-game window alone.
  Menu::RegisterSettingsViews();
  Menu::RegisterGameEndedView();
  Menu::RegisterSpareViews();
}

// The registry receives the groups in this order. The signal systems come in three parts: those of
// the game and the containers before the container systems, and those of the shop last, after the
// paid actions. Keep a new group's place in mind when adding it.
void RegisterSystems(SystemRegistry& registry) {
  Hud::RegisterSystems(registry);
  Log::RegisterSystems(registry);
  Signals::RegisterGameSystems(registry);
  Signals::RegisterContainerSystems(registry);
  Containers::RegisterSystems(registry);
  Craft::RegisterSystems(registry);
  Doors::RegisterSystems(registry);
  PaidActions::RegisterSystems(registry);
  Signals::RegisterShopSystems(registry);
}

void BindProjectServices(inject::Container& container) {
  // Nothing asks for the manager by type here, so NonLazy has it made with the container;
  // otherwise it might not be made at all.
  container.BindInterfaces<ProjectWindowManager>().Single().NonLazy();
}

void BindProjectWindows(inject::Container& container) {
  using namespace Game::Signals;
  // The signals are declared on the project's container, beside the windows for alerts and
  // confirmations.
  container.signals().Declare<SignalMainMenuOpen, SignalAlert, SignalConfirmation>();
  // One instance serves each window type, reached by its own type or by its interfaces.
  container.BindSelfAndInterfaces<EmptyWindow, LoadingWindow>().Single();
  container.BindSelfAndInterfaces<Game::Ui::LoadAd::LoadWindow, AlertWindow, ConfirmationWindow>().Single();
}

void BindMenuWindows(inject::Container& container) {
  // Made without being asked for, because its Initialize is what opens the first window of the
  // menu.
  container.BindSelfAndInterfaces<MenuWindowManager>().Single().NonLazy();
  // Both windows must be bound here: the manager opens the first by type, and a button there opens
  // the second.
  container.BindSelfAndInterfaces<MenuWindow, SubmenuWindow>().Single();
}

// Binds the windows that can be opened during a match. The areas bind their own, and those of the
// menu folder are bound directly. SettingsWindow is not among them.
void BindGameWindows(inject::Container& container) {
  Hud::BindWindow(container);
  container.BindSelfAndInterfaces<Game::Ui::GameEndedWindow>().Single();
  // The two are bound together, since the in-game menu opens the settings window by its type.
  container.BindSelfAndInterfaces<Game::Ui::InGameSettingsWindow, Game::Ui::InGameMenuWindow>().Single();

  Dialogs::BindPlacementWindow(container);
  Containers::BindWindows(container);
  Craft::BindWindows(container);
  Doors::BindWindow(container);
  Dialogs::BindItemInfoWindow(container);

  PaidActions::BindWindows(container);
  // Also bound in BindProjectWindows; this binding belongs to the container passed in here.
  container.BindSelfAndInterfaces<LoadingWindow>().Single();
}

// Binds the handlers and services behind the windows, kept apart from BindGameWindows so that a
// caller can set up the two separately.
void BindGameServices(inject::Container& container) {
  Log::BindServices(container);
  Hud::BindNarrator(container);

  PaidActions::BindHandlers(container);

  Interact::BindInspectionHandler(container);
  Interact::BindCrosshairHandler(container);

  Containers::BindTakeAllHandlers(container);
}

void BindInputFilter(inject::Container& container, engine::SceneObject& canvas) {
  // Binds a component that is already on the canvas instead of making a new one. The canvas must
  // carry a CustomGraphicRaycaster, and the container holds just a pointer to it, so the canvas
  // has to outlive its use.
  container.Bind<SimpleUi::IUiFilter>().FromInstance(
      &engine::RequiredComponent<SimpleUi::CustomGraphicRaycaster>(canvas));
}

// Separate from BindGameServices, which binds the inspection and crosshair handlers of the same
// area.
void BindInteractionProcessors(inject::Container& container) {
  Interact::BindProcessors(container);
  Interact::BindTaggedControls(container);
}

// Passes straight on to the containers area, so callers need to know this module alone.
void BindInventoryHandlers(inject::Container& container) { Containers::BindInventoryHandlers(container); }

}  // namespace Modules::Ui
