#pragma once

namespace Modules::Analytics {

// The two clients and the installer that binds one of them as IMvAnalytics.
void RegisterClient();

}  // namespace Modules::Analytics
