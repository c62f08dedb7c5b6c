#pragma once

#include "core/values/virtual_balance_source.h"
#include "inject/service.h"

class AttributeActionContext;
class AttributeActionEntity;
class AttributeContext;

namespace ecs {
template <class TEntity>
class Group;
}

namespace Survival {

// Coins are stacks in the world's containers, but the player has them as a balance. It changes once a frame,
// by the sum of what was paid and credited. An InvalidOperationError while there is no player.
class CoinPurse {
 public:
  INJECT(CoinPurse(AttributeContext& attributes, AttributeActionContext& requests));

  // Charges that wait have spent their coins already. Those that were just bought for this price are not yet
  // credited.
  bool CanPay(int price, int boughtCoins = 0) const;
  // The balance never falls below 0, so ask first.
  void Pay(int price, ::Ecs::Utils::VirtualBalanceSource source);
  void Credit(int coins, ::Ecs::Utils::VirtualBalanceSource source);

 private:
  const AttributeContext& attributes_;
  AttributeActionContext& requests_;
  const ecs::Group<AttributeActionEntity>& waiting_;
};

}  // namespace Survival
