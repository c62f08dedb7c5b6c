/*
 * Turns lengths of time into short texts. The two span formatters choose their layout by the
 * largest part above zero, so leading zero parts vanish while the smaller ones stay even at zero.
 * SecondsToString goes through TimeSpanToString by way of ticks, while TimeLeftFormat works on
 * plain seconds.
 */
#include "core/utils/time/time_texts.h"

#include <cmath>

#include "types/text.h"

using types::Format;
using types::TimeSpan;

namespace Utils::TimeUtils {

std::string TimeSpanToString(TimeSpan span) {
  const int days = span.Days(), hours = span.Hours(), minutes = span.Minutes(), seconds = span.Seconds();
  if (days > 0) return Format("{0:00}:{1:00}:{2:00}:{3:00}", days, hours, minutes, seconds);
  if (hours > 0) return Format("{0:00}:{1:00}:{2:00}", hours, minutes, seconds);
  if (minutes > 0) return Format("{0:00}:{1:00}", minutes, seconds);
  // The last seconds are rounded instead of cut.
  return Format("{0:00}", seconds < 10 ? std::nearbyint(span.TotalSeconds()) : seconds);
}

std::string SecondsToString(std::int64_t seconds) {
  return TimeSpanToString({seconds * TimeSpan::TicksPerSecond});
}

std::string TimeSpanToFormattedString(TimeSpan span) {
  const int days = span.Days(), hours = span.Hours(), minutes = span.Minutes(), seconds = span.Seconds();
  if (days > 0) return Format("{0:D}d {1:D}h {2:D}m {3:D}s", days, hours, minutes, seconds);
  // Smaller parts are kept at zero: 3600 seconds give "1h 0m 0s".
  if (hours > 0) return Format("{0:D}h {1:D}m {2:D}s", hours, minutes, seconds);
  if (minutes > 0) return Format("{0:D}m {1:D}s", minutes, seconds);
  return Format("{0:D}s", seconds);
}

}  // namespace Utils::TimeUtils

std::string MvUtils::ExtensionFormat::TimeLeftFormat(int seconds) {
  // Minutes are the largest part and run past 59: 3725 seconds give 62 and 5, so "62:05".
  return Format("{0}:{1:00}", seconds / 60, seconds % 60);
}
