#pragma once

#include "core/uid.h"

class AttributeActionContext;

// Ask for a change of a character's attributes; the target is the Uid of its Game entity. A frame's requests
// are summed for each target and applied once, within the attribute's bounds. Those for a character that is
// gone, or has no such attribute, are dropped. For coins there is the CoinPurse.
namespace Ecs::AttributeAction {
inline namespace AttributeActionExtensions {

void ChangeHealth(AttributeActionContext& context, Uid target, float delta);
void ChangeHunger(AttributeActionContext& context, Uid target, float delta);
void ChangeThirst(AttributeActionContext& context, Uid target, float delta);
void ChangeStamina(AttributeActionContext& context, Uid target, float delta);
void ChangeOxygen(AttributeActionContext& context, Uid target, float delta);
void ChangeStrength(AttributeActionContext& context, Uid target, float delta);
void ChangeArmor(AttributeActionContext& context, Uid target, float delta);

void ChangeActiveMaxHealth(AttributeActionContext& context, Uid target, float delta);
void ChangeActiveMaxHunger(AttributeActionContext& context, Uid target, float delta);
void ChangeActiveMaxThirst(AttributeActionContext& context, Uid target, float delta);
void ChangeActiveMaxStamina(AttributeActionContext& context, Uid target, float delta);
void ChangeActiveMaxStrength(AttributeActionContext& context, Uid target, float delta);
void ChangeActiveMaxArmor(AttributeActionContext& context, Uid target, float delta);

// No rule acts on it.
void ChangeStaminaRegeneration(AttributeActionContext& context, Uid target, float delta);

}  // namespace AttributeActionExtensions
}  // namespace Ecs::AttributeAction
