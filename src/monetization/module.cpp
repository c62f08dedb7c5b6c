/*
 * Gathers the ads, device and shop parts behind one set of calls, so callers need not know them
 * one by one. Registration makes classes and systems known, while the Bind functions fill the
 * container they are given. Nearly all the work is passed on; what is decided here is which parts
 * go together and how paid steps are bound.
 */
#include "monetization/module.h"

#include "core/binding/resource_substitute.h"
#include "monetization/ads/registration.h"
#include "monetization/device/registration.h"
#include "monetization/execute_action_services.h"
#include "monetization/shop/registration.h"
#include "ui/generated/signal_context.h"

namespace Modules::Monetization {

void RegisterClasses() {
  Ads::RegisterClasses();
  Device::RegisterClasses();

  Shop::RegisterStore();
  Shop::RegisterViews();
}

void RegisterSystems(SystemRegistry& registry) {
  Shop::RegisterRewardSystems(registry);
  Shop::RegisterBonusSystems(registry);
}

void BindProjectServices(inject::Container& container) {
  Device::BindPhoneAndWeb(container);
  Device::BindPushToken(container);

  Shop::BindPlayerType(container);
}

void BindGameWindows(inject::Container& container) {
  Shop::BindWindows(container);

  Ads::BindConsentWindow(container);
  // Bound apart from the review launcher, which comes with the game services.
  Device::BindRateUsWindow(container);
}

void BindGameServices(inject::Container& container) {
  Shop::BindRevenueTargeting(container);

  Device::BindReviewLauncher(container);
  Ads::BindServices(container);
  Ads::BindResolvers(container);

  Shop::BindRewards(container);
  Shop::BindBonuses(container);
}

void BindPaidActions(inject::Container& container) {
  using namespace Ecs::Action::Services::ExecuteActionService;
  using DiUtil::Test::Extensions::ResourceSubstitute;
  // The ads service is the default that a substitute can replace. Transient gives each request its
  // own instance, which costs little as the service holds a single reference.
  ResourceSubstitute::BindSubstituteInterfacesTo<IExecuteActionService, Impl::ExecuteActionForAdsService>(
      container)
      .Transient();
}

void BindFirstPurchase(inject::Container& container) { Shop::BindFirstPurchase(container); }

void BindStartOffers(inject::Container& container, int offersDisplayedCountThreshold) {
  Shop::BindStartOffers(container, offersDisplayedCountThreshold);
}

}  // namespace Modules::Monetization
