#pragma once

// The game itself does not use this.

#include <vector>

#include "monetization/ads/ad_battle_conditions.h"

// Whether it is time for an ad.

// Each call counts an opening, across runs of the app; every so many are true.
struct IAdGameResolver {
  virtual ~IAdGameResolver() = default;
  virtual bool ResolveDisplayAdWhenInventoryOpened() = 0;
  virtual bool ResolveDisplayAdWhenCraftOpened() = 0;
};

namespace Game::Models::Ads::AdBattleResolver {

struct IAdBattleResolver {
  virtual ~IAdBattleResolver() = default;
  // Beginning with true, joins the activated conditions from the lowest index to the highest.
  virtual bool ResolveDisplayAd(std::vector<IAdBattleCondition*> conditions) = 0;
};

}  // namespace Game::Models::Ads::AdBattleResolver
