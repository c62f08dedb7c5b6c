/*
 * Converts time spans and moments to and from text, and moments to and from Unix time. Parsing
 * runs a Scanner over the text from front to back, and each piece that does not fit raises a
 * FormatError quoting the whole text. Formatting splits ticks into parts and leaves calendar dates
 * to std::chrono, whose days are shifted by UnixEpochDays. At the end both types are described as
 * coded values, which are stored through the same Parse and text methods.
 */
#include "types/date_time.h"

#include <fmt/format.h>

#include <charconv>
#include <chrono>
#include <cmath>

namespace types {
namespace {

using std::chrono::sys_days;
using std::chrono::year_month_day;

// Days from the first day of year 1, where ticks begin, to 1 January 1970, where sys_days begins.
constexpr std::int64_t UnixEpochDays = 719'162;
constexpr std::int64_t UnixEpochTicks = UnixEpochDays * TimeSpan::TicksPerDay;

year_month_day DateOf(std::int64_t ticks) {
  return sys_days(std::chrono::days(ticks / TimeSpan::TicksPerDay - UnixEpochDays));
}

// The sign is written apart from the numbers, since minus 30 minutes has 0 whole hours and would
// lose it: "-00:30". Seconds of an offset are not shown.
std::string OffsetText(TimeSpan offset) {
  const std::int64_t minutes = std::abs(offset.ticks) / (60 * TimeSpan::TicksPerSecond);
  return fmt::format("{}{:02}:{:02}", offset.ticks < 0 ? '-' : '+', minutes / 60, minutes % 60);
}

// Padded to seven digits because leading zeros count: 50'000 ticks are 0.005 s, "0050000". Expects
// ticks that are not negative.
std::string FractionText(std::int64_t ticks) {
  return fmt::format("{:07}", ticks % TimeSpan::TicksPerSecond);
}

// Takes numbers and signs off the front of a text; whatever does not fit is a FormatError.
class Scanner {
 public:
  explicit Scanner(std::string_view text) : whole_(text), rest_(text) {}

  bool AtEnd() const { return rest_.empty(); }
  // Leaves the text as it is when the sign is not there, so callers can try one sign after
  // another.
  bool Take(char sign) {
    if (!rest_.starts_with(sign)) return false;
    rest_.remove_prefix(1);
    return true;
  }
  void Require(bool fits) const {
    if (!fits) throw FormatError("'" + std::string(whole_) + "' is no valid date or time.");
  }
  // Reads at most 8 characters, which keeps the number below 100,000,000. from_chars accepts a
  // minus, so negative numbers are turned away separately.
  int Number() {
    int number = 0;
    const char* end = rest_.data() + std::min<std::size_t>(rest_.size(), 8);
    const auto [stop, error] = std::from_chars(rest_.data(), end, number);
    Require(error == std::errc() && number >= 0);
    rest_.remove_prefix(stop - rest_.data());
    return number;
  }
  int NumberAfter(char sign) {
    Require(Take(sign));
    return Number();
  }
  // The digits after a point, if there is one, as ticks.
  std::int64_t Fraction() {
    if (!Take('.')) return 0;
    std::int64_t ticks = 0;
    std::int64_t unit = TimeSpan::TicksPerSecond;
    while (!rest_.empty() && rest_.front() >= '0' && rest_.front() <= '9') {
      // Each digit is worth a tenth of the one before: ".5" adds 5 * 1'000'000 ticks. From the
      // eighth digit on the unit is 0, so finer digits are read but add nothing.
      unit /= 10;
      ticks += (rest_.front() - '0') * unit;
      rest_.remove_prefix(1);
    }
    return ticks;
  }
  // "13:05", "13:05:00" or "13:05:00.5" as ticks.
  std::int64_t TimeOfDay() {
    const int hours = Number();
    const int minutes = NumberAfter(':');
    const int seconds = Take(':') ? Number() : 0;
    Require(hours < 24 && minutes < 60 && seconds < 60);
    // "13:05" is 47,100 seconds, or 471,000,000,000 ticks. The ranges checked above keep the sum
    // in int; the product is 64 bits wide.
    return (hours * 3600 + minutes * 60 + seconds) * TimeSpan::TicksPerSecond + Fraction();
  }

