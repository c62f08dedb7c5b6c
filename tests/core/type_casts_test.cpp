/*
 * Checks which loosely typed values may pass into a target whose type is known only at run time.
 * IsCastableFrom merely answers the question, while TryAssign also writes through a pointer that
 * must match the given type, and leaves the target as it was when it returns false.
 */
#include "core/values/type_casts.h"

#include <gtest/gtest.h>

#include "engine/canvas/widgets.h"
#include "engine/device/device.h"

namespace {

using Core::Utils::ImplicitConversion;
using Core::Utils::AdditionalTypeExtensions::TryAssign;
using types::Value;
using types::ValueTypeOf;

template <class To>
bool IsCastableFrom(const Value& value) {
  return Core::Utils::AdditionalTypeExtensions::IsCastableFrom(ValueTypeOf<To>(), value);
}

// The operator is explicit, so C++ would not convert silently; the attribute is what declares the
// conversion to the casting code.
struct Coins {
  int count = 0;
  explicit operator int() const { return count; }

  RECORD(Coins, (count))
  RECORD_ATTRIBUTES(ImplicitConversion::Of<Coins, int>())
};

TEST(TypeCasts, WidenNumbersWithoutLoss) {
  EXPECT_TRUE(IsCastableFrom<std::int64_t>(1));
  EXPECT_FALSE(IsCastableFrom<int>(std::int64_t{1}));
  // Losing nothing is not enough: this pair is refused although each int8 fits an int16, and a
  // bool does not pass for a number.
  EXPECT_FALSE(IsCastableFrom<std::int16_t>(std::int8_t{1}));
  EXPECT_FALSE(IsCastableFrom<int>(true));

  double number = 0;
  EXPECT_TRUE(TryAssign(ValueTypeOf<double>(), &number, 7));
  EXPECT_EQ(number, 7);
  // 2^63 is too large for a signed 64-bit integer but exact as a double, so a detour through a
  // signed type would show up as a wrong value.
  EXPECT_TRUE(TryAssign(ValueTypeOf<double>(), &number, std::uint64_t{1} << 63));
  EXPECT_EQ(number, 9223372036854775808.0);
  EXPECT_TRUE(TryAssign(ValueTypeOf<double>(), &number, 0.5f));
  EXPECT_EQ(number, 0.5);
  // Text is not parsed, and the number keeps its 0.5.
  EXPECT_FALSE(TryAssign(ValueTypeOf<double>(), &number, "1"));
  EXPECT_EQ(number, 0.5);
}

TEST(TypeCasts, GiveNothingOnlyWhereThereMayBeNone) {
  // Empty braces make a value that holds nothing: a handle or an optional can take it, a plain int
  // cannot.
  EXPECT_TRUE(IsCastableFrom<engine::Handle<engine::Text>>({}));
  EXPECT_FALSE(IsCastableFrom<int>({}));
  std::optional<int> number = 3;
  EXPECT_TRUE(TryAssign(ValueTypeOf<std::optional<int>>(), &number, {}));
  EXPECT_EQ(number, std::nullopt);
  EXPECT_TRUE(TryAssign(ValueTypeOf<std::optional<int>>(), &number, 4));
  EXPECT_EQ(number, 4);
}

TEST(TypeCasts, FollowClassesAndDeclaredConversions) {
  engine::Device device;
  const engine::Handle<engine::Text> label(&engine::SceneObject::Create()->Add<engine::Text>());
  engine::Handle<engine::Component> component;
  EXPECT_TRUE(TryAssign(ValueTypeOf<engine::Handle<engine::Component>>(), &component, label));
  EXPECT_EQ(component.Get(), label.Get());
  // A Text passes as its base Component but not as a Slider, a different class.
  EXPECT_FALSE(IsCastableFrom<engine::Handle<engine::Slider>>(label));
  EXPECT_FALSE(IsCastableFrom<engine::Handle<engine::Text>>(5));

  int count = 0;
  EXPECT_TRUE(TryAssign(ValueTypeOf<int>(), &count, Coins{12}));
  EXPECT_EQ(count, 12);
  // The declared conversion runs one way, from Coins to int.
  EXPECT_FALSE(IsCastableFrom<Coins>(12));
}

}  // namespace
