/*
 * Registers the tables about the player: starting parameters, attributes, swimming, experience,
 * levels, rewards, skills and default in-game settings.
 */
#include "core/db/registration.h"

#include "core/db/tables/player.h"
#include "core/db/tables/progression.h"

void Modules::Core::Db::RegisterPlayerTables() {
  using namespace ::Db;
  // Player::Impls::RigSettingsBase is not in this list although it shares the namespace;
  // RegisterItemTables names it.
  engine::RegisterAssets<Player::Impls::InitialPlayerParametersBase, Player::Impls::GameSettingsBase,
                         Player::Impls::SwimmingSettingsBase, Player::Attributes::Impls::PlayerAttributesBase,
                         InGameSettings::Impls::DefaultInGameSettingsBase,
                         Player::Impls::ExperienceByActionBase, Player::Impls::ExperienceByKillBase,
                         Player::Impls::ExperienceLevelBase, Player::Impls::PlayerXpProgressionVo,
                         Player::Impls::ScriptablePopularLevels, Player::Impls::PlayerGameRewardVo,
                         Player::Skill::Impls::SkillSettingsBase>();
}
