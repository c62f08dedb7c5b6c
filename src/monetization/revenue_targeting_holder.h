#pragma once

#include "types/enums.h"

namespace Game::Models::RevenueTargeting {

// None until the player has bought something or has left his first location.
ENUM(ERevenueTargetingType, (None, 0), (Paying, 1), (NonPaying, 2))

// The kind of player, by which ads and offers are chosen. It outlives the run of the app.
struct IRevenueTargetingHolder {
  virtual ~IRevenueTargetingHolder() = default;
  virtual ERevenueTargetingType Type() const = 0;
  // Returns when the type is safe.
  virtual void SetPlayerType(ERevenueTargetingType type) = 0;
};

}  // namespace Game::Models::RevenueTargeting
