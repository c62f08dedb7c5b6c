/*
 * Runs the project's and the menu's windows from their shipped templates and taps their buttons.
 * The fixture builds two containers: the project's holds the services and the covering windows,
 * and the menu's is its child and finds those services through it. Simple recorders replace the
 * services that would load a scene or open a mail, and the tests read from them what a tap has
 * caused.
 */
#include "ui/menu/menu_windows.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "composition/game_classes.h"
#include "core/utils/device/start_services.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "persistence/cloud_persistence_service.h"
#include "project_root.h"
#include "tap.h"
#include "ui/project/project_windows.h"
#include "windows/binding.h"

namespace {

using Core::Models::MatchMode::EMatchMode;
using SimpleUi::EWindowLayer;
using testing::ElementsAre;

struct MatchMode final : Implements<Core::Models::MatchMode::IMatchModeService> {
  EMatchMode CurrentMode() const override { return mode; }
  void SetMode(EMatchMode chosen) override { mode = chosen; }
  EMatchMode mode = EMatchMode::Regular;
};

struct MailProgram final : Implements<MvUtils::MailService::IMailService> {
  void Open(const MvUtils::MailService::Mail& mail) override { bodies.push_back(mail.Body); }
  std::vector<std::string> bodies;
};

// The journeys press the button that uses it.
struct UnusedCloud final : Implements<Game::Models::CloudPersistenceService::ICloudPersistenceService> {
  // Nobody is ever signed in, and the callbacks handed to the methods below are dropped without
  // being called.
  bool Authenticated() const override { return false; }
  void Authenticate(std::function<void()>) override {}
  void CheckSavedGames(std::function<void()>) override {}
  void SaveGame() override {}
  void ShowCloudSaveFile() override {}
  void RestoreSavingsFromFile() override {}
  void DeleteSaveFile(std::function<void()>) override {}
};

// Notes in which mode the game is to be loaded.
struct SceneLoading final : Implements<ISceneLoadingManager> {
  INJECT(SceneLoading(Core::Models::MatchMode::IMatchModeService& mode)) : mode(mode) {}
  void LoadGameFromSplash() override {}
  void LoadMenuFromSplash() override {}
  // The mode is read at the moment of loading, so a button has to set it before it asks for the
  // game. In the other order a first tap on Sandbox would be noted as Regular.
  void LoadGameFromMenu() override { loaded.push_back(mode.CurrentMode()); }
  void LoadMenuFromGame() override {}
  float GetProgress() const override { return progress; }

  Core::Models::MatchMode::IMatchModeService& mode;
  std::vector<EMatchMode> loaded;
  float progress = 0;
};

// The project's and the menu's windows, from their real templates.
class MenuTest : public testing::Test {
 protected:
  MenuTest() {
    RegisterGameClasses();
    inject::Container& project = *project_;
    SimpleUi::BindWindowsController<SimpleUi::WindowsController>(project, EWindowLayer::Project);
    SimpleUi::BindUiSignals(project, EWindowLayer::Project);
    project.BindInterfaces<MatchMode, UnusedCloud>().Single();
    // These two are bound under their own types as well, because the tests resolve them to read
    // what they recorded.
    project.BindSelfAndInterfaces<SceneLoading, MailProgram>().Single();
    project.BindInterfaces<MvUtils::DateTimeService::Impl::DateTimeService>().Single();
    engine::SceneObject& projectCanvas = MakeCanvas("ProjectCanvas");
    SimpleUi::BindUiView<EmptyController, EmptyView>(project, Load("EmptyView"), &projectCanvas);
    SimpleUi::BindUiView<LoadingController, LoadingView>(project, Load("LoadingView"), &projectCanvas);
    project.BindSelfAndInterfaces<EmptyWindow, LoadingWindow>().Single();
    // Nothing here resolves the window manager, so it is bound NonLazy to be created along with
    // the roots.
    project.BindInterfaces<ProjectWindowManager>().Single().NonLazy();
    project.CreateRoots();

    // The project's bindings have to be complete by now, since the menu's controllers get services
    // such as SceneLoading from the parent container. Both containers bind a WindowsController,
    // and the layer tells their signals apart.
    inject::Container& menu = *menu_;
    SimpleUi::BindWindowsController<SimpleUi::WindowsController>(menu, EWindowLayer::Local);
    SimpleUi::BindUiSignals(menu, EWindowLayer::Local);
    engine::SceneObject& menuCanvas = MakeCanvas("MenuCanvas");
    SimpleUi::BindUiView<MainMenuViewController, MainMenuView>(menu, Load("MainMenuView"), &menuCanvas);
    SimpleUi::BindUiView<MainSubmenuViewController, MainSubmenuView>(menu, Load("MainSubmenuView"),
                                                                     &menuCanvas);
    menu.BindSelfAndInterfaces<MenuWindow, SubmenuWindow>().Single();
    menu.BindSelfAndInterfaces<MenuWindowManager>().Single().NonLazy();
    menu.CreateRoots();
    menu.Initialize();
  }

