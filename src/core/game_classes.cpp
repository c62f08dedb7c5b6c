#include "core/game_classes.h"

#include "inject/context.h"

void RegisterGameClasses() {
  inject::RegisterInjectClasses();
  engine::RegisterAsset<GameInfo>();
}
