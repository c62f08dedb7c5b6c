#pragma once

#include "inject/container.h"

// Each binds a back end for the container's scene. The game and the menu install the first two. The container
// must see the back end's client or kit.

namespace Libs::AnalyticsMoravel::MvAnalyticsServiceInstaller {
void Install(inject::Container& container);
}

namespace Libs::AnalyticsAppMetrica::AppMetricaServiceInstaller {
void Install(inject::Container& container);
}

namespace Libs::AnalyticsCountly::CountlyServiceInstaller {
void Install(inject::Container& container);
}

namespace Libs::AnalyticsFlurry::FlurryServiceInstaller {
void Install(inject::Container& container);
}

namespace Libs::AnalyticsEngine::EngineServiceInstaller {
void Install(inject::Container& container);
}
