/*
 * Converts letter case, turns numbers into text and back, splits and escapes text and fills
 * placeholders, without regard to the process locale. FormatNumber chooses by the first letter of
 * the format and hands what it does not know to FormatByPattern, which throws on anything but 0, #
 * and a point. Integers take the path for doubles unless the format is empty, D or G. FormatValues
 * passes the text behind a placeholder's colon to the argument's own ToText.
 */
#include "types/text.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cmath>
#include <cwctype>
#include <limits>

#include "types/errors.h"
#include "types/trim.h"

namespace types {
namespace {

char Lower(char letter) { return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter; }
char Upper(char letter) { return letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 32) : letter; }

// UTF-8 gives the letters beyond ASCII that have two cases two bytes: Latin, Greek, Cyrillic, Armenian.
template <class Ascii, class Wide>
std::string Convert(std::string_view text, Ascii ascii, Wide wide) {
  static const locale_t invariant = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  std::string converted(text);
  // Bytes of longer sequences match neither test and stay as they are. The length in bytes does
  // not change, which EqualsIgnoreCase relies on when it compares sizes first.
  for (std::size_t at = 0; at < converted.size(); ++at) {
    const auto first = static_cast<unsigned char>(converted[at]);
    if (first < 0x80) converted[at] = ascii(converted[at]);
    if ((first & 0xe0) != 0xc0 || at + 1 == converted.size()) continue;
    // Joins five bits of the first byte with six of the second: C3 A9 gives E9, whose upper case
    // C9 is written back as C3 89.
    const auto letter = static_cast<wint_t>((first & 0x1f) << 6 | (converted[at + 1] & 0x3f));
    const wint_t other = wide(letter, invariant);
    // A partner outside this range needs one or three bytes and would not fit in place, so such a
    // letter is left alone.
    if (other >= 0x80 && other < 0x800) {
      converted[at] = static_cast<char>(0xc0 | other >> 6);
      converted[at + 1] = static_cast<char>(0x80 | (other & 0x3f));
    }
    // Steps over the second byte, which has been dealt with together with the first.
    ++at;
  }
  return converted;
}

template <class N>
std::string GeneralText(N number, int digits) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
  return fmt::format("{:.{}G}", number + 0, digits);  // adding 0 takes the sign off a negative zero
}

template <class N>
N ParseNumber(std::string_view text) {
  std::string_view digits = Trim(text);
  // from_chars takes a minus but no plus. The plus of "+-5" stays, so that the text is refused
  // instead of read as -5.
  if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
  N number{};
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  // from_chars stops quietly at the first character it cannot use, so "12x" is caught only by
  // comparing the end.
  if (error != std::errc() || end != digits.data() + digits.size() || digits.empty()) {
    throw FormatError("'" + std::string(text) + "' is no valid number.");
  }
  return number;
}

[[noreturn]] void ThrowUnknownFormat(std::string_view format) {
  throw FormatError("The number format '" + std::string(format) + "' is unknown.");
}

// The digits behind a format's letter, or nothing.
std::optional<int> DigitsOf(std::string_view format) {
  // A lone letter leaves the default to the caller, while "F0" really asks for 0 digits.
  if (format.size() == 1) return std::nullopt;
  int digits = 0;
  const auto [end, error] = std::from_chars(format.data() + 1, format.data() + format.size(), digits);
  if (error != std::errc() || end != format.data() + format.size() || digits < 0 || digits > 99) {
    ThrowUnknownFormat(format);
  }
  return digits;
}

// What was rounded to zero has no sign.
std::string WithSignOf(double number, const std::string& digits) {
  // Looks at the digits after rounding: -0.004 with two decimals has become "0.00" and loses its
  // minus. An empty text, as "#" makes of 0, counts as zero too.
  const bool isZero = digits.find_first_not_of("0.") == std::string::npos;
  return number < 0 && !isZero ? "-" + digits : digits;
}

// "00", "0.0#": the digits before and behind the point that are always shown, and those shown when needed.
std::string FormatByPattern(double number, std::string_view pattern) {
  if (pattern.find_first_not_of("0#.") != std::string_view::npos) ThrowUnknownFormat(pattern);
  // Without a point the whole pattern stands before it and the fraction is empty.
  const std::size_t point = std::min(pattern.find('.'), pattern.size());
  const std::string_view whole = pattern.substr(0, point);
  const std::string_view fraction = pattern.substr(std::min(point + 1, pattern.size()));
  if (fraction.find('.') != std::string_view::npos) ThrowUnknownFormat(pattern);
  // Rounds to the most decimals the pattern allows; zeros that are not required go afterwards.
  // With "0.0#", 2.5 becomes "2.50" and then "2.5".
  std::string text = fmt::format("{:.{}f}", std::abs(number), fraction.size());
  const auto required = static_cast<std::size_t>(std::ranges::count(fraction, '0'));
  // Runs at most once for each optional decimal, so the zeros of a whole number such as 10 are not
  // touched.
  for (std::size_t shown = fraction.size(); shown > required && text.back() == '0'; --shown) text.pop_back();
  // With "0.##", 3 has shrunk from "3.00" to "3." by now.
  if (text.back() == '.') text.pop_back();
  const std::size_t digits = std::min(text.find('.'), text.size());
  const auto wanted = static_cast<std::size_t>(std::ranges::count(whole, '0'));
  // Pads the whole part only: 7 with "00" gives "07".
  if (digits < wanted) text.insert(0, wanted - digits, '0');
  // A pattern without a 0 before the point shows no leading zero: 0.5 with "#.##" gives ".5".
  if (wanted == 0 && text.starts_with('0')) text.erase(0, 1);
  return WithSignOf(number, text);
}

}  // namespace

