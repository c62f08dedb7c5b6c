/*
 * Registers the component classes of analytics and logging with the engine, and binds two of the
 * back ends into a container.
 */
#include "analytics/module.h"

#include "analytics/backends/kit_installers.h"
#include "analytics/backends/registration.h"
#include "analytics/backends/service_installers.h"
#include "analytics/client/registration.h"
#include "analytics/logging/registration.h"

namespace Modules::Analytics {

void RegisterClasses() {
  engine::RegisterComponent<Libs::AnalyticsAppMetrica::AppMetricaInstaller>();
  engine::RegisterComponent<Libs::AnalyticsCountly::CountlyInstaller>();
  Backends::RegisterFlurry();
  Client::RegisterClasses();
  Logging::RegisterClasses();
}

void BindBackEnds(inject::Container& container) {
  // Done for each container that is passed in, while the registration above needs none.
  Libs::AnalyticsMoravel::MvAnalyticsServiceInstaller::Install(container);
  Libs::AnalyticsAppMetrica::AppMetricaServiceInstaller::Install(container);
}

}  // namespace Modules::Analytics
