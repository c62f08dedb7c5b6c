#pragma once

#include <span>
#include <string>
#include <string_view>

#include "types/value.h"

namespace types {

// Letters compare in the invariant culture.
bool EqualsIgnoreCase(std::string_view left, std::string_view right);
int CompareIgnoreCase(std::string_view left, std::string_view right);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// At most 7 significant digits for floats and 15 for doubles, a point as separator, an exponent when very large or
// very small.
std::string NumberText(float number);
std::string NumberText(double number);

// Fills "{0}", "{1:00}", "{0:D}", "{0:F0}" and the like from the arguments. "{{" and "}}" stand for single braces.
// A missing argument or a broken brace is a FormatError.
std::string FormatValues(std::string_view format, std::span<const Value> arguments);

template <class... A>
std::string Format(std::string_view format, const A&... arguments) {
  const Value values[] = {Value(arguments)..., Value()};
  return FormatValues(format, std::span(values, sizeof...(A)));
}

}  // namespace types
