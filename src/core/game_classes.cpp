#include "core/game_classes.h"

#include "core/db/tables/register.h"
#include "core/models/player_name_settings.h"
#include "core/utils/layers.h"
#include "inject/context.h"
#include "ui/ui_classes.h"

void RegisterGameClasses() {
  Utils::Layers::Register();
  inject::RegisterInjectClasses();
  engine::RegisterAsset<GameInfo>();
  engine::RegisterAsset<PlayerNameSettings>();
  Db::RegisterTables();
  RegisterUiClasses();
}
