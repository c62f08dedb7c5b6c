/*
 * Each function creates a new entity that carries one request component, so the calls themselves
 * change no enemy and repeated requests stay separate.
 */
#include "ai/body_parts_requests.h"

#include "ai/generated/body_parts_action_context.h"

namespace Ecs::BodyPartsAction {
inline namespace BodyPartsActionExtensions {

void AttachHitboxes(BodyPartsActionContext& context, Uid target) {
  context.CreateEntity()->AddAttachHitboxes(target);
}

void ChangeLegsHealth(BodyPartsActionContext& context, Uid target, float delta) {
  context.CreateEntity()->AddChangeLegsHealth(target, delta);
}

}  // namespace BodyPartsActionExtensions
}  // namespace Ecs::BodyPartsAction
