/*
 * Makes the program's assets, components and installers known to the engine, layer by layer, and
 * then starts the scene that the content names as the first. Registration has to come before
 * loading, since the Game asset is read as a GameInfo, a class that is registered here.
 */
#include "composition/game_classes.h"

#include "actions/module.h"
#include "ai/module.h"
#include "analytics/module.h"
#include "composition/debug_installers.h"
#include "composition/installers.h"
#include "composition/splash.h"
#include "core/module.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "inject/context.h"
#include "kits/notifications.h"
#include "monetization/module.h"
#include "presentation/module.h"
#include "quests/module.h"
#include "survival/module.h"
#include "ui/module.h"
#include "windows/installer.h"
#include "world/module.h"

void RegisterGameClasses() {
  inject::RegisterInjectClasses();
  SimpleUi::RegisterWindowClasses();
  kits::RegisterKitClasses();
  engine::RegisterAsset<GameInfo>();

  Modules::Core::RegisterClasses();
  Modules::Actions::RegisterClasses();
  Modules::World::RegisterClasses();
  Modules::Survival::RegisterClasses();
  Modules::Ai::RegisterClasses();
  Modules::Quests::RegisterClasses();
  Modules::Presentation::RegisterClasses();
  Modules::Ui::RegisterClasses();
  Modules::Monetization::RegisterClasses();
  Modules::Analytics::RegisterClasses();

  Installers::RegisterProjectInstallers();
  Installers::RegisterTableInstallers();
  Installers::RegisterMenuInstallers();
  Installers::RegisterGameInstallers();
  Installers::RegisterGameUiInstallers();
  // Registered in release builds as well, since the build type is only checked when its bindings
  // are installed.
  engine::RegisterComponent<Installers::Develop::ProjectDebugPrefabsInstaller>();
  engine::RegisterComponent<Splash::SplashInstaller>();
  engine::RegisterComponent<Splash::SplashView>();
}

std::shared_ptr<engine::SceneChange> LoadFirstScene(engine::Device& device) {
  const auto info = device.resources().Load<GameInfo>("Game");
  // No scene can be assumed without the asset, so this ends in an error that shows which content
  // folder was searched.
  if (!info)
    throw types::KeyNotFoundError("There is no Game.asset.json in " + device.settings().content.string());
  return device.scenes().Load(info->firstScene, engine::LoadMode::Single);
}