  std::shared_ptr<engine::Template> Load(const char* name) {
    return device_.resources().Load<engine::Template>(name);
  }
  engine::SceneObject& MakeCanvas(const char* name) { return engine::Instantiate(*Load(name)); }

  // This asks the menu's container and so names the window of the local layer. The project layer
  // has its own state, which the loading test reads from project_.
  std::string OpenWindowName() { return menu_->Resolve<SimpleUi::IWindowState>().CurrentWindowName(); }

  // The order of these members matters: the menu is destroyed before its parent, and the device,
  // on which the canvases stand, goes last.
  engine::Device device_{{.content = ShippedContent()}};
  std::shared_ptr<inject::Container> project_ = std::make_shared<inject::Container>();
  std::shared_ptr<inject::Container> menu_ = std::make_shared<inject::Container>(project_);
};

TEST_F(MenuTest, PlaysInTheModeWhoseButtonIsPressed) {
  const MainMenuView& menu = menu_->Resolve<MainMenuView>();
  SceneLoading& loading = project_->Resolve<SceneLoading>();
  Tap(menu.buttonSandbox);
  Tap(menu.buttonRegularPlay);
  EXPECT_THAT(loading.loaded, ElementsAre(EMatchMode::Sandbox, EMatchMode::Regular));

  Tap(menu.buttonSubmenu);
  EXPECT_EQ(OpenWindowName(), "Submenu");
  Tap(menu.buttonRegularPlay);  // hidden now
  EXPECT_EQ(OpenWindowName(), "Submenu");
  Tap(menu_->Resolve<MainSubmenuView>().buttonBack);
  EXPECT_EQ(OpenWindowName(), "Menu");
  // Still two, so the tap on the hidden button has started no game.
  EXPECT_EQ(loading.loaded.size(), 2u);
}

TEST_F(MenuTest, OpensTheSupportMail) {
  Tap(menu_->Resolve<MainMenuView>().buttonSubmenu);
  Tap(menu_->Resolve<MainSubmenuView>().buttonSupport);
  // The date can be a fixed text because the device's clock does not follow the real day.
  EXPECT_THAT(project_->Resolve<MailProgram>().bodies,
              ElementsAre(testing::HasSubstr("Utc time: 11/14/2023")));
}

TEST_F(MenuTest, TakesNoClicksOnceItsServicesAreGone) {
  // The button is copied out while the container can still resolve its view. It stays on the
  // canvas after the reset, and a tap on it must then reach no controller.
  const auto play = menu_->Resolve<MainMenuView>().buttonRegularPlay;
  menu_.reset();
  Tap(play);
  EXPECT_THAT(project_->Resolve<SceneLoading>().loaded, testing::IsEmpty());
}

TEST_F(MenuTest, LoadingCoversEverythingAndTellsItsProgress) {
  SceneLoading& loading = project_->Resolve<SceneLoading>();
  inject::SignalBus& signals = project_->signals();
  SimpleUi::OpenWindow<LoadingWindow>(signals, EWindowLayer::Project);
  // The menu's button is still there, but the loading window lies over it on the project layer and
  // has to catch the tap.
  Tap(menu_->Resolve<MainMenuView>().buttonRegularPlay);
  EXPECT_THAT(loading.loaded, testing::IsEmpty());

  const LoadingView& view = project_->Resolve<LoadingView>();
  // Both values are exact halves of a percent and round to the even neighbour: 12.5 becomes 12 and
  // 37.5 becomes 38. Cutting off would give 37, and rounding halves up would give 13.
  for (const auto& [progress, text] : {std::pair(0.125f, "12% loaded"), {0.375f, "38% loaded"}}) {
    loading.progress = progress;
    project_->Tick();
    EXPECT_EQ(view.TextLoading->text(), text);
  }
  SimpleUi::BackWindow(signals, EWindowLayer::Project);
  EXPECT_FALSE(view.IsShow());
  EXPECT_EQ(project_->Resolve<SimpleUi::IWindowState>().CurrentWindowName(), "Empty");
}

}  // namespace
