#pragma once

#include <string>
#include <string_view>

#include "core/values/environment.h"
#include "types/record.h"

namespace Db::Environment::Vo {

struct Temperature {
  std::int32_t Multiplier = 0;
  EWeatherStatusType WeatherStatusType{};

  // Reads the two characters that the tables hold: a digit, then C for cold or H for heat.
  static Temperature Parse(std::string_view text);
  std::string ToString() const { return types::FieldsText(*this); }
  friend bool operator==(const Temperature&, const Temperature&) = default;

  RECORD(Temperature, (Multiplier), (WeatherStatusType))
};

}  // namespace Db::Environment::Vo
