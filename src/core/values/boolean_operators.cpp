/*
 * Carries out a comparison that an enum value picks. The free Check and the Operator classes share
 * the one Compare template, which leaves equality to IsEqual, so that ints are compared exactly
 * and floats approximately.
 */
#include "core/values/boolean_operators.h"

#include "types/errors.h"
#include "types/numbers.h"

namespace Core::Utils::BooleanOperators {
namespace {

bool IsEqual(int a, int b) { return a == b; }
bool IsEqual(float a, float b) { return types::Approximately(a, b); }

template <class Number>
bool Compare(BooleanOperatorType type, Number a, Number b) {
  switch (type) {
    case BooleanOperatorType::Equal:
      return IsEqual(a, b);
    case BooleanOperatorType::GreaterThen:
      // The order comparisons are exact for floats too; the tolerance belongs to Equal alone.
      return a > b;
    case BooleanOperatorType::LessThen:
      return a < b;
    case BooleanOperatorType::GreaterOrEqualThen:
      return a >= b;
    case BooleanOperatorType::LessOrEqualThen:
      return a <= b;
  }
  // Reached when a number that names no member was cast to the enum.
  throw types::ArgumentOutOfRangeError("type", types::EnumName(type), "There is no such comparison");
}

}  // namespace

bool BooleanOperatorsExtensions::Check(BooleanOperatorType type, int a, int b) { return Compare(type, a, b); }

namespace Impl {

template <BooleanOperatorType type>
bool Operator<type>::Check(int a, int b) const {
  return Compare(type, a, b);
}

template <BooleanOperatorType type>
bool Operator<type>::Check(float a, float b) const {
  return Compare(type, a, b);
}

// The bodies of Check stand in this source file, so other files can link only to the operators
// instantiated here. A new member of the enum needs its line as well.
template class Operator<BooleanOperatorType::Equal>;
template class Operator<BooleanOperatorType::GreaterThen>;
template class Operator<BooleanOperatorType::LessThen>;
template class Operator<BooleanOperatorType::GreaterOrEqualThen>;
template class Operator<BooleanOperatorType::LessOrEqualThen>;

}  // namespace Impl

}  // namespace Core::Utils::BooleanOperators
