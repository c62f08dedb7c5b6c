/*
 * Looks up temperatures, debuffs and noises in loaded lists. Most keys must match exactly, while
 * degrees are matched against ranges.
 */
#include "core/db/tables/environment.h"

#include "core/db/find.h"

namespace Db::Environment::Impls {

Vo::Temperature TemperatureBase::GetTemperatureByDegrees(int degrees) const {
  for (const TemperatureValue& value : temperatures) {
    // The lower bound is included and the upper is not: with ranges 0 to 10 and 10 to 20, 10
    // degrees falls in the second. If ranges overlap, the earlier row wins.
    if (value.degreesMin <= degrees && degrees < value.degreesMax) return Vo::Temperature::Parse(value.val);
  }
  throw types::Error("[TemperatureBase] No temperature for degrees: " + std::to_string(degrees));
}

int DayHourDegreesBase::GetDegreesByDayHour(int hour) const {
  return Get(hours, &DayHourDegrees::dayHour, hour, "[TemperatureBase] No degrees for dayHour: ").degrees;
}

std::optional<Vo::Temperature> ClothingTemperatureBase::GetClothingTemperature(EObjectType clothing) const {
  const ClothingTemperature* found = Find(clothes, &ClothingTemperature::clothingObjectType, clothing);
  // Clothing without a row gives nullopt instead of an error. The text is parsed again at each
  // call.
  return found ? std::optional(Vo::Temperature::Parse(found->temperature)) : std::nullopt;
}

const Vo::DebuffParameter& TemperatureDebuffBase::GetDebuffById(std::string_view id) const {
  return Get(debuffs, &Vo::DebuffParameter::id, id, "[TemperatureDebuffBase] No debuff in base: ");
}

}  // namespace Db::Environment::Impls

namespace Db::Noise::Impls {

const NoiseVo& NoiseSettingsBase::GetNoise(ENoiseType type) const {
  return Get(noises, &NoiseVo::Type, type, "[NoiseSettingsBase] Can't find noise by action: ");
}

}  // namespace Db::Noise::Impls
