#include "monetization/module.h"

#include "core/binding/still_to_come.h"
#include "core/signals/start_offers.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "monetization/ads/bindings.h"
#include "monetization/device/bindings.h"
#include "monetization/shop/bindings.h"

namespace Modules::Monetization {

void RegisterClasses() {
  Ads::RegisterClasses();
  Device::RegisterClasses();

  Shop::RegisterClasses();
}

void BindProjectServices(inject::Container& container) {
  Device::BindPhoneAndWeb(container);
  Device::BindPushToken(container);

  Shop::BindPlayerType(container);
}

void BindGameWindows(inject::Container& container) {
  ToCome(container, {"FrictionlessIapPurchaseWindow", "IapPurchaseWindow", "IapPurchaseResourceWindow",
                     "ResourcesForVideoWindow"});

  Ads::BindConsentWindow(container);
  Device::BindRateUsWindow(container);
}

void BindGameServices(inject::Container& container) {
  Shop::BindRevenueTargeting(container);

  Device::BindReviewLauncher(container);
  Ads::BindServices(container);
  Ads::BindResolvers(container);

  ToCome(container, {"CoinsRewardResolver", "ObjectRewardResolver", "GasolineRewardResolver", "RewardService",
                     "SetPurchaseActionInitializer"});
}

void BindStartOffers(inject::Container& container) {
  using namespace Game::Signals::StartOffers;
  container.signals()
      .Declare<SignalStartOfferDisplayed, SignalStartIapOfferPurchased, SignalStartSpecialOfferPurchased,
               SignalStartVideoOfferDisplayed, SignalStartVideoOfferCompleted>();
  ToCome(container, {"StartOffersProcessorChainFactory", "StartOffersService", "StartOffersUtils"});
}

}  // namespace Modules::Monetization