 private:
  std::string_view whole_;
  std::string_view rest_;
};

// Both types are texts in files.
template <class T>
class TimeTypeFor final : public ValueTypeFor<T, CodedType> {
  using Base = ValueTypeFor<T, CodedType>;

 public:
  TimeTypeFor() : Base(ValueKind::Coded) {}
  // A moment is stored in ISO form because its plain ToString() drops the fraction of a second.
  std::string Encode(const void* value) const override {
    if constexpr (std::is_same_v<T, DateTime>)
      return Base::As(value).ToIso8601();
    else
      return Base::As(value).ToString();
  }
  // Parse throws before the assignment, so a bad text leaves the old value in place.
  void Decode(void* value, std::string_view text) const override { Base::As(value) = T::Parse(text); }
  // Only moments heed the format; a TimeSpan ignores it.
  std::string ToText(const void* value, std::string_view format) const override {
    if constexpr (std::is_same_v<T, DateTime>) {
      if (!format.empty()) return Base::As(value).ToString(format);
    }
    return Base::As(value).ToString();
  }
};

}  // namespace

// Rounds to the nearest tick, so that 0.1, which a double cannot hold exactly, still gives
// 1'000'000.
TimeSpan TimeSpan::FromSeconds(double seconds) { return {std::llround(seconds * TicksPerSecond)}; }

std::string TimeSpan::ToString() const {
  // The parts are taken from the absolute length, with one sign in front: -15'000'000 ticks give
  // "-00:00:01.5000000".
  const TimeSpan length{std::abs(ticks)};
  std::string text = ticks < 0 ? "-" : "";
  if (length.Days() > 0) text += fmt::format("{}.", length.Days());
  text += fmt::format("{:02}:{:02}:{:02}", length.Hours(), length.Minutes(), length.Seconds());
  if (length.ticks % TicksPerSecond != 0) text += "." + FractionText(length.ticks);
  return text;
}

TimeSpan TimeSpan::Parse(std::string_view text) {
  Scanner scanner(text);
  const bool isNegative = scanner.Take('-');
  const std::size_t point = text.find('.');
  // A point before the first colon ends the days, a later one begins the fraction: "1.02:03:04"
  // has a day, "02:03:04.5" has none.
  const bool hasDays = point != std::string_view::npos && point < text.find(':');
  std::int64_t ticks = 0;
  if (hasDays) {
    const int days = scanner.Number();
    // Leaves room for a time of day on top: the limit is 10,675,199 days, while Number() can
    // return more.
    scanner.Require(days < INT64_MAX / TicksPerDay);
    ticks = days * TicksPerDay;
    scanner.Take('.');
  }
  ticks += scanner.TimeOfDay();
  scanner.Require(scanner.AtEnd());
  return {isNegative ? -ticks : ticks};
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
  return {UnixEpochTicks + seconds * TimeSpan::TicksPerSecond, {}};
}
DateTime DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
  return {UnixEpochTicks + milliseconds * TimeSpan::TicksPerMillisecond, {}};
}
std::int64_t DateTime::ToUnixSeconds() const {
  // Each side is divided before subtracting. Ticks since year 1 are positive, so moments before
  // 1970 round down too: half a second before gives -1, where dividing the difference would give
  // 0.
  return UtcTicks() / TimeSpan::TicksPerSecond - UnixEpochTicks / TimeSpan::TicksPerSecond;
}
std::int64_t DateTime::ToUnixMilliseconds() const {
  return UtcTicks() / TimeSpan::TicksPerMillisecond - UnixEpochTicks / TimeSpan::TicksPerMillisecond;
}

