/*
 * Answers whether the player can pay, and turns payments and credits into requests. The balance
 * itself is only read here, so CanPay has to take the waiting requests into account.
 */
#include "survival/coin_purse.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "core/require_player.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/uid_component.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_action_matcher.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/change_coins_component.h"

namespace Survival {

CoinPurse::CoinPurse(AttributeContext& attributes, AttributeActionContext& requests)
    : attributes_(attributes),
      requests_(requests),
      waiting_(requests.GetGroup(
          AttributeActionMatcher::ChangeCoins().NoneOf(AttributeActionMatcher::Destroyed()))) {}

bool CoinPurse::CanPay(int price, int boughtCoins) const {
  const AttributeEntity& player = RequirePlayer(attributes_);
  // Summed in 64 bits, so large amounts cannot overflow.
  std::int64_t coins = std::int64_t{player.coins().Value} + boughtCoins;
  for (const AttributeActionEntity* request : waiting_) {
    const auto& change = request->changeCoins();
    // Waiting credits count as 0. With 100 coins, a waiting charge of 30 and a waiting credit of
    // 50, the player has 70 to spend: a price of 80 is refused, unless boughtCoins adds 10.
    if (change.Target == player.uid().Value) coins += std::min(change.Delta, 0);
  }
  return coins >= price;
}

void CoinPurse::Pay(int price, ::Ecs::Utils::VirtualBalanceSource source) {
  Credit(-price, std::move(source));
}

void CoinPurse::Credit(int coins, ::Ecs::Utils::VirtualBalanceSource source) {
  const Uid player = RequirePlayer(attributes_).uid().Value;
  requests_.CreateEntity()->AddChangeCoins(std::move(source), player, coins);
}

}  // namespace Survival
