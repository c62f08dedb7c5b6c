// Composes the scene "Menu".

#include "analytics/module.h"
#include "composition/installers.h"
#include "core/module.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"
#include "ui/module.h"
#include "windows/binding.h"

namespace Installers {
namespace {

class MenuInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    // GameInstaller makes the same call, since the menu and the game are separate scenes with
    // bindings of their own.
    Modules::Analytics::BindBackEnds(container);
    Modules::Ui::BindMenuWindows(container);
    Modules::Core::BindMenuServices(container);
  }
};

class MenuUiPrefabInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> canvas;

  void InstallBindings(inject::Container& container) override {
    // The new canvas goes straight in as the parent of both views, as nothing else here needs it.
    SimpleUi::BindViews(container, engine::Instantiate(*canvas), {"MainMenuView", "MainSubmenuView"});
  }

  RECORD(MenuUiPrefabInstaller, (canvas, types::Required{}))
};

}  // namespace

// Has to run before content that names these two installers is loaded.
void RegisterMenuInstallers() {
  engine::RegisterComponent<MenuInstaller>();
  engine::RegisterComponent<MenuUiPrefabInstaller>();
}

}  // namespace Installers
