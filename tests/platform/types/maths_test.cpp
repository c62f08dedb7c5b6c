/*
 * Pins down the conventions of the maths types: left-handed rotations in degrees, conversions that
 * saturate, and defined answers for awkward input such as zero vectors, crossed bounds or an empty
 * curve. The rotation tests also send angles through a quaternion and back, and the random test
 * runs two generators from one seed side by side.
 */
#include "types/maths.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "types/curves.h"
#include "types/random.h"

namespace {

using types::Quaternion;
using types::Vector2;
using types::Vector3;

TEST(Numbers, SaturateAndRoundHalfToEven) {
  EXPECT_EQ(types::Saturate(std::int64_t{INT32_MAX} + 1), INT32_MAX);
  EXPECT_EQ(types::Truncate(-2.9), -2);
  // Out-of-range values stop at the nearer end of int and NaN becomes 0, where a plain C++ cast of
  // these three inputs would be undefined.
  EXPECT_EQ(types::Truncate(std::numeric_limits<float>::max()), INT32_MAX);
  EXPECT_EQ(types::Truncate(-INFINITY), INT32_MIN);
  EXPECT_EQ(types::Truncate(NAN), 0);
  EXPECT_EQ(types::RoundToInt(127.5), 128);
  EXPECT_EQ(types::RoundToInt(-2.5), -2);
  EXPECT_EQ(types::CeilToInt(1.01), 2);
  // With the bounds crossed, the given value meets each bound but the result is not clamped again:
  // 5 is above 0 and becomes 0, while 0 is below 1 and becomes 1. Nested min and max calls would
  // fail one of the two checks.
  EXPECT_EQ(types::Clamp(5, 1, 0), 0);
  EXPECT_EQ(types::Clamp(0, 1, 0), 1);
  EXPECT_TRUE(types::Approximately(1, 1.0000001f));
  EXPECT_FALSE(types::Approximately(0, 1e-30f));
}

TEST(Rotations, TurnLeftHanded) {
  const auto turned = [](const Vector3& euler, const Vector3& vector) {
    return Quaternion::FromEuler(euler) * vector;
  };
  EXPECT_EQ(turned({0, 90, 0}, Vector3::Forward), Vector3::Right);
  EXPECT_EQ(turned({90, 0, 0}, Vector3::Forward), Vector3::Down);
  EXPECT_EQ(turned({0, 0, 90}, Vector3::Right), Vector3::Up);
  // Roll, then pitch, then yaw.
  EXPECT_EQ(Quaternion::FromEuler({20, 130, 40}), Quaternion::AngleAxis(130, Vector3::Up) *
                                                      Quaternion::AngleAxis(20, Vector3::Right) *
                                                      Quaternion::AngleAxis(40, Vector3::Forward));
}

TEST(Rotations, ReadBackTheAnglesThatWereWritten) {
  // At pitches of 90 and 270 degrees yaw and roll turn about the same axis, so many pairs describe
  // one rotation. The reading has to put the whole turn into yaw and leave roll at 0.
  for (const Vector3 euler :
       {Vector3{0, 0, 0}, {10, 200, 350}, {315, 90, 0}, {89.9f, 45, 30}, {270, 120, 0}, {90, 30, 0}}) {
    const Vector3 read = Quaternion::FromEuler(euler).ToEuler();
    EXPECT_NEAR(types::DeltaAngle(euler.x, read.x), 0, 1e-2) << euler.ToString();
    EXPECT_NEAR(types::DeltaAngle(euler.y, read.y), 0, 1e-2) << euler.ToString();
    EXPECT_NEAR(types::DeltaAngle(euler.z, read.z), 0, 1e-2) << euler.ToString();
    for (const float angle : {read.x, read.y, read.z}) EXPECT_TRUE(angle >= 0 && angle < 360);
  }
}

TEST(Rotations, DoNotDriftWhenOneAngleIsChangedEveryFrame) {
  Quaternion rotation = Quaternion::FromEuler({35, 0, 0});
  for (int frame = 0; frame < 20'000; ++frame) {
    Vector3 euler = rotation.ToEuler();
    euler.y += 1.7f;
    // Each frame converts to angles and back, so even a tiny one-sided error would add up over
    // 20,000 frames and show in the pitch or roll.
    rotation = Quaternion::FromEuler(euler);
  }
  EXPECT_NEAR(rotation.ToEuler().x, 35, 0.01);
  EXPECT_NEAR(types::DeltaAngle(0, rotation.ToEuler().z), 0, 0.01);
}

TEST(Rotations, LookAndTurnTowards) {
  const Vector3 direction = Vector3{1, -0.5f, 2}.Normalized();
  const Quaternion look = Quaternion::LookRotation(direction);
  EXPECT_EQ(look * Vector3::Forward, direction);
  EXPECT_NEAR((look * Vector3::Right).y, 0, 1e-6);
  // Looking along the up vector leaves the roll undetermined, yet the forward direction must still
  // come out right.
  EXPECT_EQ(Quaternion::LookRotation(Vector3::Up) * Vector3::Forward, Vector3::Up);
  EXPECT_EQ(Quaternion::LookRotation(Vector3::Right, Vector3::Right) * Vector3::Forward, Vector3::Right);
  EXPECT_EQ(Quaternion::LookRotation(Vector3::Zero), Quaternion::Identity);

  const Quaternion quarter = Quaternion::AngleAxis(90, Vector3::Up);
  EXPECT_EQ(types::Angle(quarter, quarter), 0);
  EXPECT_NEAR(types::Angle(Quaternion::Identity, quarter), 90, 1e-3);
  EXPECT_EQ(types::RotateTowards(Quaternion::Identity, quarter, 30), Quaternion::AngleAxis(30, Vector3::Up));
  EXPECT_EQ(types::RotateTowards(Quaternion::Identity, quarter, 100), quarter);
  EXPECT_EQ(types::Slerp(Quaternion::Identity, quarter, 2), quarter);
}

TEST(Angles, HaveSignAndRange) {
  EXPECT_NEAR(types::SignedAngle(Vector3::Forward, Vector3::Right, Vector3::Up), 90, 1e-4);
  EXPECT_NEAR(types::SignedAngle(Vector2{1, 0}, Vector2{0, 1}), 90, 1e-4);
  EXPECT_EQ(types::Angle(Vector3::Zero, Vector3::Up), 0);
  EXPECT_EQ(Vector3::Zero.Normalized(), Vector3::Zero);
  EXPECT_EQ(types::DeltaAngle(350, 10), 20);
  // Half a turn is reported as +180 in both directions, so -180 is not part of the range.
  EXPECT_EQ(types::DeltaAngle(0, 180), 180);
  EXPECT_EQ(types::DeltaAngle(180, 0), 180);
}

TEST(Shapes, KnowTheirEdges) {
  const auto box = types::Bounds::FromMinMax({0, 0, 0}, {2, 2, 2});
  EXPECT_TRUE(box.Contains({2, 0, 1}));
  const types::Rect rect{0, 0, 2, 2};
  EXPECT_TRUE(rect.Contains({0, 0}));
  // A Rect leaves out its far edge, whereas the Bounds above include theirs.
  EXPECT_FALSE(rect.Contains({2, 0}));
  const auto ground = types::Plane::Through({0, 1, 0}, Vector3::Up);
  // The ray starts at height 3 and the plane lies at height 1, which gives a distance of 2. Rays
  // that lead away or run parallel have no distance.
  EXPECT_EQ(ground.Meet({{0, 3, 0}, Vector3::Down}), 2);
  EXPECT_FALSE(ground.Meet({{0, 3, 0}, Vector3::Up}));
  EXPECT_FALSE(ground.Meet({{0, 3, 0}, Vector3::Right}));
}

TEST(Colors, ComeFromHtmlTexts) {
  EXPECT_EQ(types::Color::FromHtml("#FF0000FF"), types::Color::Red);
  EXPECT_EQ(types::Color::FromHtml("#0f0"), types::Color::Green);
  EXPECT_EQ(types::Color::FromHtml("#000000")->a, 1);
  // Of these only #FF00 is valid, as a short form with four digits. The text is compared as a
  // string_view because comparing the bare pointers would not compare characters.
  for (const char* text : {"", "FF0000", "#FF00", "#GG0000", "#-10000", "#FF00001"}) {
    EXPECT_EQ(types::Color::FromHtml(text).has_value(), std::string_view(text) == "#FF00") << text;
  }
}

TEST(Curves, PassThroughTheirKeys) {
  // The two facing tangents equal the slope between the keys, (5 - 1) / 2 = 2, so the curve is
  // straight there: at 0.5 it gives 1 + 2 * 0.5 = 2. Outside the keys the end values hold.
  const types::Curve line{{{0, 1, 0, 2}, {2, 5, 2, 0}}};
  for (const auto& [time, value] : {std::pair(-1.f, 1.f), {0, 1}, {0.5f, 2}, {2, 5}, {9, 5}}) {
    EXPECT_FLOAT_EQ(line.Evaluate(time), value);
  }
  EXPECT_EQ(types::Curve().Evaluate(1), 0);
  const types::Gradient gradient{{{0.5f, types::Color::Black}, {1, types::Color::White}}};
  EXPECT_EQ(gradient.Evaluate(0.75f), types::Color::Gray);
  EXPECT_EQ(gradient.Evaluate(0), types::Color::Black);
}

TEST(Random, KeepsItsRangesAndRepeatsItself) {
  types::Random random(7), same(7);
  int lowest = 9, highest = 0;
  for (int draw = 0; draw < 1'000; ++draw) {
    const int number = random.Range(2, 5);
    EXPECT_EQ(number, same.Range(2, 5));
    lowest = std::min(lowest, number);
    highest = std::max(highest, number);
    const float share = random.Range(-1.f, 1.f);
    EXPECT_TRUE(share >= -1 && share <= 1);
    EXPECT_LE(random.InsideUnitCircle().Length(), 1.0001f);
    // These calls replace the float Range and the circle draw above. They must use up as much of
    // the sequence, or the next integers would differ.
    same.Value();
    same.InsideUnitCircle();
  }
  EXPECT_EQ(lowest, 2);
  EXPECT_EQ(highest, 4);
  EXPECT_EQ(random.Range(3, 3), 3);
  EXPECT_EQ(random.Range(3, 1), 3);
}

}  // namespace