int CompareIgnoreCase(std::string_view left, std::string_view right) {
  // Compares the converted bytes, so letters beyond ASCII sort by code point and not by the
  // alphabet of a language.
  return ToUpper(left).compare(ToUpper(right));
}

bool EqualsIgnoreCase(std::string_view left, std::string_view right) {
  return left.size() == right.size() && CompareIgnoreCase(left, right) == 0;
}

std::string ToLower(std::string_view text) { return Convert(text, Lower, ::towlower_l); }
std::string ToUpper(std::string_view text) { return Convert(text, Upper, ::towupper_l); }

std::string NumberText(float number) { return GeneralText(number, 7); }
std::string NumberText(double number) { return GeneralText(number, 15); }

std::string NumberText(float number, std::string_view language) {
  static constexpr std::string_view withPoint[] = {"en", "ja", "ko", "zh", "th", "he", "hi", "ms"};
  std::string text = NumberText(number);
  // Only the first two letters count, so "en-US" keeps the point; an empty or unlisted language
  // gets the comma.
  if (std::ranges::count(withPoint, language.substr(0, 2)) == 0) std::ranges::replace(text, '.', ',');
  return text;
}

std::string FormatNumber(std::int64_t number, std::string_view format) {
  if (format.empty()) return std::to_string(number);
  switch (Upper(format.front())) {
    case 'D': {
      const int digits = DigitsOf(format).value_or(1);
      // The width includes the minus, so a negative number gets one place more: -5 with "D3" gives
      // "-005".
      return fmt::format("{:0{}}", number, digits + (number < 0));
    }
    case 'G':
      return std::to_string(number);
    default:
      return FormatNumber(static_cast<double>(number), format);
  }
}

std::string FormatNumber(double number, std::string_view format) {
  // Infinities and NaN come out as words whatever the format says, and the format is not checked
  // for them.
  if (format.empty() || !std::isfinite(number)) return NumberText(number);
  switch (Upper(format.front())) {
    case 'F':
      // The sign is left off while rounding, so that WithSignOf can decide on it from the finished
      // digits.
      return WithSignOf(number, fmt::format("{:.{}f}", std::abs(number), DigitsOf(format).value_or(2)));
    case 'G':
      return GeneralText(number, DigitsOf(format).value_or(15));
    default:
      return FormatByPattern(number, format);
  }
}

std::int64_t ParseInteger(std::string_view text) { return ParseNumber<std::int64_t>(text); }
int ParseInt(std::string_view text) { return ParseNumber<int>(text); }
float ParseFloat(std::string_view text) { return ParseNumber<float>(text); }

std::optional<std::uint32_t> ParseHex(std::string_view digits) {
  std::uint32_t number = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, 16);
  // A prefix fails here: "0x1f" stops at the x. Values beyond 32 bits and empty texts come back as
  // errors.
  if (error != std::errc() || end != digits.data() + digits.size()) return std::nullopt;
  return number;
}

// The parts are views into the text, which must outlive them. Empty parts are kept: "a,,b" gives
// three, and an empty text gives one.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (std::size_t end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
    parts.push_back(text.substr(0, end));
    text.remove_prefix(end + 1);
  }
  parts.push_back(text);
  return parts;
}

// Letters beyond ASCII are escaped byte by byte: C3 A9 becomes "%C3%A9".
std::string EscapeUrl(std::string_view text) {
  std::string escaped;
  for (const char letter : text) {
    const bool isPlain = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
                         (letter >= '0' && letter <= '9') ||
                         std::string_view("-_.~").find(letter) != std::string_view::npos;
    if (isPlain)
      escaped += letter;
    else
      escaped += fmt::format("%{:02X}", static_cast<unsigned char>(letter));
  }
  return escaped;
}

std::string FormatValues(std::string_view format, std::span<const Value> arguments) {
  const auto fail = [&](std::string_view reason) -> void {
    throw FormatError(fmt::format("The format text \"{}\" {}.", format, reason));
  };
  std::string text;
  for (std::size_t at = 0; at < format.size(); ++at) {
    const char letter = format[at];
    if (letter != '{' && letter != '}') {
      text += letter;
      continue;
    }
    // Doubled braces must be tested before placeholders, or "{{0}}" would be filled instead of
    // giving "{0}".
    if (at + 1 < format.size() && format[at + 1] == letter) {
      text += letter;
      ++at;
      continue;
    }
    const std::size_t end = format.find('}', at);
    // A single closing brace finds itself as the end, hence the separate test for it.
    if (letter == '}' || end == std::string_view::npos) fail("has a brace without its partner");
    const std::string_view hole = format.substr(at + 1, end - at - 1);
    std::size_t index = 0;
    const auto [stop, error] = std::from_chars(hole.data(), hole.data() + hole.size(), index);
    // For "1:00" the index is 1 and the rest ":00", of which ToText gets "00"; without a colon it
    // gets an empty format.
    const std::string_view rest = hole.substr(stop - hole.data());
    if (error != std::errc() || (!rest.empty() && rest.front() != ':'))
      fail("has a placeholder without a number");
    if (index >= arguments.size()) fail("asks for more arguments than there are");
    text += arguments[index].ToText(rest.substr(std::min<std::size_t>(rest.size(), 1)));
    // The loop's own step then moves past the closing brace.
    at = end;
  }
  return text;
}

}  // namespace types
