#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "types/value_type.h"

namespace types {

// A length of time in ticks of 100 ns.
struct TimeSpan {
  std::int64_t ticks = 0;

  static constexpr std::int64_t TicksPerMillisecond = 10'000;
  static constexpr std::int64_t TicksPerSecond = 10'000'000;
  static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;

  static TimeSpan FromSeconds(double seconds);
  constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }

  // The parts that the span is made of: whole days, then 0 to 23 hours, 0 to 59 minutes and seconds.
  constexpr int Days() const { return static_cast<int>(ticks / TicksPerDay); }
  constexpr int Hours() const { return static_cast<int>(ticks / (3600 * TicksPerSecond) % 24); }
  constexpr int Minutes() const { return static_cast<int>(ticks / (60 * TicksPerSecond) % 60); }
  constexpr int Seconds() const { return static_cast<int>(ticks / TicksPerSecond % 60); }

  // "1.02:03:04.5000000": days and fraction only where there are any.
  std::string ToString() const;
  static TimeSpan Parse(std::string_view text);

  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
  friend constexpr TimeSpan operator+(TimeSpan left, TimeSpan right) { return {left.ticks + right.ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan left, TimeSpan right) { return {left.ticks - right.ticks}; }
};

// A moment: ticks of 100 ns since the first day of year 1 as a wall clock shows them, and that clock's offset
// from UTC. Moments that clocks with different offsets show compare by their time in UTC.
struct DateTime {
  std::int64_t ticks = 0;
  TimeSpan utcOffset;

  static DateTime FromUnixSeconds(std::int64_t seconds);
  static DateTime FromUnixMilliseconds(std::int64_t milliseconds);
  std::int64_t ToUnixSeconds() const;
  std::int64_t ToUnixMilliseconds() const;
  constexpr std::int64_t UtcTicks() const { return ticks - utcOffset.ticks; }
  // The same moment as a clock in UTC shows it.
  constexpr DateTime ToUtc() const { return {UtcTicks(), {}}; }

  // The pattern's letters are d, M, y, H, m, s, f and z, as in "dd.MM.yyyy HH:mm"; anything else stands for
  // itself.
  std::string ToString(std::string_view pattern) const;
  // "12/20/2026 13:05:00 +00:00".
  std::string ToString() const { return ToString("MM/dd/yyyy HH:mm:ss zzz"); }
  // "2026-12-20T13:05:00+00:00", with a fraction where there is one.
  std::string ToIso8601() const;
  // Reads both of these forms; without an offset the text is in UTC.
  static DateTime Parse(std::string_view text);

  friend constexpr auto operator<=>(DateTime left, DateTime right) {
    return left.UtcTicks() <=> right.UtcTicks();
  }
  friend constexpr bool operator==(DateTime left, DateTime right) {
    return left.UtcTicks() == right.UtcTicks();
  }
  friend constexpr DateTime operator+(DateTime moment, TimeSpan span) {
    return {moment.ticks + span.ticks, moment.utcOffset};
  }
  friend constexpr DateTime operator-(DateTime moment, TimeSpan span) {
    return {moment.ticks - span.ticks, moment.utcOffset};
  }
  friend constexpr TimeSpan operator-(DateTime left, DateTime right) {
    return {left.UtcTicks() - right.UtcTicks()};
  }
};

template <>
struct Describe<TimeSpan> {
  static const ValueType& Type();
};

template <>
struct Describe<DateTime> {
  static const ValueType& Type();
};

}  // namespace types
