#pragma once

#include "core/uid.h"

class SkillActionContext;

// Ask for a change of the player's progress. It is his record that changes, whatever the target.
namespace Ecs::SkillAction {
inline namespace SkillActionExtensions {

// Gains are scaled by the experience coefficient; the level follows in the same frame.
void ChangeExperience(SkillActionContext& context, Uid target, int delta);
// Changes the unspent skill points by as much.
void ChangeLevel(SkillActionContext& context, Uid target, int delta);

// Spend one point, whether or not the player has one. Nothing happens when the skill is at its limit.
void IncrementStrengthSkill(SkillActionContext& context);
void IncrementVitalitySkill(SkillActionContext& context);
void IncrementStaminaSkill(SkillActionContext& context);
void IncrementStealthSkill(SkillActionContext& context);

}  // namespace SkillActionExtensions
}  // namespace Ecs::SkillAction
