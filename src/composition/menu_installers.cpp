// Composes the scene "Menu".

#include "composition/installers.h"
#include "core/binding/still_to_come.h"
#include "core/utils/flow/separate_thread_executor.h"
#include "core/utils/pools/data_pool.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"
#include "ui/framework/binding.h"
#include "ui/menu/menu_windows.h"

namespace Installers {
namespace {

class MenuInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    using Utils::Impl::DefaultSeparateThreadExecutor;
    ToCome(container, {"MvAnalyticsServiceInstaller", "AppMetricaServiceInstaller"});
    container.BindSelfAndInterfaces<MenuWindowManager>().Single().NonLazy();
    container.BindSelfAndInterfaces<MenuWindow, SubmenuWindow>().Single();
    container
        .BindInterfaces<DefaultSeparateThreadExecutor<>, DefaultSeparateThreadExecutor<MvUtils::DataPool>>()
        .Single();
  }
};

class MenuUiPrefabInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> canvas;
  std::shared_ptr<engine::Template> mainMenuView;
  std::shared_ptr<engine::Template> mainSubmenuView;

  void InstallBindings(inject::Container& container) override {
    engine::SceneObject* const parent = &engine::Instantiate(*canvas);
    SimpleUi::BindUiView<MainMenuViewController, MainMenuView>(container, mainMenuView, parent);
    SimpleUi::BindUiView<MainSubmenuViewController, MainSubmenuView>(container, mainSubmenuView, parent);
  }

  RECORD(MenuUiPrefabInstaller, (canvas, types::Required{}), (mainMenuView), (mainSubmenuView))
};

}  // namespace

void RegisterMenuInstallers() {
  engine::RegisterComponent<MenuInstaller>();
  engine::RegisterComponent<MenuUiPrefabInstaller>();
}

}  // namespace Installers
