/*
 * Runs each comparison operator with a left value below, equal to and above the right value 5.
 */
#include "core/values/boolean_operators.h"

#include <gtest/gtest.h>

#include "types/errors.h"

namespace {

using namespace Core::Utils::BooleanOperators;

TEST(BooleanOperators, CompareAsTheirNamesSay) {
  using Type = BooleanOperatorType;
  const struct {
    Type type;
    bool less, equal, greater;
  } cases[] = {
      {Type::Equal, false, true, false},          {Type::GreaterThen, false, false, true},
      {Type::LessThen, true, false, false},       {Type::GreaterOrEqualThen, false, true, true},
      {Type::LessOrEqualThen, true, true, false},
  };
  for (const auto& expected : cases) {
    EXPECT_EQ(Check(expected.type, 4, 5), expected.less);
    EXPECT_EQ(Check(expected.type, 5, 5), expected.equal);
    EXPECT_EQ(Check(expected.type, 6, 5), expected.greater);
  }
  // A value outside the five operators must throw rather than give a result.
  EXPECT_THROW(Check(Type{9}, 1, 2), types::ArgumentOutOfRangeError);
  // The literal rounds to the next float above 1, about 0.00000012 away, so unequal floats still
  // count as equal, while a gap of 0.0001 does not.
  EXPECT_TRUE(Impl::EqualOperator().Check(1.0f, 1.0000001f));
  EXPECT_FALSE(Impl::EqualOperator().Check(1.0f, 1.0001f));
}

}  // namespace
