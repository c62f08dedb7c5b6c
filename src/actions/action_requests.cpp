/*
 * Each function files one request: it creates a new entity in the action context and puts a single
 * component or flag on it. Carrying the request out is left to whoever reads that context. Calls
 * are not merged here, so two calls leave two entities.
 */
#include "actions/action_requests.h"

#include "actions/generated/action_context.h"

namespace Ecs::Action {
inline namespace ActionExtensions {

void CreateRemoveInteracting(ActionContext& context, Uid itemUid) {
  context.CreateEntity()->AddRemoveInteractingFromItem(itemUid);
}

void CreatePlayerLook(ActionContext& context, const types::Quaternion& rotation) {
  context.CreateEntity()->AddPlayerLook(rotation);
}

void RecalculateAiSpeed(ActionContext& context, Uid target) {
  context.CreateEntity()->AddAiRecalculateSpeed(target);
}

// A bare flag is enough, as this request has no target or value to carry.
void RecalculateStealth(ActionContext& context) { context.CreateEntity()->isRecalculateStealth(true); }

void RecalculateAiRadiuses(ActionContext& context, Uid target) {
  context.CreateEntity()->AddAiRecalculateRadiuses(target);
}

void RebakeAllSurfaces(ActionContext& context, const types::Vector3& position) {
  context.CreateEntity()->AddRebakeAllSurfaces(position);
}

}  // namespace ActionExtensions
}  // namespace Ecs::Action
