/*
 * Writes a record of vectors, rotations and a colour to JSON through custom converters and reads
 * it back. Each value becomes a single JSON string, with parts joined by bars, or a hex code for
 * the colour. A second test feeds texts that do not have this form and expects a format error.
 */
#include "core/utils/storage/json_converters.h"

#include <gtest/gtest.h>

#include "io/json.h"

namespace {

using types::Quaternion;
using types::Vector2;
using types::Vector3;

// Has one member for each converter in the settings, so that one round trip passes through them
// all.
struct Pose {
  Vector2 offset;
  Vector3 position;
  Quaternion rotation;
  std::optional<Vector3> target;
  std::optional<Quaternion> turn;
  types::Color color;

  RECORD(Pose, (offset), (position), (rotation), (target), (turn), (color))
};

struct JsonConverters : testing::Test {
  io::JsonSettings settings{.converters = {
                                std::make_shared<MvUtils::Json::Vector2JsonConverter>(),
                                std::make_shared<MvUtils::Json::Vector3JsonConverter>(),
                                std::make_shared<MvUtils::Json::QuaternionJsonConverter>(),
                                std::make_shared<MvUtils::Json::NullableVector3JsonConverter>(),
                                std::make_shared<MvUtils::Json::NullableQuaternionJsonConverter>(),
                                std::make_shared<Core::Utils::ColorJsonConverter>(),
                            }};
};

TEST_F(JsonConverters, WriteOneTextForEachValue) {
  // The colour goes beyond its range on purpose: 2 is written as FF and -1 as 00, while 0.5 * 255
  // = 127.5 is rounded up to 128, hex 80. The rotation left empty is written as 0|0|0|1.
  const Pose pose{{0.1f, 1e10f}, {1, 0.5f, -2}, {}, Vector3{0, 0, 3}, {}, {0.5f, 2, -1, 1}};
  const std::string text = io::ToJson(pose, settings);
  EXPECT_EQ(text, R"({"offset":"0.1|1E+10","position":"1|0.5|-2","rotation":"0|0|0|1","target":"0|0|3",)"
                  R"("turn":null,"color":"#80FF00FF"})");

  const Pose read = io::FromJson<Pose>(text, settings);
  EXPECT_EQ(read.position, pose.position);
  EXPECT_EQ(read.rotation, pose.rotation);
  EXPECT_EQ(read.target, pose.target);
  EXPECT_EQ(read.turn, std::nullopt);
  // Colours do not come back exactly: 0.5 returns as 128 / 255, and the clamped parts stay
  // clamped.
  EXPECT_EQ(read.color, (types::Color{128 / 255.0f, 1, 0, 1}));
}

TEST_F(JsonConverters, RefuseWhatIsNotInTheirForm) {
  for (const char* broken : {R"({"position":"1|2"})", R"({"position":"1|2|x"})", R"({"position":5})",
                             R"({"target":"1"})", R"({"color":"red-ish"})"}) {
    EXPECT_THROW(io::FromJson<Pose>(broken, settings), types::FormatError) << broken;
  }
  // Too few parts are refused, but a surplus fourth one is ignored.
  EXPECT_EQ(io::FromJson<Pose>(R"({"position":"1|2|3|4"})", settings).position, (Vector3{1, 2, 3}));
}

}  // namespace
