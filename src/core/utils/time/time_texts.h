#pragma once

#include <cstdint>
#include <string>

#include "types/date_time.h"

// Lengths of time as players read them.

namespace Utils::TimeUtils {

// "07", "07:09", "05:07:09" or "03:05:07:09": as many parts as the span has, at least the seconds.
std::string TimeSpanToString(types::TimeSpan span);
std::string SecondsToString(std::int64_t seconds);
// "0s", "1m 1s", "1d 1h 1m 1s".
std::string TimeSpanToFormattedString(types::TimeSpan span);

}  // namespace Utils::TimeUtils

namespace MvUtils::ExtensionFormat {

// "2:05", and "60:00" for an hour.
std::string TimeLeftFormat(int seconds);

}  // namespace MvUtils::ExtensionFormat
