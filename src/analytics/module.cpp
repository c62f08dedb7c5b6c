#include "analytics/module.h"

#include "analytics/backends/flurry.h"
#include "analytics/backends/service_installers.h"
#include "analytics/client/installer.h"
#include "analytics/kit_installers.h"
#include "analytics/logging/installers.h"

namespace Modules::Analytics {

void RegisterClasses() {
  engine::RegisterComponent<Libs::AnalyticsAppMetrica::AppMetricaInstaller>();
  engine::RegisterComponent<Libs::AnalyticsCountly::CountlyInstaller>();
  Libs::AnalyticsFlurry::RegisterClasses();
  RegisterClient();
  RegisterLogSenders();
}

void BindBackEnds(inject::Container& container) {
  Libs::AnalyticsMoravel::MvAnalyticsServiceInstaller::Install(container);
  Libs::AnalyticsAppMetrica::AppMetricaServiceInstaller::Install(container);
}

}  // namespace Modules::Analytics
