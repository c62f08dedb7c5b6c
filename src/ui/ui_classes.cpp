/*
 * Makes the installer, the raycaster and the menu's views known to the engine by class, since a
 * component must be registered before content can name it.
 */
#include "ui/ui_classes.h"

#include "ui/framework/input_filter.h"
#include "ui/framework/installer.h"
#include "ui/menu/menu_windows.h"
#include "ui/project/project_windows.h"

void RegisterUiClasses() {
  engine::RegisterComponent<SimpleUi::SimpleUiInstaller>();
  engine::RegisterComponent<SimpleUi::CustomGraphicRaycaster>();

  engine::RegisterComponent<EmptyView>();
  engine::RegisterComponent<LoadingView>();
  engine::RegisterComponent<MainMenuView>();
  engine::RegisterComponent<MainSubmenuView>();
}