// Takes each run of one letter as a unit whose length is the least number of digits: on the fifth,
// "d" gives 5 and "dd" gives 05. Shows the wall clock's own time, without applying the offset.
std::string DateTime::ToString(std::string_view pattern) const {
  const year_month_day date = DateOf(ticks);
  const TimeSpan time{ticks % TimeSpan::TicksPerDay};
  const int year = static_cast<int>(date.year());
  std::string text;
  for (std::size_t at = 0; at < pattern.size();) {
    const char letter = pattern[at];
    std::size_t count = 1;
    while (at + count < pattern.size() && pattern[at + count] == letter) ++count;
    at += count;
    switch (letter) {
      case 'd':
        text += fmt::format("{:0{}}", static_cast<unsigned>(date.day()), count);
        break;
      case 'M':
        text += fmt::format("{:0{}}", static_cast<unsigned>(date.month()), count);
        break;
      case 'y':
        // One or two letters give the year within its century: 2026 becomes "26" for "yy".
        text += fmt::format("{:0{}}", count < 3 ? year % 100 : year, count);
        break;
      case 'H':
        text += fmt::format("{:0{}}", time.Hours(), count);
        break;
      case 'm':
        text += fmt::format("{:0{}}", time.Minutes(), count);
        break;
      case 's':
        text += fmt::format("{:0{}}", time.Seconds(), count);
        break;
      case 'f':
        // The run's length picks the leading digits, so "fff" gives milliseconds; more than seven
        // letters still give seven digits.
        text += FractionText(time.ticks).substr(0, count);
        break;
      case 'z':
        // A run of any length writes the offset once.
        text += OffsetText(utcOffset);
        break;
      default:
        text.append(count, letter);
    }
  }
  return text;
}

std::string DateTime::ToIso8601() const {
  std::string text = ToString("yyyy-MM-ddTHH:mm:ss");
  if (ticks % TimeSpan::TicksPerSecond != 0) {
    text += "." + FractionText(ticks);
    // Cuts ".5000000" to ".5". This must come before the offset is added, whose own zeros would
    // otherwise be cut.
    text.erase(text.find_last_not_of('0') + 1);
  }
  return text + OffsetText(utcOffset);
}

// The sign after the first number decides the order: a slash means month, day, year, anything else
// must be year-month-day.
DateTime DateTime::Parse(std::string_view text) {
  Scanner scanner(text);
  int first = scanner.Number();
  int year = 0, month = 0, day = 0;
  if (scanner.Take('/')) {
    month = first;
    day = scanner.Number();
    year = scanner.NumberAfter('/');
  } else {
    year = first;
    month = scanner.NumberAfter('-');
    day = scanner.NumberAfter('-');
  }
  // Asked first, since the calendar's types wrap larger numbers around.
  scanner.Require(year >= 1 && year <= 9999 && month <= 12 && day <= 31);
  const year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  // Turns away what the ranges above let through, such as month 0 or 30 February.
  scanner.Require(date.ok());
  DateTime moment{(sys_days(date).time_since_epoch().count() + UnixEpochDays) * TimeSpan::TicksPerDay, {}};
  if (scanner.AtEnd()) return moment;
  scanner.Require(scanner.Take('T') || scanner.Take(' '));
  moment.ticks += scanner.TimeOfDay();
  // ToString() puts a blank before the offset, the ISO form none.
  scanner.Take(' ');
  if (scanner.AtEnd() || scanner.Take('Z')) {
    scanner.Require(scanner.AtEnd());
    return moment;
  }
  const bool isWest = scanner.Take('-');
  scanner.Require(isWest || scanner.Take('+'));
  const std::int64_t offset = scanner.TimeOfDay();
  scanner.Require(scanner.AtEnd());
  // The ticks stay as the wall clock shows them: "13:05-05:00" keeps 13:05, and UtcTicks() makes
  // it 18:05.
  moment.utcOffset = {isWest ? -offset : offset};
  return moment;
}

const ValueType& Describe<TimeSpan>::Type() {
  // Made on first use, so it is ready even for other files' static initialisers.
  static const TimeTypeFor<TimeSpan> type;
  return type;
}

const ValueType& Describe<DateTime>::Type() {
  static const TimeTypeFor<DateTime> type;
  return type;
}

}  // namespace types
