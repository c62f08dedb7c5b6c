/*
 * Defines the four skills as tables of functions, so that spending a point and restoring a saved
 * game run the same code for each. An entry reads and writes its counter on the progress record
 * and adds a value to the figure that the skill raises.
 */
#include "survival/skills/skills.h"

#include "game_model/generated/basic_stealth_component.h"
#include "game_model/generated/game_entity.h"
#include "survival/attributes.h"
#include "survival/generated/skill_entity.h"
#include "survival/generated/stamina_skill_points_component.h"
#include "survival/generated/stealth_skill_points_component.h"
#include "survival/generated/strength_skill_points_component.h"
#include "survival/generated/vitality_skill_points_component.h"

namespace Survival {
namespace {

using Db::Player::Skill::ESkillName;

void RaiseFigure(AttributeEntity& record, const Figure& figure, float value) {
  figure.Replace(record, figure.Of(record) + value);
}

// The attribute is a template argument, so that an instance is a plain function and fits the Raise
// pointer. Value and maximum grow alike: 80 of 100 raised by 10 becomes 90 of 110.
template <const Attribute& attribute>
void RaiseWithMaximum(AttributeEntity& record, float value) {
  RaiseFigure(record, attribute.value, value);
  RaiseFigure(record, attribute.permanentMax, value);
}

}  // namespace

// Raises the maximum alone, so the present stamina stays as it was. Being constinit, the skill is
// ready before any dynamic initialization.
constinit const Skill<AttributeEntity> StaminaSkill{
    ESkillName::Stamina,
    [](const SkillEntity& progress) { return progress.staminaSkillPoints().Value; },
    [](SkillEntity& progress, int points) { progress.ReplaceStaminaSkillPoints(points); },
    [](AttributeEntity& record, float value) { RaiseFigure(record, Stamina.permanentMax, value); },
};

constinit const Skill<AttributeEntity> StrengthSkill{
    ESkillName::Strength,
    [](const SkillEntity& progress) { return progress.strengthSkillPoints().Value; },
    [](SkillEntity& progress, int points) { progress.ReplaceStrengthSkillPoints(points); },
    RaiseWithMaximum<Strength>,
};

constinit const Skill<AttributeEntity> VitalitySkill{
    ESkillName::Vitality,
    [](const SkillEntity& progress) { return progress.vitalitySkillPoints().Value; },
    [](SkillEntity& progress, int points) { progress.ReplaceVitalitySkillPoints(points); },
    RaiseWithMaximum<Vitality>,
};

// Works on the player's game entity, which must already have its basic stealth, as the value is
// added to it.
constinit const Skill<GameEntity> StealthSkill{
    ESkillName::Stealth,
    [](const SkillEntity& progress) { return progress.stealthSkillPoints().Value; },
    [](SkillEntity& progress, int points) { progress.ReplaceStealthSkillPoints(points); },
    [](GameEntity& player, float value) { player.ReplaceBasicStealth(player.basicStealth().Value + value); },
};

}  // namespace Survival
