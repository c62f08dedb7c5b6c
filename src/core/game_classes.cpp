/*
 * Gathers in one function the registrations that content files depend on: layers, injection
 * classes, tables, single assets, components and UI classes. Groups with many types have a
 * function of their own, and the rest are named here one by one.
 */
#include "core/game_classes.h"

#include "core/composition/debug_installers.h"
#include "core/db/tables/register.h"
#include "core/localization/localized_objects.h"
#include "core/localization/localizer.h"
#include "core/models/player_name_settings.h"
#include "core/utils/layers.h"
#include "core/utils/scene_behaviours.h"
#include "core/utils/spreadsheet.h"
#include "inject/context.h"
#include "ui/ui_classes.h"

void RegisterGameClasses() {
  Utils::Layers::Register();
  inject::RegisterInjectClasses();
  // Types derived from engine::DataAsset, such as GameInfo, go through RegisterAsset, and
  // behaviours through RegisterComponent. A new type that content names needs its own line here or
  // in one of the group functions.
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
  engine::RegisterComponent<Installers::Develop::ProjectDebugPrefabsInstaller>();
  RegisterUiClasses();
}
