/*
 * Turns player actions, kills, experience and skill points into the values stored in the
 * progression tables. Experience lookups treat a missing entry as ordinary and give 0 or null,
 * whereas a skill value that doesn't exist throws. The levels need not be sorted, as each query
 * goes through the list.
 */
#include "core/db/tables/progression.h"

#include "core/db/find.h"

namespace Db::Player {

std::string SimplePlayerXpProgressionVo::ToString() const {
  return types::Format("{0}", playerXpProgressions);
}

std::string SimplePlayerGameRewardVo::ToString() const {
  return types::Format("{0}: {1}, {2}: {3}, {4}: {5}, {6}: {7}", "XpForFollowersCoeffs", xpForFollowersCoeffs,
                       "XpForEliminationsCoeffs", xpForEliminationsCoeffs, "CoinsPerCapturedFollower",
                       coinsPerCapturedFollower, "CoinsPerElimination", coinsPerElimination);
}

std::string SimplePopularLevels::ToString() const {
  return types::Format("{0}: {1}", "PopularLevels", popularLevels);
}

namespace Impls {

int ExperienceByActionBase::GetExperienceByAction(EPlayerAction action) const {
  const ActionToExperience* found =
      Find(experienceByActions, &ActionToExperience::actionToExperience, action);
  return found ? found->experience : 0;
}

// Null means that the enemy has no entry, so callers must test the pointer before reading it.
const ZombieKillToExperience* ExperienceByKillBase::GetExperienceByEnemyKill(Ai::EEnemyType enemy) const {
  return Find(experienceByKills, &ZombieKillToExperience::EnemyType, enemy);
}

int ExperienceLevelBase::MaxLevel() const {
  // std::ranges::max must not be given an empty range, so a table without levels answers 0 itself.
  return levels.empty() ? 0 : std::ranges::max(levels, {}, &PlayerLevelByExperienceVo::Level).Level;
}

// An unknown level gives 0, the same as a level that requires no experience.
int ExperienceLevelBase::GetExperienceByLevel(int level) const {
  const PlayerLevelByExperienceVo* found = Find(levels, &PlayerLevelByExperienceVo::Level, level);
  return found ? found->RequiredExperience : 0;
}

// Finds the highest level whose requirement is met. With level 1 at 0, level 2 at 100 and level 3
// at 250, experience 180 gives 2 and exactly 250 gives 3; if no requirement is met the result is
// 0.
int ExperienceLevelBase::GetLevelByExperience(int experience) const {
  int highest = 0;
  for (const PlayerLevelByExperienceVo& level : levels) {
    if (level.RequiredExperience <= experience) highest = std::max(highest, level.Level);
  }
  return highest;
}

}  // namespace Impls

namespace Skill::Impls {

float SkillSettingsBase::GetSkillValueByPoints(ESkillName skill, int points) const {
  const SkillSettings* settings = Find(skills, &SkillSettings::Name, skill);
  if (!settings) {
    throw types::Error(types::Format("[{0}] No value for skillName {1}", "SkillSettingsBase", skill));
  }
  // Tested after the skill itself, because HasValueForPoints is false for an unknown skill too and
  // the two errors would blur.
  if (!HasValueForPoints(skill, points)) {
    throw types::ArgumentOutOfRangeError(
        "points", std::to_string(points),
        types::Format("[SkillSettingsBase] {0} has no value for {1} points", skill, points));
  }
  // Points count from 1 and the vector from 0: with values 5 and 8, two points give Values[1],
  // which is 8, not the sum.
  return settings->Values[points - 1];
}

bool SkillSettingsBase::HasValueForPoints(ESkillName skill, int points) const {
  const SkillSettings* settings = Find(skills, &SkillSettings::Name, skill);
  // The null test comes first so that an unknown skill is never dereferenced. Zero points are out
  // of range.
  return settings && points >= 1 && points <= std::ssize(settings->Values);
}

}  // namespace Skill::Impls
}  // namespace Db::Player
