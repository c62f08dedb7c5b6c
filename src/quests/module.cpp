#include "quests/module.h"

#include "quests/mission_base.h"

namespace Modules::Quests {

void RegisterClasses() {
  engine::RegisterAssets<Db::Mission::Impls::MissionBase, Game::Models::Mission::MissionGraph>();
}

}  // namespace Modules::Quests
