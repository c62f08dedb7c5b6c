#pragma once

#include "analytics/backends/shared_handlers.h"
#include "analytics/pipeline/abstract_analytic.h"
#include "analytics/pipeline/attributes.h"

// Feeds the engine's own analytics service.
namespace Libs::AnalyticsEngine {

class EngineAnalytics final : public Analytics::AbstractAnalytic {
 public:
  INJECT(EngineAnalytics(std::vector<Analytics::IAnalyticable*> analyticables, inject::SignalBus& signalBus))
      : AbstractAnalytic(std::move(analyticables), signalBus) {}
};

// No handler reads it.
struct EngineEventAttribute : Analytics::AAnalyticAttribute {
  using AAnalyticAttribute::AAnalyticAttribute;
};

// --- These two are not among the handlers that the back end is installed with.

struct EngineUiHandler final : Analytics::AKitUiHandler {
  explicit EngineUiHandler(SimpleUi::IWindowsController& windowController);
};

struct EngineViewHandler final : Analytics::AKitViewHandler {
  EngineViewHandler();
};

}  // namespace Libs::AnalyticsEngine
