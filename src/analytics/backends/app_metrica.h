#pragma once

#include "analytics/backends/shared_handlers.h"
#include "analytics/pipeline/abstract_analytic.h"
#include "kits/app_metrica.h"

namespace Libs::AnalyticsAppMetrica {

class AppMetrica final : public Analytics::AbstractAnalytic {
 public:
  INJECT(AppMetrica(std::vector<Analytics::IAnalyticable*> analyticables, inject::SignalBus& signalBus))
      : AbstractAnalytic(std::move(analyticables), signalBus) {}
};

// Not among the handlers that the back end is installed with.
class AppMetricaSaveSettingsHandler final : public Analytics::ASettingsSender {
 public:
  explicit AppMetricaSaveSettingsHandler(kits::IYandexAppMetrica& kit);
};

}  // namespace Libs::AnalyticsAppMetrica
