#include "core/game_classes.h"

#include "core/models/player_name_settings.h"
#include "inject/context.h"

void RegisterGameClasses() {
  inject::RegisterInjectClasses();
  engine::RegisterAsset<GameInfo>();
  engine::RegisterAsset<PlayerNameSettings>();
}
