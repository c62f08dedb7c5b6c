/*
 * Sends completed purchases, finished videos, changes of the player's properties and new usernames
 * to the Countly kit. The initializer adds a handler for each to the back end and then calls Init.
 * Calls that record events or views run through FireAndForget, so an error of the kit ends in the
 * log and does not reach the game. The window, settings and view handlers at the end are built by
 * whoever wants them, with the same kit.
 */
#include "analytics/backends/countly.h"

#include "analytics/backends/service_installers.h"
#include "analytics/guarded.h"
#include "monetization/purchase_signals.h"
#include "types/log.h"

namespace Libs::AnalyticsCountly {
namespace {

using kits::ICountly;
using types::Log;
using types::ValueMap;

// Nobody waits for the kit, so nobody hears its errors but the log.
void FireAndForget(const auto& calls) { Plugins::Guarded(calls, "Countly"); }

// Passes the parameters on as they come, so a missing map stays missing and does not become an
// empty one. The kit is held by reference and has to outlive the sink.
Analytics::EventSink SinkOf(ICountly& kit) {
  return [&kit](const std::string& name, const std::optional<ValueMap>& segmentation) {
    FireAndForget([&] { kit.Events().RecordEventAsync({name, segmentation, 1}, false); });
  };
}

struct CountlyEventHandler final : Analytics::AEventHandler {
  CountlyEventHandler() : AEventHandler(types::TypeOf<CountlyEventHandler>()) {}
  // The game's events are not for this service.
  void SendEvent(const std::string&, const ValueMap&) override {}
};

class CountlyRevenue final : public Analytics::IAnalyticHandler {
 public:
  explicit CountlyRevenue(ICountly& kit) : kit_(kit) {}

  // Other signals and purchases in any state but Complete are skipped without a word. A completed
  // purchase without a product is an error of the sender: it is thrown outside FireAndForget, so
  // it does reach the caller.
  void HandleSignal(const Analytics::Payload& payload) override {
    const auto* purchase = payload.As<Purchase::Services::SignalInAppPurchase>();
    if (!purchase || purchase->State != Purchase::Services::EPurchaseState::Complete) return;
    if (!purchase->Product)
      throw types::ArgumentError(payload.type.Name() + " should contain a field with the store product");
    const kits::StoreProduct& product = *purchase->Product;
    // Each signal counts as one item, so the quantity is fixed at 1. The price is the localized
    // one and means something only together with the currency beside it.
    const ValueMap segments{{"productId", product.id},
                            {"price", product.localizedPrice},
                            {"currency", product.isoCurrencyCode},
                            {"transactionId", product.transactionId},
                            {"quantity", 1}};
    Log::Info("[CountlyRevenue]  segments: \n" + segments.ToString());
    FireAndForget([&] { kit_.Events().RecordEventAsync("iap", segments, true, 1, 0, 0); });
  }

 private:
  ICountly& kit_;
};

class CountlyUserPropertyUpdateHandler final : public Analytics::AUserPropertyUpdateHandler {
 public:
  explicit CountlyUserPropertyUpdateHandler(ICountly& kit)
      : AUserPropertyUpdateHandler("CountlyUserPropertyUpdateHandler", UserProperties()), kit_(kit) {}

 private:
  // Push, PushUnique and Pull work on lists, so their value must hold a vector of strings.
  // Whatever else comes is applied as a double by the default branch; a new operation on texts
  // therefore needs a case of its own.
  void Apply(Analytics::UserCustomPropertyOperationType operationType, const std::string& key,
             const types::Value& value) override {
    using enum Analytics::UserCustomPropertyOperationType;
    using Texts = std::vector<std::string>;
    ICountly::UserDetailsService& details = kit_.UserDetails();
    switch (operationType) {
      case Push:
        return details.Push(key, value.Get<Texts>());
      case PushUnique:
        return details.PushUnique(key, value.Get<Texts>());
      case Pull:
        return details.Pull(key, value.Get<Texts>());
      default:
        return ApplyTo<double>(details, operationType, key, value);
    }
  }

  ICountly& kit_;
};

class CountlyAdHandler final : public Analytics::AbstractAdHandler {
 public:
  explicit CountlyAdHandler(ICountly& kit) : kit_(kit) {}

 private:
  using AbstractAdHandler::PublishEvent;
  // Only completed videos are recorded; other ad events end here. The using-declaration above
  // keeps the base's overloads of this name visible, which this override would otherwise hide.
  void PublishEvent(ValueMap& segment, bool useNumberInSameSession, std::optional<double> duration) override {
    if (!IsCompletedVideo(segment)) return;
    FireAndForget([&] {
      kit_.Events().RecordEventAsync("ad.impression.vast", segment, useNumberInSameSession, 1, 0, duration);
    });
  }

  ICountly& kit_;
};

class CountlyUpdateUsernameHandler final : public Analytics::AbstractUpdateUsernameHandler {
 public:
  explicit CountlyUpdateUsernameHandler(ICountly& kit) : kit_(kit) {}

 private:
  // Sets the property, saves it, and records the event only once the save has been answered. If
  // setting the name raises an error, neither the save nor the event follows. The content of the
  // answer is not looked at.
  void PublishChangeUsername(const std::string& username) override {
    FireAndForget([&] {
      kit_.UserDetails().Set("Username", username);
      // The answer may come after the scene has ended, and this handler with it.
      kit_.UserDetails().SaveAsync().Subscribe([&kit = kit_](const ICountly::Response&) {
        // The outer guard may be long finished when the answer arrives, so the callback brings its
        // own.
        FireAndForget([&] { kit.Events().RecordEventAsync("change_username", false); });
      });
    });
  }

  ICountly& kit_;
};

class CountlyInitializer final : public Implements<inject::IInitializable> {
 public:
  INJECT(CountlyInitializer(Countly& backEnd, ICountly& kit)) : backEnd_(backEnd), kit_(kit) {}

  // The handlers are added first and Init is called last. CountlyEventHandler takes no kit because
  // it sends nothing.
  void Initialize() override {
    backEnd_.AddHandler<CountlyEventHandler>()
        .AddHandler<CountlyRevenue>(kit_)
        .AddHandler<CountlyUserPropertyUpdateHandler>(kit_)
        .AddHandler<CountlyAdHandler>(kit_)
        .AddHandler<CountlyUpdateUsernameHandler>(kit_)
        .Init();
  }

 private:
  Countly& backEnd_;
  ICountly& kit_;
};

}  // namespace

CountlyUiHandler::CountlyUiHandler(SimpleUi::IWindowsController& windowController, ICountly& kit)
    : ASegmentUiHandler("CountlyUiHandler", "CountlyUiHandler", windowController, SinkOf(kit)) {}

CountlySaveSettingsHandler::CountlySaveSettingsHandler(ICountly& kit)
    : ASettingsSender("CountlySaveSettingsHandler", SinkOf(kit)) {}

// The log line stands outside the guarded call, so the window is noted even when the kit raises an
// error. PublishCloseView does the same.
void CountlyViewHandler::PublishOpenView(const std::string& name) {
  Log::Info("[CountlyViewHandler] Active window " + name);
  FireAndForget([&] { kit_.Views().RecordOpenViewAsync(name, false); });
}

void CountlyViewHandler::PublishCloseView(const std::string& name) {
  Log::Info("[CountlyViewHandler] Close window " + name);
  FireAndForget([&] { kit_.Views().RecordCloseViewAsync(name, false); });
}

void CountlyServiceInstaller::Install(inject::Container& container) {
  Analytics::InstallBackEnd<Countly, CountlyInitializer>(container);
}

}  // namespace Libs::AnalyticsCountly
