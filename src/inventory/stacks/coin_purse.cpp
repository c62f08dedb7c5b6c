#include "inventory/stacks/coin_purse.h"

#include <utility>

#include "game_model/generated/uid_component.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "types/errors.h"

namespace Game::Models::Container {

void CoinPurse::Credit(int count, ::Ecs::Utils::VirtualBalanceSource source) const {
  const AttributeEntity* player = attributes_.playerEntity();
  if (!player) throw types::InvalidOperationError("[CoinPurse] There is no player to take the coins");
  requests_.CreateEntity()->AddChangeCoins(std::move(source), player->uid().Value, count);
}

}  // namespace Game::Models::Container
