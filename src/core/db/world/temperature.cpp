/*
 * Turns a two-character text into a temperature: "2C" gives multiplier 2 and Cold, "0H" gives 0
 * and Heat.
 */
#include "core/db/world/temperature.h"

#include "types/errors.h"

namespace Db::Environment::Vo {

Temperature Temperature::Parse(std::string_view text) {
  // Comes first so that text[0] and text[1] exist below, even for empty text.
  if (text.size() != 2) throw types::ArgumentError("Temperature string value should contain only 2 chars");
  if (text[0] < '0' || text[0] > '9')
    throw types::FormatError("No number: " + std::string(text.substr(0, 1)));
  if (text[1] != 'C' && text[1] != 'H') throw types::ArgumentError("weatherStatusType should be C or H");
  return {text[0] - '0', text[1] == 'C' ? EWeatherStatusType::Cold : EWeatherStatusType::Heat};
}

}  // namespace Db::Environment::Vo
