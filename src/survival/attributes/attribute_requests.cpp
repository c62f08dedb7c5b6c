/*
 * Turns every call into a new entity in the AttributeActionContext that carries the target and the
 * delta; no attribute changes here. The change systems pick the entity up by its component, which
 * differs for each function. As two calls make two entities, armour can be taken off each hit
 * before the hits are summed. A delta of 0 is a request too: the value is then replaced by itself,
 * and its watchers run.
 */
#include "survival/attribute_requests.h"

#include "survival/generated/attribute_action_context.h"

namespace Ecs::AttributeAction {
inline namespace AttributeActionExtensions {

// A negative delta is a hit: armour reduces it, and for a living player it also lowers the active
// maximum of health.
void ChangeHealth(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeHealth(target, delta);
}

void ChangeHunger(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeHunger(target, delta);
}

void ChangeThirst(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeThirst(target, delta);
}

void ChangeStamina(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeStamina(target, delta);
}

void ChangeOxygen(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeOxygen(target, delta);
}

void ChangeStrength(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeStrength(target, delta);
}

void ChangeArmor(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeArmor(target, delta);
}

// Moves the ceiling and not the value: a raise leaves the value where it is, while a cut takes the
// value down with it if it lies above.
void ChangeActiveMaxHealth(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeActiveMaxHealth(target, delta);
}

void ChangeActiveMaxHunger(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeActiveMaxHunger(target, delta);
}

void ChangeActiveMaxThirst(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeActiveMaxThirst(target, delta);
}

void ChangeActiveMaxStamina(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeActiveMaxStamina(target, delta);
}

void ChangeActiveMaxStrength(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeActiveMaxStrength(target, delta);
}

void ChangeActiveMaxArmor(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeActiveMaxArmor(target, delta);
}

void ChangeStaminaRegeneration(AttributeActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeStaminaRegeneration(target, delta);
}

}  // namespace AttributeActionExtensions
}  // namespace Ecs::AttributeAction
