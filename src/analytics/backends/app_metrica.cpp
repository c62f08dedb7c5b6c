/*
 * Reports game events, revenue, window use, ads, views and username changes to the AppMetrica kit.
 * The initializer adds one handler for each of these to the back end, together with two window
 * signals, and then calls Init. The event, revenue and username handlers call the kit themselves,
 * while the window, ad and view handlers give their base class a sink that forwards to it. All of
 * them hold the kit by reference, so it has to outlive them.
 */
#include "analytics/backends/app_metrica.h"

#include "analytics/app_metrica_attributes.h"
#include "analytics/backends/service_installers.h"
#include "analytics/pipeline/event_handler.h"
#include "types/log.h"
#include "windows/windows_controller.h"

namespace Libs::AnalyticsAppMetrica {

using kits::IYandexAppMetrica;

class AppMetricaEventHandler final : public Analytics::AEventHandler {
 public:
  explicit AppMetricaEventHandler(IYandexAppMetrica& kit) : AEventHandler(Analytics::AppMetrica), kit_(kit) {}

 private:
  // Writes the name and each parameter to the log before the kit is called, so the log shows the
  // event even if that call fails.
  void SendEvent(const std::string& name, const types::ValueMap& parameters) override {
    types::Log::Info("[App Metrica] Send event: " + name);
    for (const auto& [key, value] : parameters)
      types::Log::Info("Param, key: " + key + ", value: " + value.ToText());
    kit_.ReportEvent(name, parameters);
  }

  IYandexAppMetrica& kit_;
};

namespace {

// Picks the kit's overload by whether parameters were given at all: an empty map still goes to the
// one with parameters. The sink keeps a reference to the kit and must not be used after it is
// gone.
Analytics::EventSink SinkOf(IYandexAppMetrica& kit) {
  return [&kit](const std::string& name, const std::optional<types::ValueMap>& parameters) {
    parameters ? kit.ReportEvent(name, *parameters) : kit.ReportEvent(name);
  };
}

class AppMetricaRevenueHandler final : public Analytics::IAnalyticHandler {
 public:
  explicit AppMetricaRevenueHandler(IYandexAppMetrica& kit) : kit_(kit) {}

  // Reads the arguments of a marked operation by position: price, quantity, currency, product.
  // Renaming its parameters changes nothing, but reordering them would report wrong values or fail
  // on the type. Calls without the attribute are left alone.
  void HandleSignalProxyAfter(const Proxifier::IReturnMessage& message) override {
    if (!Analytics::AttributeOf<AppMetricaRevenueEventAttribute>(message)) return;
    const std::vector<types::Value>& args = message.Args();
    // This has to come before the indexing below, which relies on the arguments being there.
    if (args.size() != revenueArgsCount_)
      throw types::ArgumentError("RevenueArgsCount should be equals to ArgCount");
    kits::YandexAppMetricaRevenue revenue;
    revenue.Price = args[0].Get<double>();
    // An empty quantity leaves the default of the revenue record in place.
    if (!args[1].IsEmpty()) revenue.Quantity = args[1].Get<int>();
    revenue.Currency = args[2].ToText();
    revenue.ProductID = args[3].ToText();
    kit_.ReportRevenue(revenue);
  }

 private:
  // Counted from the fields of the kit's record and not written as a number. A field added to that
  // record therefore also raises the number of arguments that a marked operation must take.
  const std::size_t revenueArgsCount_ = types::RecordTypeOf<kits::YandexAppMetricaRevenue>().fields().size();
  IYandexAppMetrica& kit_;
};

struct AppMetricaUiHandler final : Analytics::AKitUiHandler {
  AppMetricaUiHandler(SimpleUi::IWindowsController& windowController, IYandexAppMetrica& kit)
      : AKitUiHandler("AppMetricaUiHandler", windowController, SinkOf(kit)) {}
};

struct AppMetricaAdHandler final : Analytics::AKitAdHandler {
  explicit AppMetricaAdHandler(IYandexAppMetrica& kit) : AKitAdHandler(SinkOf(kit)) {}
};

struct AppMetricaViewHandler final : Analytics::AKitViewHandler {
  explicit AppMetricaViewHandler(IYandexAppMetrica& kit)
      : AKitViewHandler("AppMetricaViewHandler", SinkOf(kit)) {}
};

class AppMetricaUpdateUsernameHandler final : public Analytics::AbstractUpdateUsernameHandler {
 public:
  explicit AppMetricaUpdateUsernameHandler(IYandexAppMetrica& kit) : kit_(kit) {}

 private:
  // Reports only that the name changed; the new name itself is not sent.
  void PublishChangeUsername(const std::string&) override { kit_.ReportEvent("change_username"); }

  IYandexAppMetrica& kit_;
};

class AppMetricaInitializer final : public Implements<inject::IInitializable> {
 public:
  INJECT(AppMetricaInitializer(AppMetrica& backEnd, SimpleUi::IWindowsController& windowController,
                               IYandexAppMetrica& kit))
      : backEnd_(backEnd), windowController_(windowController), kit_(kit) {}

  // Init ends the chain, after the handlers and signal types are in place. The arguments of
  // AddHandler follow the order of the handler's constructor, so the window controller comes
  // before the kit. Both window signals are added for the Local layer; another layer would need
  // its own lines.
  void Initialize() override {
    backEnd_.AddHandler<AppMetricaEventHandler>(kit_)
        .AddHandler<AppMetricaRevenueHandler>(kit_)
        .AddHandler<AppMetricaUiHandler>(windowController_, kit_)
        .AddHandler<AppMetricaAdHandler>(kit_)
        .AddHandler<AppMetricaViewHandler>(kit_)
        .AddHandler<AppMetricaUpdateUsernameHandler>(kit_)
        .AddCustomSignalTypeWithId<SimpleUi::SignalActiveWindow>(SimpleUi::EWindowLayer::Local)
        .AddCustomSignalTypeWithId<SimpleUi::SignalCloseWindow>(SimpleUi::EWindowLayer::Local)
        .Init();
  }

 private:
  AppMetrica& backEnd_;
  SimpleUi::IWindowsController& windowController_;
  IYandexAppMetrica& kit_;
};

}  // namespace

AppMetricaSaveSettingsHandler::AppMetricaSaveSettingsHandler(IYandexAppMetrica& kit)
    : ASettingsSender("AppMetricaSaveSettingsHandler", SinkOf(kit)) {}

void AppMetricaServiceInstaller::Install(inject::Container& container) {
  Analytics::InstallBackEnd<AppMetrica, AppMetricaInitializer>(container);
}

}  // namespace Libs::AnalyticsAppMetrica
