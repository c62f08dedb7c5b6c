/*
 * Declares helpers that put requests into the action context. The inline namespace lets callers
 * name them directly under Ecs::Action, and a forward declaration of the context spares them its
 * generated header.
 */
#pragma once

#include "core/uid.h"
#include "types/maths.h"

class ActionContext;

// Commands that several folders give.
namespace Ecs::Action {
inline namespace ActionExtensions {

void CreateRemoveInteracting(ActionContext& context, Uid itemUid);
void CreatePlayerLook(ActionContext& context, const types::Quaternion& rotation);
void RecalculateAiSpeed(ActionContext& context, Uid target);
void RecalculateStealth(ActionContext& context);
void RecalculateAiRadiuses(ActionContext& context, Uid target);
void RebakeAllSurfaces(ActionContext& context, const types::Vector3& position);

}  // namespace ActionExtensions
}  // namespace Ecs::Action
