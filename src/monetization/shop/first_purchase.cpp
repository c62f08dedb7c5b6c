// What led to the first purchase, for analytics.

#include "core/signals/game.h"
#include "core/utils/device/first_start_service.h"
#include "core/utils/storage/player_prefs.h"
#include "core/utils/time/date_time_service.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "monetization/ad_signal.h"
#include "monetization/purchase_signals.h"
#include "monetization/shop/registration.h"
#include "rx/subscription.h"
#include "types/numbers.h"

namespace Game::Models::FirstPurchase {
namespace {

using Libs::AdWrapper::SignalAd;
using ::Purchase::Services::SignalInAppPurchase;

// Its presence means that the first purchase has been reported; the value is not read here.
constexpr const char* FirstIapKey = "FirstIap";
// Lies in the prefs, so the count goes on over several runs of the app.
constexpr const char* AdCountKey = "AdCompletedCountBeforeFirstIap";

// Counts the ads that the player sees to their end until he first buys something, and then tells of both.
class FirstPurchaseEventService final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(FirstPurchaseEventService(MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs,
                                   MvUtils::FirstStartService::IFirstStartService& firstStartService,
                                   MvUtils::DateTimeService::IDateTimeService& dateTimeService,
                                   inject::SignalBus& signalBus))
      : prefs_(prefs),
        firstStartService_(firstStartService),
        dateTimeService_(dateTimeService),
        signalBus_(signalBus) {}

  // For a player who has already bought, nothing is subscribed, so neither ads nor purchases are
  // looked at.
  void Initialize() override {
    if (prefs_.HasKey(FirstIapKey)) return;
    subscriptions_.Add(signalBus_.Subscribe<SignalAd>([this](const SignalAd& ad) { Count(ad); }));
    subscriptions_.Add(signalBus_.Subscribe<SignalInAppPurchase>(
        [this](const SignalInAppPurchase& purchase) { Report(purchase); }));
  }
  void Dispose() override { subscriptions_.Dispose(); }

 private:
  void Count(const SignalAd& ad) {
    if (ad.State != Libs::AdWrapper::EAdState::Complete) return;
    // A missing key reads as 0, so the first completed ad stores 1. Saving at once keeps the count
    // if the app ends soon after.
    prefs_.SetValue(AdCountKey, prefs_.GetValue(AdCountKey, 0) + 1);
    prefs_.Save();
  }

  // Purchases that are in process or have failed leave everything as it is, so the ads go on being
  // counted until one completes.
  void Report(const SignalInAppPurchase& purchase) {
    if (purchase.State != ::Purchase::Services::EPurchaseState::Complete) return;
    // The price falls back to 0 when the signal carries no product, and the ad count to 0 when no
    // ad was seen to its end.
    signalBus_.Fire(
        Signals::SignalFirstPurchase{.ProductId = types::TextOf(purchase.ProductName),
                                     .Price = purchase.Product ? purchase.Product->localizedPrice : 0,
                                     .DayOfPlay = DayOfPlay(),
                                     .AdOffers = prefs_.GetValue(AdCountKey, 0)});
    // Once stored, the key keeps Initialize from subscribing again.
    prefs_.SetValue(FirstIapKey, true);
    // Ends both subscriptions, so a second purchase in the same run is not reported as a first
    // one.
    subscriptions_.Dispose();
  }

  // Counts full periods of 24 hours since the first start, not calendar days, and begins at 0:
  // after 20 hours it gives 0, after 36 hours 1.5 is rounded down to 1. An unknown first start
  // gives 0 as well.
  int DayOfPlay() {
    const std::optional<types::DateTime> firstStart = firstStartService_.GetFirstStartTimeUtc();
    if (!firstStart) return 0;
    const types::TimeSpan played = dateTimeService_.UtcNow() - *firstStart;
    // The cast comes before the division, as whole ticks divided by whole ticks would drop the
    // fraction before FloorToInt sees it.
    const double days = static_cast<double>(played.ticks) / types::TimeSpan::TicksPerDay;
    return types::FloorToInt(static_cast<float>(days));
  }

  MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs_;
  MvUtils::FirstStartService::IFirstStartService& firstStartService_;
  MvUtils::DateTimeService::IDateTimeService& dateTimeService_;
  inject::SignalBus& signalBus_;
  rx::SubscriptionGroup subscriptions_;
};

}  // namespace
}  // namespace Game::Models::FirstPurchase

// NonLazy creates the service without anyone asking for it; it works only through signals, so
// nobody would. Its interfaces are bound so that the container can run Initialize and Dispose.
void Modules::Monetization::Shop::BindFirstPurchase(inject::Container& container) {
  container.BindSelfAndInterfaces<Game::Models::FirstPurchase::FirstPurchaseEventService>()
      .Single()
      .NonLazy();
}
