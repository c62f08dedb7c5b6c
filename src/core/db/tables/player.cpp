/*
 * Finds the stamina row for a player action; an action without one gives null, which callers must
 * test.
 */
#include "core/db/tables/player.h"

#include "core/db/find.h"

namespace Db::Player::Attributes::Impls {

const StaminaDecreaseByAction* PlayerAttributesBase::GetStaminaDecreaseByAction(EPlayerAction action) const {
  return Find(staminaSettings.staminaDecreaseByActions, &StaminaDecreaseByAction::playerAction, action);
}

}  // namespace Db::Player::Attributes::Impls
