#include "composition/game_classes.h"

#include "analytics/kit_installers.h"
#include "composition/debug_installers.h"
#include "composition/installers.h"
#include "composition/splash.h"
#include "core/db/tables/register.h"
#include "core/localization/localized_objects.h"
#include "core/localization/localizer.h"
#include "core/models/player_name_settings.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/scene_behaviours.h"
#include "core/utils/storage/spreadsheet.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "inject/context.h"
#include "presentation/location_view.h"
#include "ui/ui_classes.h"

void RegisterGameClasses() {
  Utils::Layers::Register();
  inject::RegisterInjectClasses();
  engine::RegisterAsset<GameInfo>();
  engine::RegisterAsset<PlayerNameSettings>();
  Db::RegisterItemTables();
  Db::RegisterSpawnTables();
  Db::RegisterPlayerTables();
  Db::RegisterSurroundingsTables();
  Db::RegisterServiceTables();
  engine::RegisterAsset<Plugins::Extensions::SpreadsheetUtil::SpreadsheetSettings>();
  engine::RegisterComponent<Game::Utils::Map::ResetableBehaviour>();
  engine::RegisterComponent<Game::Utils::StaticBatchingBehaviour>();
  engine::RegisterAsset<MvLocalization::LocalizationTable>();
  engine::RegisterComponent<MvLocalization::LocalizedObjects::LocalizedText>();
  engine::RegisterComponent<MvLocalization::LocalizedObjects::LocalizedImage>();
  engine::RegisterComponent<MvLocalization::LocalizedObjects::LocalizedAudioSource>();
  Installers::RegisterProjectInstallers();
  Installers::RegisterTableInstallers();
  Installers::RegisterMenuInstallers();
  Installers::RegisterGameInstallers();
  Installers::RegisterGameUiInstallers();
  engine::RegisterComponent<Installers::Develop::ProjectDebugPrefabsInstaller>();
  engine::RegisterComponent<Libs::AnalyticsAppMetrica::AppMetricaInstaller>();
  engine::RegisterComponent<Libs::AnalyticsCountly::CountlyInstaller>();
  engine::RegisterComponent<Splash::SplashInstaller>();
  engine::RegisterComponent<Splash::SplashView>();
  engine::RegisterComponent<Ecs::Views::Linkable::Impl::Location::LocationView>();
  engine::RegisterComponent<Game::Location::Spawn::PlayerRespawnPlace>();
  RegisterUiClasses();
}

std::shared_ptr<engine::SceneChange> LoadFirstScene(engine::Device& device) {
  const auto info = device.resources().Load<GameInfo>("Game");
  if (!info)
    throw types::KeyNotFoundError("There is no Game.asset.json in " + device.settings().content.string());
  return device.scenes().Load(info->firstScene, engine::LoadMode::Single);
}
