/*
 * Checks how the climate tables read temperature texts, where their ranges begin and end, and what
 * they answer for a missing key. The tables are built in the tests, so the results do not depend
 * on the shipped content.
 */
#include <gtest/gtest.h>

#include "core/db/tables/environment.h"
#include "raises.h"

namespace {

using namespace Db::Environment;
using Vo::EWeatherStatusType;
using Vo::Temperature;

TEST(TemperatureTexts, AreADigitAndTheKind) {
  EXPECT_EQ(Temperature::Parse("3H"), (Temperature{3, EWeatherStatusType::Heat}));
  EXPECT_EQ(Temperature::Parse("0C").ToString(), "Multiplier: 0, WeatherStatusType: Cold");
  // The kind is case-sensitive.
  EXPECT_THAT([] { Temperature::Parse("3h"); },
              Raises<types::ArgumentError>("weatherStatusType should be C or H"));
  // The length is fixed at two characters, so a multiplier has a single digit.
  EXPECT_THAT([] { Temperature::Parse("13C"); },
              Raises<types::ArgumentError>("Temperature string value should contain only 2 chars"));
  // Length and kind are fine here, so it is the missing digit that raises the different error
  // type.
  EXPECT_THROW(Temperature::Parse("CC"), types::FormatError);
}

TEST(Temperatures, OwnTheirLowerBoundAlone) {
  Impls::TemperatureBase table;
  // The ranges share the bound 10, which belongs to the second row alone. The upper bound 20
  // belongs to no row and throws.
  table.temperatures = {{"1C", 0, 10}, {"2H", 10, 20}};
  EXPECT_EQ(table.GetTemperatureByDegrees(0), (Temperature{1, EWeatherStatusType::Cold}));
  EXPECT_EQ(table.GetTemperatureByDegrees(9), (Temperature{1, EWeatherStatusType::Cold}));
  EXPECT_EQ(table.GetTemperatureByDegrees(10), (Temperature{2, EWeatherStatusType::Heat}));
  EXPECT_THAT([&] { table.GetTemperatureByDegrees(20); },
              Raises("[TemperatureBase] No temperature for degrees: 20"));
}

TEST(ClimateTables, TellWhatTheyLack) {
  // The tables are empty, so any key is missing and the message must name it.
  EXPECT_THAT([] { Impls::DayHourDegreesBase().GetDegreesByDayHour(24); },
              Raises("[TemperatureBase] No degrees for dayHour: 24"));
  EXPECT_THAT([] { Impls::TemperatureDebuffBase().GetChangeValueById("hot"); },
              Raises("[TemperatureDebuffBase] No debuff in base: hot"));
  EXPECT_THAT([] { Db::Noise::Impls::NoiseSettingsBase().GetNoise(Db::Noise::ENoiseType::TV); },
              Raises("[NoiseSettingsBase] Can't find noise by action: TV"));
  // Missing clothing is an ordinary answer and not an error, unlike the lookups above.
  EXPECT_EQ(Impls::ClothingTemperatureBase().GetClothingTemperature(Db::EObjectType::Pants), std::nullopt);
}

}  // namespace
