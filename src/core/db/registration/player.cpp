#include "core/db/registration/tables.h"

#include "core/db/tables/player.h"
#include "core/db/tables/progression.h"

namespace Db {

void RegisterPlayerTables() {
  engine::RegisterAssets<Player::Impls::InitialPlayerParametersBase, Player::Impls::GameSettingsBase,
                         Player::Impls::SwimmingSettingsBase, Player::Attributes::Impls::PlayerAttributesBase,
                         InGameSettings::Impls::DefaultInGameSettingsBase,
                         Player::Impls::ExperienceByActionBase, Player::Impls::ExperienceByKillBase,
                         Player::Impls::ExperienceLevelBase, Player::Impls::PlayerXpProgressionVo,
                         Player::Impls::ScriptablePopularLevels, Player::Impls::PlayerGameRewardVo,
                         Player::Skill::Impls::SkillSettingsBase>();
}

}  // namespace Db
