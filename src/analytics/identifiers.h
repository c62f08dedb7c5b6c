#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Plugins::MvAnalytics {

// The number under which the service knows the player; kept between runs.
namespace UserUidHelper {

// Nothing until the service has told it. A damaged one is forgotten, with a warning.
std::optional<std::int64_t> GetUserUid();
void SaveUserUid(std::int64_t value);

}  // namespace UserUidHelper

namespace FirstLaunchAppHelper {

// At every begin of a session.
void Process();
// Whether the latest session is the very first on the device. An InvalidOperationError before any has begun
// in this run.
bool IsFirstLaunchApp();

}  // namespace FirstLaunchAppHelper

namespace AndroidIdHelper {

std::string GetAndroidId();

}  // namespace AndroidIdHelper

}  // namespace Plugins::MvAnalytics
