#pragma once

#include <memory>

#include "core/uid.h"

class BuffActionContext;

namespace Game::Models::Buffs {
class BuffModel;
}

namespace Ecs::BuffAction {
inline namespace BuffActionExtensions {

// Asks for one more buff on the character with that Uid, whatever buffs there are. Dropped when the character
// is gone.
void ApplyBuff(BuffActionContext& context, Uid target,
               std::shared_ptr<::Game::Models::Buffs::BuffModel> value);
// Asks for the end of the buff with that Uid, unless it is persistent or gone.
void RemoveBuff(BuffActionContext& context, Uid target);

}  // namespace BuffActionExtensions
}  // namespace Ecs::BuffAction
