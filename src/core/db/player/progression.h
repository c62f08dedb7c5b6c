#pragma once

#include <string>
#include <vector>

#include "core/values/enemies.h"
#include "core/values/player.h"
#include "types/field_limits.h"
#include "types/interfaces.h"
#include "types/record.h"

// What deeds are worth, and what experience and skill points bring the player.
namespace Db::Player {

struct ActionToExperience {
  EPlayerAction actionToExperience{};
  int experience = 0;

  RECORD(ActionToExperience, (actionToExperience), (experience))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IExperienceByActionBase {
  virtual ~IExperienceByActionBase() = default;
  // 0 for an action that is worth nothing.
  virtual int GetExperienceByAction(EPlayerAction action) const = 0;
};

struct ZombieKillToExperience {
  Ai::EEnemyType EnemyType{};
  int Experience = 0;
  // For an enemy that had not noticed the player.
  int SuddenExperience = 0;

  RECORD(ZombieKillToExperience, (EnemyType), (Experience), (SuddenExperience))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IExperienceByKillBase {
  virtual ~IExperienceByKillBase() = default;
  // Null for an enemy that is worth nothing.
  virtual const ZombieKillToExperience* GetExperienceByEnemyKill(Ai::EEnemyType enemy) const = 0;
};

struct PlayerLevelByExperienceVo {
  int Level = 0;
  int RequiredExperience = 0;

  RECORD(PlayerLevelByExperienceVo, (Level), (RequiredExperience, types::Within{0}))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IExperienceLevelBase {
  virtual ~IExperienceLevelBase() = default;
  // 0 without levels.
  virtual int MaxLevel() const = 0;
  // 0 for a level that there is not.
  virtual int GetExperienceByLevel(int level) const = 0;
  // The highest level that the experience is enough for, or 0.
  virtual int GetLevelByExperience(int experience) const = 0;
  // In no particular order.
  virtual const std::vector<PlayerLevelByExperienceVo>& GetAllLevelsByExperience() const = 0;
};

struct PlayerLevelProgression {
  int PlayerLevel = 0;
  // The whole experience with which the next level begins.
  int XpToNextLevel = 0;

  std::string ToString() const { return types::FieldsText(*this); }

  RECORD(PlayerLevelProgression, (PlayerLevel), (XpToNextLevel, types::Within{0}))
};

// The game itself does not use this.
struct IPlayerXpProgressionVo {
  virtual ~IPlayerXpProgressionVo() = default;
  virtual const std::vector<PlayerLevelProgression>& PlayerXpProgressions() const = 0;
};

struct SimplePlayerXpProgressionVo : Implements<IPlayerXpProgressionVo> {
  std::vector<PlayerLevelProgression> playerXpProgressions;

  const std::vector<PlayerLevelProgression>& PlayerXpProgressions() const override {
    return playerXpProgressions;
  }
  std::string ToString() const;

  RECORD(SimplePlayerXpProgressionVo, (playerXpProgressions))
};

struct RewardXpCoefficients {
  float A = 0;
  float B = 0;
  float C = 0;

  std::string ToString() const { return types::FieldsText(*this); }

  RECORD(RewardXpCoefficients, (A), (B), (C))
};

// The game itself does not use this.
struct IPlayerGameRewardVo {
  virtual ~IPlayerGameRewardVo() = default;
  virtual const RewardXpCoefficients& XpForFollowersCoeffs() const = 0;
  virtual const RewardXpCoefficients& XpForEliminationsCoeffs() const = 0;
  virtual float CoinsPerCapturedFollower() const = 0;
  virtual float CoinsPerElimination() const = 0;
};

struct SimplePlayerGameRewardVo final : Implements<IPlayerGameRewardVo> {
  RewardXpCoefficients xpForFollowersCoeffs;
  RewardXpCoefficients xpForEliminationsCoeffs;
  float coinsPerCapturedFollower = 0;
  float coinsPerElimination = 0;

  const RewardXpCoefficients& XpForFollowersCoeffs() const override { return xpForFollowersCoeffs; }
  const RewardXpCoefficients& XpForEliminationsCoeffs() const override { return xpForEliminationsCoeffs; }
  float CoinsPerCapturedFollower() const override { return coinsPerCapturedFollower; }
  float CoinsPerElimination() const override { return coinsPerElimination; }
  std::string ToString() const;

  RECORD(SimplePlayerGameRewardVo, (xpForFollowersCoeffs), (xpForEliminationsCoeffs),
         (coinsPerCapturedFollower), (coinsPerElimination))
};

struct PopularLevel {
  int Level = 0;
  int FollowersCount = 0;
  int Mass = 0;
  float Radius = 0;
  float AiSpeedCoeff = 0;

  std::string ToString() const { return types::FieldsText(*this); }

  RECORD(PopularLevel, (Level), (FollowersCount), (Mass), (Radius), (AiSpeedCoeff))
};

// The game itself does not use this.
struct IPopularLevels {
  virtual ~IPopularLevels() = default;
  virtual float BasicSpeed() const = 0;
  virtual float PlayerSpeedCoeff() const = 0;
  virtual const std::vector<PopularLevel>& PopularLevels() const = 0;
};

struct SimplePopularLevels : Implements<IPopularLevels> {
  float basicSpeed = 0;
  float playerSpeedCoeff = 0;
  std::vector<PopularLevel> popularLevels;

  float BasicSpeed() const override { return basicSpeed; }
  float PlayerSpeedCoeff() const override { return playerSpeedCoeff; }
  const std::vector<PopularLevel>& PopularLevels() const override { return popularLevels; }
  std::string ToString() const;

  RECORD(SimplePopularLevels, (basicSpeed), (playerSpeedCoeff), (popularLevels))
};

}  // namespace Db::Player

namespace Db::Player::Skill {

struct ISkillSettingsBase {
  virtual ~ISkillSettingsBase() = default;
  // What the last of so many points adds to the skill. An error for a skill without values, an
  // ArgumentOutOfRangeError for points below 1 or beyond them.
  virtual float GetSkillValueByPoints(ESkillName skill, int points) const = 0;
  // Whether that would give a value.
  virtual bool HasValueForPoints(ESkillName skill, int points) const = 0;
};

}  // namespace Db::Player::Skill
