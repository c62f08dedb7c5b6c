/*
 * Forwards game events and ad events to the analytics part of the current device. Everything goes
 * through SendToEngine, which serves both as a direct call and as the sink of the ad, window and
 * view handlers. The initializer adds the event and ad handlers to the back end and then calls
 * Init.
 */
#include "analytics/backends/engine_service.h"

#include "analytics/backends/service_installers.h"
#include "analytics/pipeline/event_handler.h"
#include "engine/device/device.h"
#include "kits/event_kits.h"

namespace Libs::AnalyticsEngine {
namespace {

// Looks the device up on each call, so no handler has to hold a kit or care how long it lives. The
// parameters come by value: the caller's map is copied and the copy is moved on.
void SendToEngine(const std::string& name, std::optional<types::ValueMap> parameters) {
  engine::Device::Current().Part<kits::FakeEngineAnalytics>().CustomEvent(name, std::move(parameters));
}

struct EngineEventHandler final : Analytics::AEventHandler {
  EngineEventHandler() : AEventHandler(types::TypeOf<EngineEventHandler>()) {}
  void SendEvent(const std::string& name, const types::ValueMap& parameters) override {
    SendToEngine(name, parameters);
  }
};

struct EngineAdHandler final : Analytics::AKitAdHandler {
  EngineAdHandler() : AKitAdHandler(SendToEngine) {}
};

class EngineAnalyticsInitializer final : public Implements<inject::IInitializable> {
 public:
  INJECT(EngineAnalyticsInitializer(EngineAnalytics& backEnd)) : backEnd_(backEnd) {}

  // Init comes last, once both handlers are in place.
  void Initialize() override {
    backEnd_.AddHandler<EngineEventHandler>().AddHandler<EngineAdHandler>().Init();
  }

 private:
  EngineAnalytics& backEnd_;
};

}  // namespace

EngineUiHandler::EngineUiHandler(SimpleUi::IWindowsController& windowController)
    : AKitUiHandler("EngineUiHandler", windowController, SendToEngine) {}

EngineViewHandler::EngineViewHandler() : AKitViewHandler("EngineViewHandler", SendToEngine) {}

void EngineServiceInstaller::Install(inject::Container& container) {
  Analytics::InstallBackEnd<EngineAnalytics, EngineAnalyticsInitializer>(container);
}

}  // namespace Libs::AnalyticsEngine
