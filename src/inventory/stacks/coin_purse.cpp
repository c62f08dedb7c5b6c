#include "inventory/stacks/coin_purse.h"

#include <utility>

#include "game_model/generated/uid_component.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/require_player.h"

namespace Game::Models::Container {

void CoinPurse::Credit(int count, ::Ecs::Utils::VirtualBalanceSource source) const {
  const Uid player = Survival::RequirePlayer(attributes_).uid().Value;
  requests_.CreateEntity()->AddChangeCoins(std::move(source), player, count);
}

}  // namespace Game::Models::Container
