#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace types {

// A length of time in ticks of 100 ns.
struct TimeSpan {
  std::int64_t ticks = 0;

  static constexpr std::int64_t TicksPerSecond = 10'000'000;
  static TimeSpan FromSeconds(double seconds);
  double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }

  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
};

// A moment: ticks of 100 ns since the first day of year 1 as a wall clock shows them, and that clock's offset from
// UTC. Moments compare by what the wall clock shows.
struct DateTime {
  std::int64_t ticks = 0;
  TimeSpan utcOffset;

  static DateTime FromUnixSeconds(std::int64_t seconds);
  static DateTime FromUnixMilliseconds(std::int64_t milliseconds);
  std::int64_t ToUnixSeconds() const;
  std::int64_t ToUnixMilliseconds() const;
  // The pattern's letters are d, M, y, H, m, s and f, as in "dd.MM.yyyy HH:mm"; anything else stands for itself.
  std::string ToString(std::string_view pattern) const;
  std::string ToString() const { return ToString("dd.MM.yyyy HH:mm:ss"); }
  std::string ToIso8601() const;

  friend constexpr auto operator<=>(DateTime left, DateTime right) { return left.ticks <=> right.ticks; }
  friend constexpr bool operator==(DateTime left, DateTime right) { return left.ticks == right.ticks; }
  friend constexpr DateTime operator+(DateTime moment, TimeSpan span) {
    return {moment.ticks + span.ticks, moment.utcOffset};
  }
  friend constexpr TimeSpan operator-(DateTime left, DateTime right) { return {left.ticks - right.ticks}; }
};

}  // namespace types
