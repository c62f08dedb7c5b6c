/*
 * Each condition tests the number last given to SetComparision against its own configured data,
 * and gets it through Comparison, which throws with the caller's text while none is stored.
 */
#include "monetization/ads/ad_battle_conditions.h"

#include <algorithm>

#include "types/errors.h"

namespace Game::Models::Ads::AdBattleResolver::Impl {

int BasicAdBattleCondition::Comparison(const char* missing) const {
  if (!comparison_) throw types::ArgumentError(missing);
  return *comparison_;
}

bool BattleRanksCondition::Resolve() const {
  return std::ranges::find(ranks, Comparison("Rank is not set")) != ranks.end();
}

bool SessionCondition::Resolve() const {
  // Strictly greater: a limit of 3 is first passed at 4.
  return Comparison("Session count is not set") > sessionCountGreaterThen;
}

bool BattleCountCondition::Resolve() const {
  return Comparison("Battle count is not set") > battleCountGreaterThen;
}

}  // namespace Game::Models::Ads::AdBattleResolver::Impl
