/*
 * Checks how two values from the game's tables are read, compared and printed.
 */
#include <gtest/gtest.h>

#include "core/db/reward.h"
#include "core/db/temperature.h"
#include "types/errors.h"

namespace {

using Db::Environment::Vo::EWeatherStatusType;
using Db::Environment::Vo::Temperature;
using Db::Reward::ERewardType;
using Db::Reward::RewardVo;

TEST(Temperature, ReadsADigitAndALetter) {
  EXPECT_EQ(Temperature::Parse("2C"), (Temperature{2, EWeatherStatusType::Cold}));
  EXPECT_EQ(Temperature::Parse("3H").ToString(), "Multiplier: 3, WeatherStatusType: Heat");

  // Returns the message of an ArgumentError, or an empty string if parsing succeeds; other errors
  // pass through.
  const auto complaint = [](const char* text) -> std::string {
    try {
      Temperature::Parse(text);
    } catch (const types::ArgumentError& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(complaint("13C"), "Temperature string value should contain only 2 chars");
  // The letter must be a capital: a small h is refused.
  EXPECT_EQ(complaint("3h"), "weatherStatusType should be C or H");
  EXPECT_THROW(Temperature::Parse("xC"), types::FormatError);
}

TEST(RewardVo, ComparesAndPrintsAllItsFields) {
  const RewardVo wood(ERewardType::Object, Db::EObjectType::Wood, 3);
  const RewardVo stone(ERewardType::Object, Db::EObjectType::Stone, 3);
  EXPECT_NE(wood, stone);
  // Unequal values may share a hash; the rule is only that equal ones must. These two differ in
  // the object alone, so a hashed set has to tell them apart by comparison.
  EXPECT_EQ(std::hash<RewardVo>()(wood), std::hash<RewardVo>()(stone));
  EXPECT_EQ(wood.ToString(), "RewardType: Object, ObjectType: Wood, Amount: 3");
}

}  // namespace
