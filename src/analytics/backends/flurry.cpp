/*
 * Sends game events, ads, window use and views to Flurry through the IFlurry bridge.
 * FlurryInstaller makes the bridge and binds it, while FlurryServiceInstaller installs the back
 * end, whose initializer asks for that bridge. A container therefore needs both. The handlers talk
 * to IFlurry alone; the bridge turns the values into texts and finds the kit on the current
 * device.
 */
#include "analytics/backends/flurry.h"

#include "analytics/backends/registration.h"
#include "analytics/backends/service_installers.h"
#include "analytics/backends/shared_handlers.h"
#include "analytics/pipeline/abstract_analytic.h"
#include "analytics/pipeline/event_handler.h"
#include "core/binding/installer_templates.h"
#include "engine/device/device.h"
#include "kits/event_kits.h"
#include "types/log.h"
#include "windows/windows_controller.h"

namespace Libs::AnalyticsFlurry {
namespace Impl {
namespace {

// The bridge to the kit, which takes texts alone.
class Flurry final : public Extends<engine::Component, IFlurry> {
 public:
  // The kit's stand-in asks for none.
  std::string apiKey;

  // Tells the kit that there are no parameters at all, which is not the same as an empty map.
  void LogEvent(const std::string& eventId) override { Kit().LogEvent(eventId, std::nullopt); }
  // Builds a second map with each value as text, since the caller's map is const and may hold
  // numbers or other types. The keys stay as they are.
  void LogEvent(const std::string& eventId, const types::ValueMap& parameters) override {
    types::ValueMap texts;
    for (const auto& [key, value] : parameters) texts.Add(key, value.ToText());
    Kit().LogEvent(eventId, std::move(texts));
  }

  RECORD(Flurry, (apiKey))

 private:
  // Fetched anew for each event, so the bridge keeps no reference to a device that might be
  // replaced.
  static kits::FakeFlurry& Kit() { return engine::Device::Current().Part<kits::FakeFlurry>(); }
};

}  // namespace
}  // namespace Impl

namespace {

class FlurryInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> flurry;

  // The bridge is made right here and bound as a finished instance, so whoever asks this container
  // for IFlurry shares the same one.
  void InstallBindings(inject::Container& container) override {
    const engine::Handle<IFlurry> bridge = &Installers::MakeBelow<Impl::Flurry>(*this, flurry);
    container.Bind<IFlurry>().FromInstance(bridge);
  }

  RECORD(FlurryInstaller, (flurry))
};

// Unlike a back end declared in a header, this type is local to the file, so other code cannot ask
// the container for it by name.
class FlurryAnalytics final : public Analytics::AbstractAnalytic {
 public:
  INJECT(FlurryAnalytics(std::vector<Analytics::IAnalyticable*> analyticables, inject::SignalBus& signalBus))
      : AbstractAnalytic(std::move(analyticables), signalBus) {}
};

// Chooses the overload by whether parameters are present; an empty map counts as present. The
// bridge is captured by reference and has to outlive the sink.
Analytics::EventSink SinkOf(IFlurry& flurry) {
  return [&flurry](const std::string& name, const std::optional<types::ValueMap>& parameters) {
    parameters ? flurry.LogEvent(name, *parameters) : flurry.LogEvent(name);
  };
}

class FlurryEventHandler final : public Analytics::AEventHandler {
 public:
  explicit FlurryEventHandler(IFlurry& flurry)
      : AEventHandler(types::TypeOf<FlurryEventHandler>()), flurry_(flurry) {}

 private:
  // Logs the name only; the parameters go to the bridge without being written out.
  void SendEvent(const std::string& name, const types::ValueMap& parameters) override {
    types::Log::Info("[FlurryEventHandler] Send event: " + name);
    flurry_.LogEvent(name, parameters);
  }

  IFlurry& flurry_;
};

struct FlurryAdHandler final : Analytics::AKitAdHandler {
  explicit FlurryAdHandler(IFlurry& flurry) : AKitAdHandler(SinkOf(flurry)) {}
};

struct FlurryUiHandler final : Analytics::AKitUiHandler {
  FlurryUiHandler(SimpleUi::IWindowsController& windowController, IFlurry& flurry)
      : AKitUiHandler("FlurryUiHandler", windowController, SinkOf(flurry)) {}
};

struct FlurryViewHandler final : Analytics::AKitViewHandler {
  explicit FlurryViewHandler(IFlurry& flurry) : AKitViewHandler("FlurryViewHandler", SinkOf(flurry)) {}
};

class FlurryInitializer final : public Implements<inject::IInitializable> {
 public:
  INJECT(FlurryInitializer(FlurryAnalytics& backEnd, IFlurry& flurry,
                           SimpleUi::IWindowsController& windowController))
      : backEnd_(backEnd), flurry_(flurry), windowController_(windowController) {}

  // Registers the handlers and the two window signals of the Local layer before Init. The window
  // handler takes the controller first and the bridge second, as its constructor does.
  void Initialize() override {
    backEnd_.AddHandler<FlurryEventHandler>(flurry_)
        .AddHandler<FlurryAdHandler>(flurry_)
        .AddHandler<FlurryUiHandler>(windowController_, flurry_)
        .AddHandler<FlurryViewHandler>(flurry_)
        .AddCustomSignalTypeWithId<SimpleUi::SignalActiveWindow>(SimpleUi::EWindowLayer::Local)
        .AddCustomSignalTypeWithId<SimpleUi::SignalCloseWindow>(SimpleUi::EWindowLayer::Local)
        .Init();
  }

 private:
  FlurryAnalytics& backEnd_;
  IFlurry& flurry_;
  SimpleUi::IWindowsController& windowController_;
};

}  // namespace

void FlurryServiceInstaller::Install(inject::Container& container) {
  Analytics::InstallBackEnd<FlurryAnalytics, FlurryInitializer>(container);
}

}  // namespace Libs::AnalyticsFlurry

// Both components sit in unnamed namespaces, so they can be registered only from this file. A
// further component added here needs its own line.
void Modules::Analytics::Backends::RegisterFlurry() {
  using namespace Libs::AnalyticsFlurry;
  engine::RegisterComponent<Impl::Flurry>();
  engine::RegisterComponent<FlurryInstaller>();
}
