/*
 * Holds the checks that need no template. Those that do not hold end in Fail, which throws. The
 * caller's place is passed on at each call, as the default argument would otherwise name a line in
 * here.
 */
#include "runner/checks.h"

#include <fmt/format.h>

#include <cmath>

#include "types/numbers.h"

namespace runner::Assert {

using detail::ExactText;
using detail::Fail;

void detail::Fail(std::string_view message, std::string_view expected, std::string_view found, Here here) {
  const std::string_view path = here.file_name();
  // For a path without a slash, rfind gives npos, and adding 1 wraps to 0: the whole path is kept.
  throw Failure(
      fmt::format("{}{}Expected {} but found {}", message, message.empty() ? "" : ": ", expected, found),
      fmt::format("checked at {}:{}", path.substr(path.rfind('/') + 1), here.line()));
}

// The shortest text that reads back as the same float: 0.1f gives "0.1", where widening to double
// first would give 0.10000000149011612.
std::string detail::ExactText(float number) { return fmt::to_string(number); }
std::string detail::ExactText(double number) { return fmt::to_string(number); }

void IsTrue(bool condition, std::string_view message, Here here) { AreEqual(true, condition, message, here); }

void IsFalse(bool condition, std::string_view message, Here here) {
  AreEqual(false, condition, message, here);
}

void AreApproximatelyEqual(float expected, float actual, std::string_view message, Here here) {
  if (!types::Approximately(expected, actual))
    Fail(message, fmt::format("about {}", expected), ExactText(actual), here);
}

void AreNotApproximatelyEqual(float unexpected, float actual, std::string_view message, Here here) {
  if (types::Approximately(unexpected, actual))
    Fail(message, fmt::format("other than about {}", unexpected), ExactText(actual), here);
}

void AreWithin(float expected, float actual, float tolerance, std::string_view message, Here here) {
  // Negated rather than written with >, so that a NaN, for which every such comparison is false,
  // fails the check.
  if (!(std::abs(expected - actual) <= tolerance))
    Fail(message, fmt::format("{} within {}", expected, tolerance), ExactText(actual), here);
}

}  // namespace runner::Assert
