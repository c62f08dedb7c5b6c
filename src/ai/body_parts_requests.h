#pragma once

#include "core/uid.h"

class BodyPartsActionContext;

// The target is the Uid of an enemy. Requests for one that has no body parts are dropped.
namespace Ecs::BodyPartsAction {
inline namespace BodyPartsActionExtensions {

// Puts colliders on the bones of its model.
void AttachHitboxes(BodyPartsActionContext& context, Uid target);
// A frame's changes are summed and applied once, within 0 and the legs' maximum.
void ChangeLegsHealth(BodyPartsActionContext& context, Uid target, float delta);

}  // namespace BodyPartsActionExtensions
}  // namespace Ecs::BodyPartsAction
