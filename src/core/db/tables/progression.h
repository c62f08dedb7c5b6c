/*
 * Declares the tables for experience, levels, match rewards and skills. Some hold lists that are
 * searched by action, enemy, level or skill; others merely make a shared set of fields available
 * as a data asset. The lookups leave the tables unchanged, so all their getters are const.
 */
#pragma once

#include "core/db/player/progression.h"
#include "engine/content/assets.h"

namespace Db::Player::Impls {

// An action without an entry is worth 0 experience, so the list needs to name just the actions
// that pay.
struct ExperienceByActionBase final : Extends<engine::DataAsset, IExperienceByActionBase> {
  std::vector<ActionToExperience> experienceByActions;

  int GetExperienceByAction(EPlayerAction action) const override;

  RECORD(ExperienceByActionBase, (experienceByActions))
};

struct ExperienceByKillBase final : Extends<engine::DataAsset, IExperienceByKillBase> {
  std::vector<ZombieKillToExperience> experienceByKills;

  const ZombieKillToExperience* GetExperienceByEnemyKill(Ai::EEnemyType enemy) const override;

  RECORD(ExperienceByKillBase, (experienceByKills))
};

// Each entry pairs a level with the experience it requires, and the table converts both ways.
// Neither direction depends on the order of the list, though GetAllLevelsByExperience passes that
// order on to callers as it stands.
struct ExperienceLevelBase final : Extends<engine::DataAsset, IExperienceLevelBase> {
  std::vector<PlayerLevelByExperienceVo> levels;

  int MaxLevel() const override;
  int GetExperienceByLevel(int level) const override;
  int GetLevelByExperience(int experience) const override;
  const std::vector<PlayerLevelByExperienceVo>& GetAllLevelsByExperience() const override { return levels; }

  RECORD(ExperienceLevelBase, (levels))
};

// Adds nothing of its own; fields and ToString come from SimplePlayerXpProgressionVo, so new
// fields belong there.
struct PlayerXpProgressionVo final : engine::DataAsset, SimplePlayerXpProgressionVo {
  RECORD_EXTENDS(PlayerXpProgressionVo, SimplePlayerXpProgressionVo)
};

struct ScriptablePopularLevels final : engine::DataAsset, SimplePopularLevels {
  RECORD_EXTENDS(ScriptablePopularLevels, SimplePopularLevels)
};

// Stores its own fields instead of inheriting SimplePlayerGameRewardVo, so it has to fill the
// interface getter by getter.
struct PlayerGameRewardVo final : Extends<engine::DataAsset, IPlayerGameRewardVo> {
  RewardXpCoefficients xpForFollowersCoeffs;
  RewardXpCoefficients xpForEliminationsCoeffs;
  int coinsPerCapturedFollower = 0;
  int coinsPerElimination = 0;

  const RewardXpCoefficients& XpForFollowersCoeffs() const override { return xpForFollowersCoeffs; }
  const RewardXpCoefficients& XpForEliminationsCoeffs() const override { return xpForEliminationsCoeffs; }
  // Whole coins are stored, but the interface speaks in float. Whole numbers up to 16,777,216
  // convert exactly; larger ones may be rounded.
  float CoinsPerCapturedFollower() const override { return static_cast<float>(coinsPerCapturedFollower); }
  float CoinsPerElimination() const override { return static_cast<float>(coinsPerElimination); }

  RECORD(PlayerGameRewardVo, (xpForFollowersCoeffs), (xpForEliminationsCoeffs), (coinsPerCapturedFollower),
         (coinsPerElimination))
};

}  // namespace Db::Player::Impls

namespace Db::Player::Skill::Impls {

// Callers that can't be sure of a value should ask HasValueForPoints first, since
// GetSkillValueByPoints throws for an unknown skill or a number of points outside the list. The
// length of Values sets the highest number of points.
struct SkillSettingsBase final : Extends<engine::DataAsset, ISkillSettingsBase> {
  struct SkillSettings {
    ESkillName Name{};
    // What each point adds, from the first on.
    std::vector<float> Values;

    RECORD(SkillSettings, (Name), (Values))
    RECORD_ATTRIBUTES(types::Required{})
  };

  std::vector<SkillSettings> skills;

  float GetSkillValueByPoints(ESkillName skill, int points) const override;
  bool HasValueForPoints(ESkillName skill, int points) const override;

  RECORD(SkillSettingsBase, (skills))
};

}  // namespace Db::Player::Skill::Impls
