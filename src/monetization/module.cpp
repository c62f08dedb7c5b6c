#include "monetization/module.h"

#include "core/binding/still_to_come.h"
#include "core/signals/start_offers.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "monetization/ad_battle_table.h"
#include "monetization/shop/bindings.h"

namespace Modules::Monetization {

void RegisterClasses() {
  engine::RegisterAsset<DB::BattleResolver::AdBattleResolveConditionsBase>();

  Shop::RegisterClasses();
}

void BindProjectServices(inject::Container& container) {
  ToCome(container,
         {"VibrationService", "ProxyNotificationsService", "GeoLocationService", "WebRequester<LocationVo>",
          "WebRequester<String>", "GeoLocationService.Settings", "MailService"});

  Shop::BindPlayerType(container);
}

void BindGameWindows(inject::Container& container) {
  ToCome(container, {"FrictionlessIapPurchaseWindow", "IapPurchaseWindow", "IapPurchaseResourceWindow",
                     "ResourcesForVideoWindow"});

  ToCome(container, {"ConsentWindow", "RateUsWindow"});
}

void BindGameServices(inject::Container& container) {
  Shop::BindRevenueTargeting(container);

  ToCome(container, {"SignalOpenRateUsWindow", "SignalRateUsState", "ReviewLauncherManager"});
  ToCome(container, {"AdGameResolver", "AdBattleResolver"});
  ToCome(container, {"RewardVideoService", "InterstitialService", "InterstitialAdUIResolver"});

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
