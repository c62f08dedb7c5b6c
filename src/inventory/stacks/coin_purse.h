#pragma once

#include "core/values/virtual_balance_source.h"

class AttributeActionContext;
class AttributeContext;

namespace Game::Models::Container {

// Coins are stacks in the world's containers, but the player has them as a balance.
class CoinPurse {
 public:
  CoinPurse(const AttributeContext& attributes, AttributeActionContext& requests)
      : attributes_(attributes), requests_(requests) {}

  // An InvalidOperationError while there is no player.
  void Credit(int count, ::Ecs::Utils::VirtualBalanceSource source) const;

 private:
  const AttributeContext& attributes_;
  AttributeActionContext& requests_;
};

}  // namespace Game::Models::Container
