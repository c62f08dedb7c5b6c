#pragma once

#include <concepts>
#include <source_location>
#include <string>
#include <string_view>
#include <utility>

#include "types/errors.h"
#include "types/value.h"

namespace runner {

// Ends a case, as any other error does.
class Failure : public types::Error {
 public:
  // The detail follows the message in the case's reason: where a check stands, or what a wait has seen.
  Failure(const std::string& message, std::string detail) : Error(message), detail_(std::move(detail)) {}

  const std::string& detail() const { return detail_; }

 private:
  std::string detail_;
};

// The checks of a case. One that does not hold raises a Failure that tells what was expected, what was found
// and where, after the message if there is one. The expected value comes first.
namespace Assert {

using Here = std::source_location;

namespace detail {

[[noreturn]] void Fail(std::string_view message, std::string_view expected, std::string_view found,
                       Here here);

// With all the digits that tell it from its neighbours.
std::string ExactText(float number);
std::string ExactText(double number);

template <class T>
std::string Shown(const T& value) {
  if constexpr (std::floating_point<T>)
    return ExactText(value);
  else if constexpr (std::integral<T> && !std::same_as<T, bool>)
    return std::to_string(value);
  else if constexpr (std::convertible_to<T, std::string_view>)
    return std::string("\"").append(value).append("\"");
  else if constexpr (requires { value.ToString(); })
    return value.ToString();
  else
    return types::TextOf(value);
}

// Counts compare by their values, whether they are signed or not.
template <class A, class B>
concept MixedIntegers = std::integral<A> && std::integral<B> && !std::same_as<A, B>;

template <class A, class B>
bool Equal(const A& left, const B& right) {
  if constexpr (MixedIntegers<A, B>)
    return std::cmp_equal(left, right);
  else
    return left == right;
}

template <class A, class B>
bool Less(const A& left, const B& right) {
  if constexpr (MixedIntegers<A, B>)
    return std::cmp_less(left, right);
  else
    return left < right;
}

}  // namespace detail

void IsTrue(bool condition, std::string_view message = {}, Here here = Here::current());
void IsFalse(bool condition, std::string_view message = {}, Here here = Here::current());

// For pointers, handles and optionals.
void IsNull(const auto& value, std::string_view message = {}, Here here = Here::current()) {
  if (value) detail::Fail(message, "nothing", "something", here);
}
void IsNotNull(const auto& value, std::string_view message = {}, Here here = Here::current()) {
  if (!value) detail::Fail(message, "something", "nothing", here);
}

void AreEqual(const auto& expected, const auto& actual, std::string_view message = {},
              Here here = Here::current()) {
  if (!detail::Equal(expected, actual))
    detail::Fail(message, detail::Shown(expected), detail::Shown(actual), here);
}
void AreNotEqual(const auto& unexpected, const auto& actual, std::string_view message = {},
                 Here here = Here::current()) {
  if (detail::Equal(unexpected, actual))
    detail::Fail(message, detail::Shown(unexpected).insert(0, "other than "), detail::Shown(actual), here);
}

// As types::Approximately compares them: to a millionth.
void AreApproximatelyEqual(float expected, float actual, std::string_view message = {},
                           Here here = Here::current());
void AreNotApproximatelyEqual(float unexpected, float actual, std::string_view message = {},
                              Here here = Here::current());
// They differ by the tolerance at most.
void AreWithin(float expected, float actual, float tolerance, std::string_view message = {},
               Here here = Here::current());

// These read as they are written: Less(health, 60).
void Less(const auto& actual, const auto& bound, std::string_view message = {}, Here here = Here::current()) {
  if (!detail::Less(actual, bound))
    detail::Fail(message, detail::Shown(bound).insert(0, "less than "), detail::Shown(actual), here);
}
void Greater(const auto& actual, const auto& bound, std::string_view message = {},
             Here here = Here::current()) {
  if (!detail::Less(bound, actual))
    detail::Fail(message, detail::Shown(bound).insert(0, "more than "), detail::Shown(actual), here);
}
void GreaterOrEqual(const auto& actual, const auto& bound, std::string_view message = {},
                    Here here = Here::current()) {
  if (!detail::Less(bound, actual) && !detail::Equal(bound, actual))
    detail::Fail(message, detail::Shown(bound).insert(0, "at least "), detail::Shown(actual), here);
}

}  // namespace Assert
}  // namespace runner
