#include "analytics/module.h"

#include "analytics/client/installer.h"
#include "analytics/kit_installers.h"
#include "analytics/logging/installers.h"
#include "core/binding/still_to_come.h"

namespace Modules::Analytics {

void RegisterClasses() {
  engine::RegisterComponent<Libs::AnalyticsAppMetrica::AppMetricaInstaller>();
  engine::RegisterComponent<Libs::AnalyticsCountly::CountlyInstaller>();
  RegisterClient();
  RegisterLogSenders();
}

void BindBackEnds(inject::Container& container) {
  ToCome(container, {"MvAnalyticsServiceInstaller", "AppMetricaServiceInstaller"});
}

void BindGameServices(inject::Container& container) { ToCome(container, {"FirstPurchaseEventService"}); }

}  // namespace Modules::Analytics
