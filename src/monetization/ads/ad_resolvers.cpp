/*
 * Decides when it is time for an ad. Two of the resolvers count openings or closings up to a
 * threshold from the settings and then begin again at zero; the third joins the answers of battle
 * conditions into one. InterstitialAdUIResolver shows its ad itself, while the others just answer
 * their caller.
 */
#include "monetization/ads/ad_resolvers.h"

#include <algorithm>

#include "core/db/services/services.h"
#include "core/utils/storage/player_prefs.h"
#include "inject/container.h"
#include "monetization/ads/registration.h"
#include "monetization/ads_service.h"
#include "monetization/revenue_targeting_holder.h"

namespace {

using Db::Services::IShowAdsSettingsBase;
using namespace Game::Models::RevenueTargeting;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;

class InterstitialAdUIResolver final : public Implements<IInterstitialAdUIResolver> {
 public:
  INJECT(InterstitialAdUIResolver(IShowAdsSettingsBase& showAdsSettingsBase,
                                  IRevenueTargetingHolder& revenueTargetingHolder,
                                  IInterstitialService& interstitialService))
      : showAdsSettingsBase_(showAdsSettingsBase),
        revenueTargetingHolder_(revenueTargetingHolder),
        interstitialService_(interstitialService) {}

  void TryDisplayAdAfterClosed() override {
    // Comes before the count, so closings by other players leave closeCounter_ as it is.
    if (revenueTargetingHolder_.Type() != ERevenueTargetingType::NonPaying) return;
    // With a threshold of 3, the first two closings return here and the third shows an ad. A
    // threshold of 1 or less shows one each time.
    if (++closeCounter_ < showAdsSettingsBase_.ShowInterstitialAfterCloseTimes()) return;
    closeCounter_ = 0;
    interstitialService_.Show(Libs::AdWrapper::AdRequest::Create("AfterClose"));
  }

 private:
  IShowAdsSettingsBase& showAdsSettingsBase_;
  IRevenueTargetingHolder& revenueTargetingHolder_;
  IInterstitialService& interstitialService_;
  // Kept in memory only, unlike the counters of AdGameResolver, so a new object starts from zero.
  int closeCounter_ = 0;
};

class AdGameResolver final : public Implements<IAdGameResolver> {
 public:
  INJECT(AdGameResolver(IShowAdsSettingsBase& settings, IPlayerPrefsManager& prefs))
      : settings_(settings), prefs_(prefs) {}

  bool ResolveDisplayAdWhenInventoryOpened() override {
    return Count("inventoryOpenedForShowAdsCounter", settings_.ShowInterstitialWhenInventoryOpenedTimes());
  }
  bool ResolveDisplayAdWhenCraftOpened() override {
    return Count("craftOpenedForShowAdsCounter", settings_.ShowInterstitialWhenCraftOpenedTimes());
  }

 private:
  bool Count(const std::string& key, int threshold) {
    // In 64 bits, adding 1 to the largest int cannot overflow. The cast back loses nothing, as a
    // count that is not reached lies below an int threshold.
    const std::int64_t count = std::int64_t{prefs_.GetValue(key, 0)} + 1;
    const bool isReached = count >= threshold;
    // With a threshold of 3 and 2 stored, the count is 3, so 0 is written back and the answer is
    // true.
    prefs_.SetValue(key, isReached ? 0 : static_cast<int>(count));
    prefs_.Save();
    return isReached;
  }

  IShowAdsSettingsBase& settings_;
  IPlayerPrefsManager& prefs_;
};

}  // namespace

namespace Game::Models::Ads::AdBattleResolver::Impl {
namespace {

bool Join(bool left, LogicOperator logicOperator, bool right) {
  if (logicOperator == LogicOperator::And) return left && right;
  if (logicOperator == LogicOperator::Or) return left || right;
  throw types::ArgumentOutOfRangeError(
      "logicOperator", types::EnumName(logicOperator),
      "[AdBattleResolver] Unknown logicOperator " + types::EnumName(logicOperator));
}

class AdBattleResolver final : public Implements<IAdBattleResolver> {
 public:
  bool ResolveDisplayAd(std::vector<IAdBattleCondition*> conditions) override {
    // The list is the method's own copy, so the caller's order stays. Conditions with equal
    // indexes keep the order in which they were passed.
    std::ranges::stable_sort(conditions, {}, &IAdBattleCondition::Index);
    bool result = true;
    for (const IAdBattleCondition* condition : conditions) {
      // And does not bind more tightly than Or: "Or true" followed by "And false" gives (true ||
      // true) && false, which is false. Resolve runs for every activated condition, even when the
      // result is already settled.
      if (condition->Activated()) result = Join(result, condition->LogicOperator(), condition->Resolve());
    }
    return result;
  }
};

}  // namespace
}  // namespace Game::Models::Ads::AdBattleResolver::Impl

void Modules::Monetization::Ads::BindResolvers(inject::Container& container) {
  container
      .BindInterfaces<AdGameResolver, Game::Models::Ads::AdBattleResolver::Impl::AdBattleResolver,
                      InterstitialAdUIResolver>()
      .Single();
}
