#include <gtest/gtest.h>

#include "core/db/tables/environment.h"
#include "types/errors.h"

namespace {

using namespace Db::Environment;
using Vo::EWeatherStatusType;
using Vo::Temperature;

template <class Error>
std::string MessageOf(const auto& work) {
  try {
    work();
  } catch (const Error& error) {
    return error.what();
  }
  return "";
}

TEST(TemperatureTexts, AreADigitAndTheKind) {
  EXPECT_EQ(Temperature::Parse("3H"), (Temperature{3, EWeatherStatusType::Heat}));
  EXPECT_EQ(Temperature::Parse("0C").ToString(), "Multiplier: 0, WeatherStatusType: Cold");
  EXPECT_EQ(MessageOf<types::ArgumentError>([] { Temperature::Parse("3h"); }),
            "weatherStatusType should be C or H");
  EXPECT_EQ(MessageOf<types::ArgumentError>([] { Temperature::Parse("13C"); }),
            "Temperature string value should contain only 2 chars");
  EXPECT_THROW(Temperature::Parse("CC"), types::FormatError);
}

TEST(Temperatures, OwnTheirLowerBoundAlone) {
  Impls::TemperatureBase table;
  table.temperatures = {{"1C", 0, 10}, {"2H", 10, 20}};
  EXPECT_EQ(table.GetTemperatureByDegrees(0), (Temperature{1, EWeatherStatusType::Cold}));
  EXPECT_EQ(table.GetTemperatureByDegrees(9), (Temperature{1, EWeatherStatusType::Cold}));
  EXPECT_EQ(table.GetTemperatureByDegrees(10), (Temperature{2, EWeatherStatusType::Heat}));
  EXPECT_EQ(MessageOf<types::Error>([&] { table.GetTemperatureByDegrees(20); }),
            "[TemperatureBase] No temperature for degrees: 20");
}

TEST(ClimateTables, TellWhatTheyLack) {
  EXPECT_EQ(MessageOf<types::Error>([] { Impls::DayHourDegreesBase().GetDegreesByDayHour(24); }),
            "[TemperatureBase] No degrees for dayHour: 24");
  EXPECT_EQ(MessageOf<types::Error>([] { Impls::TemperatureDebuffBase().GetChangeValueById("hot"); }),
            "[TemperatureDebuffBase] No debuff in base: hot");
  EXPECT_EQ(MessageOf<types::Error>(
                [] { Db::Noise::Impls::NoiseSettingsBase().GetNoise(Db::Noise::ENoiseType::TV); }),
            "[NoiseSettingsBase] Can't find noise by action: TV");
  EXPECT_EQ(Impls::ClothingTemperatureBase().GetClothingTemperature(Db::EObjectType::Pants), std::nullopt);
}

}  // namespace
