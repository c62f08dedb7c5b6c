#pragma once

#include "core/db/player/progression.h"

class AttributeEntity;
class GameEntity;
class SkillEntity;

namespace Survival {

// Where the points of a skill are counted, and what they raise on an entity of the player.
template <class TEntity>
struct Skill {
  Db::Player::Skill::ESkillName name;
  int (*Spent)(const SkillEntity& progress);
  void (*ReplaceSpent)(SkillEntity& progress, int points);
  void (*Raise)(TEntity& target, float value);

  // A saved game holds the points, not what they gave: this gives it again, as far as the table has values.
  void Restore(TEntity& target, const SkillEntity& progress,
               const Db::Player::Skill::ISkillSettingsBase& settings) const {
    for (int point = 1; point <= Spent(progress) && settings.HasValueForPoints(name, point); ++point) {
      Raise(target, settings.GetSkillValueByPoints(name, point));
    }
  }
};

extern const Skill<AttributeEntity> StaminaSkill, StrengthSkill, VitalitySkill;
extern const Skill<GameEntity> StealthSkill;

}  // namespace Survival
