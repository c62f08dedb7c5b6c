#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "types/value.h"

namespace types {

// Letters compare in the invariant culture.
bool EqualsIgnoreCase(std::string_view left, std::string_view right);
int CompareIgnoreCase(std::string_view left, std::string_view right);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// At most 7 significant digits for floats and 15 for doubles, a point as separator, an exponent when very
// large or very small.
std::string NumberText(float number);
std::string NumberText(double number);
// The same as people write it who speak that language, which may mean a comma for the point.
std::string NumberText(float number, std::string_view language);

// With a format as it stands behind the colon in "{0:00}": D, F or G with a number of digits, or a pattern
// of 0, # and a point. Halves go to the even neighbour. Any other format is a FormatError.
std::string FormatNumber(std::int64_t number, std::string_view format);
std::string FormatNumber(double number, std::string_view format);

// The whole text as a number, blanks around it left out; a text that is none, or one that the type cannot
// hold, is a FormatError.
std::int64_t ParseInteger(std::string_view text);
int ParseInt(std::string_view text);
float ParseFloat(std::string_view text);
// Hexadecimal digits alone, or nothing.
std::optional<std::uint32_t> ParseHex(std::string_view digits);

// For a part of a URL: all bytes but letters, digits and "-_.~" as "%XX", blanks too.
std::string EscapeUrl(std::string_view text);

std::vector<std::string_view> Split(std::string_view text, char separator);

// Fills "{0}", "{1:00}", "{0:D}", "{0:F0}" and the like from the arguments. "{{" and "}}" stand for single
// braces. A missing argument or a broken brace is a FormatError.
std::string FormatValues(std::string_view format, std::span<const Value> arguments);

template <class... A>
std::string Format(std::string_view format, const A&... arguments) {
  const Value values[] = {Value(arguments)..., Value()};
  return FormatValues(format, std::span(values, sizeof...(A)));
}

}  // namespace types
