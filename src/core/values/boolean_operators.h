#pragma once

#include "types/enums.h"

// Comparisons that configuration chooses.
namespace Core::Utils::BooleanOperators {

ENUM(BooleanOperatorType, (Equal, 0), (GreaterThen, 1), (LessThen, 2), (GreaterOrEqualThen, 3),
     (LessOrEqualThen, 4))

// The game itself does not use this.
struct IBooleanOperator {
  virtual ~IBooleanOperator() = default;
  virtual BooleanOperatorType Type() const = 0;
  virtual bool Check(int a, int b) const = 0;
  // Numbers are equal when only rounding sets them apart.
  virtual bool Check(float a, float b) const = 0;
};

inline namespace BooleanOperatorsExtensions {
// An ArgumentOutOfRangeError where the type is no member.
bool Check(BooleanOperatorType type, int a, int b);
}  // namespace BooleanOperatorsExtensions

namespace Impl {

template <BooleanOperatorType type>
class Operator final : public IBooleanOperator {
 public:
  BooleanOperatorType Type() const override { return type; }
  bool Check(int a, int b) const override;
  bool Check(float a, float b) const override;
};

using EqualOperator = Operator<BooleanOperatorType::Equal>;
using GreaterThenOperator = Operator<BooleanOperatorType::GreaterThen>;
using LessThenOperator = Operator<BooleanOperatorType::LessThen>;
using GreaterOrEqualThenOperator = Operator<BooleanOperatorType::GreaterOrEqualThen>;
using LessOrEqualThenOperator = Operator<BooleanOperatorType::LessOrEqualThen>;

}  // namespace Impl

}  // namespace Core::Utils::BooleanOperators
