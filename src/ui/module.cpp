#include "ui/module.h"

#include "core/signals/game.h"
#include "core/signals/messages.h"
#include "engine/objects/required_component.h"
#include "engine/objects/scene_object.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "ui/containers/registration.h"
#include "ui/craft/registration.h"
#include "ui/doors/registration.h"
#include "ui/hud/registration.h"
#include "ui/inbox/inbox_adding_items.h"
#include "ui/input/input_views.h"
#include "ui/interact/registration.h"
#include "ui/markers/marker_views.h"
#include "ui/menu/game_ended.h"
#include "ui/menu/in_game_menu.h"
#include "ui/menu/menu_windows.h"
#include "ui/menu/registration.h"
#include "ui/menu/settings.h"
#include "ui/paid_actions/registration.h"
#include "ui/project/dialog_windows.h"
#include "ui/project/load_window.h"
#include "ui/project/project_windows.h"
#include "ui/signals/shop_signal_systems.h"
#include "ui/utils/buttons.h"
#include "windows/binding.h"
#include "windows/input_filter.h"

namespace Modules::Ui {

void RegisterClasses() {
  engine::RegisterComponent<::Core::Utils::Ui::FlatUiButtonOffset>();
  engine::RegisterComponent<::Core::Utils::Ui::MenuButtonOffset>();
  engine::RegisterComponent<Game::Ui::Interact::ButtonSwitcher>();
  engine::RegisterComponent<Game::Ui::Buttons::ButtonBodyColorAvailableOrNot>();
  engine::RegisterComponent<Game::Ui::Buttons::ButtonColorAvailableOrNot>();
  engine::RegisterComponent<Game::Ui::Buttons::ButtonSpriteAvailableOrNot>();

  Game::Ui::Input::RegisterInputViews();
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
  Game::Ui::RegisterHudViews();
  Containers::RegisterViews();
  Craft::RegisterViews();
  Game::Ui::Door::RegisterDoorViews();
  Game::Ui::Interact::RegisterInteractViews();
  Game::Marker::Impls::RegisterMarkerViews();
  Game::Ui::RegisterInGameMenuView();
  Game::Ui::RegisterSettingsViews();
  Game::Ui::RegisterGameEndedView();
  Game::Ui::RegisterSpareViews();
}

void RegisterSystems(SystemRegistry& registry) {
  Game::Ui::RegisterHudSystems(registry);
  Containers::RegisterSystems(registry);
  Craft::RegisterSystems(registry);
  Game::Ui::Door::RegisterDoorSystems(registry);
  PaidActions::RegisterSystems(registry);
  Ecs::Signal::Systems::RegisterShopSignalSystems(registry);
}

void BindProjectServices(inject::Container& container) {
  container.BindInterfaces<ProjectWindowManager>().Single().NonLazy();
}

void BindProjectWindows(inject::Container& container) {
  using namespace Game::Signals;
  container.signals().Declare<SignalMainMenuOpen, SignalAlert, SignalConfirmation>();
  container.BindSelfAndInterfaces<EmptyWindow, LoadingWindow>().Single();
  container.BindSelfAndInterfaces<Game::Ui::LoadAd::LoadWindow, AlertWindow, ConfirmationWindow>().Single();
}

void BindMenuWindows(inject::Container& container) {
  container.BindSelfAndInterfaces<MenuWindowManager>().Single().NonLazy();
  container.BindSelfAndInterfaces<MenuWindow, SubmenuWindow>().Single();
}

void BindGameWindows(inject::Container& container) {
  Game::Ui::BindHudWindow(container);
  container.BindSelfAndInterfaces<Game::Ui::GameEndedWindow>().Single();
  container.BindSelfAndInterfaces<Game::Ui::InGameSettingsWindow, Game::Ui::InGameMenuWindow>().Single();

  Game::Ui::BindPlacementWindow(container);
  Containers::BindWindows(container);
  Craft::BindWindows(container);
  Game::Ui::Door::BindDoorWindow(container);
  Game::Ui::BindItemInfoWindow(container);

  PaidActions::BindWindows(container);
  container.BindSelfAndInterfaces<LoadingWindow>().Single();
}

void BindGameServices(inject::Container& container) {
  Game::Ui::BindGameLog(container);
  Game::Ui::BindNarrator(container);

  PaidActions::BindHandlers(container);

  Game::Ui::Interact::BindInspectionHandler(container);
  Game::Ui::Interact::BindCrosshairHandler(container);

  Containers::BindTakeAllHandlers(container);
}

void BindInputFilter(inject::Container& container, engine::SceneObject& canvas) {
  container.Bind<SimpleUi::IUiFilter>().FromInstance(
      &engine::RequiredComponent<SimpleUi::CustomGraphicRaycaster>(canvas));
}

void BindInteractionProcessors(inject::Container& container) {
  Game::Ui::Interact::BindProcessors(container);
  Game::Ui::Interact::BindTaggedControls(container);
}

void BindInventoryHandlers(inject::Container& container) { Containers::BindInventoryHandlers(container); }

}  // namespace Modules::Ui
