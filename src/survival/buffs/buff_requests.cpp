/*
 * Turns the wish to apply or remove a buff into a request entity naming the target; nothing here
 * touches the buffs the target already has.
 */
#include "survival/buff_requests.h"

#include <utility>

#include "survival/generated/buff_action_context.h"

namespace Ecs::BuffAction {
inline namespace BuffActionExtensions {

void ApplyBuff(BuffActionContext& context, Uid target,
               std::shared_ptr<::Game::Models::Buffs::BuffModel> value) {
  context.CreateEntity()->AddApplyBuff(target, std::move(value));
}

void RemoveBuff(BuffActionContext& context, Uid target) { context.CreateEntity()->AddRemoveBuff(target); }

}  // namespace BuffActionExtensions
}  // namespace Ecs::BuffAction
