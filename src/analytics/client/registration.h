#pragma once

// The game's own analytics.
namespace Modules::Analytics::Client {

// The two clients and the installer that binds one of them as IMvAnalytics.
void RegisterClasses();

}  // namespace Modules::Analytics::Client
