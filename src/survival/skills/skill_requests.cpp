/*
 * Turns each call into a new entity of the skill action context that carries the request. Nothing
 * has changed when a call returns: the progress systems pick the entity up and do the work, so a
 * caller must not expect the new value at once.
 */
#include "survival/skill_requests.h"

#include "survival/generated/skill_action_context.h"

namespace Ecs::SkillAction {
inline namespace SkillActionExtensions {

void ChangeExperience(SkillActionContext& context, Uid target, int delta) {
  context.CreateEntity()->AddChangeExperience(target, delta);
}

// The delta is relative to the present level, and negative for a fall.
void ChangeLevel(SkillActionContext& context, Uid target, int delta) {
  context.CreateEntity()->AddChangeLevel(target, delta);
}

void IncrementStrengthSkill(SkillActionContext& context) {
  context.CreateEntity()->isIncrementStrengthSkill(true);
}

void IncrementVitalitySkill(SkillActionContext& context) {
  context.CreateEntity()->isIncrementVitalitySkill(true);
}

void IncrementStaminaSkill(SkillActionContext& context) {
  context.CreateEntity()->isIncrementStaminaSkill(true);
}

void IncrementStealthSkill(SkillActionContext& context) {
  context.CreateEntity()->isIncrementStealthSkill(true);
}

}  // namespace SkillActionExtensions
}  // namespace Ecs::SkillAction
