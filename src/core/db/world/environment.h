#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/db/patch.h"
#include "core/db/world/temperature.h"
#include "core/values/boolean_operators.h"
#include "core/values/objects.h"
#include "core/values/player.h"
#include "types/interfaces.h"

namespace engine {
class Material;
}

// The world's clock and climate, and what they do to the player.
namespace Db::Environment::Vo {

// What a temperature does to the player who feels it.
struct DebuffParameter {
  // The game itself does not read this: every debuff changes the thirst.
  Player::Attributes::EPlayerAttribute attribute{};
  std::string id;
  std::string name;
  int changeValue = 0;
  int repeatPeriodSec = 0;
  std::string baseTemperature;
  // How the base compares with the temperatures that the debuff is for: "2C" with LessOrEqualThen is for all
  // colds from the second level on.
  ::Core::Utils::BooleanOperators::BooleanOperatorType operatorType{};

  Temperature BaseTemperatureValue() const { return Temperature::Parse(baseTemperature); }

  RECORD(DebuffParameter, (attribute), (id), (name), (changeValue), (repeatPeriodSec), (baseTemperature),
         (operatorType))
  RECORD_ATTRIBUTES(types::Required{})
};

// Hours of the day, from 0 to 24.
struct TimeSettings {
  float startTime = 0;
  float endTime = 0;

  RECORD(TimeSettings, (startTime), (endTime))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Environment::Vo

namespace Db::Environment {

struct IEnvironmentSettings : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // The game itself does not read these five: PlayerAttributesBase says what drains the player.
  virtual float DecreaseHungerPerSec() const = 0;
  virtual float DecreaseThirstPerSec() const = 0;
  // The drain of the active maximum of stamina.
  virtual float DecreaseEnergyPerSec() const = 0;
  virtual float DecreaseHealthPerSecFromHunger() const = 0;
  virtual float DecreaseHealthPerSecFromThirst() const = 0;
  virtual std::shared_ptr<engine::Material> GetPreviewLootCollectedMaterial() const = 0;
  virtual float PreviewLootDestroyDelaySec() const = 0;
  virtual int RealSecondToGameSeconds() const = 0;
};

struct ITemperatureBase {
  virtual ~ITemperatureBase() = default;
  // An error for degrees that no temperature covers.
  virtual Vo::Temperature GetTemperatureByDegrees(int degrees) const = 0;
};

struct IDayHourDegreesBase {
  virtual ~IDayHourDegreesBase() = default;
  // An error for an hour without degrees.
  virtual int GetDegreesByDayHour(int hour) const = 0;
};

struct ITimeOfDayBase {
  virtual ~ITimeOfDayBase() = default;
  // When the day starts and ends.
  virtual const Vo::TimeSettings& DayTimeSettings() const = 0;
};

struct IClothingTemperatureBase {
  virtual ~IClothingTemperatureBase() = default;
  // Nothing for a kind that neither warms nor cools.
  virtual std::optional<Vo::Temperature> GetClothingTemperature(EObjectType clothing) const = 0;
};

struct ITemperatureDebuffBase {
  virtual ~ITemperatureDebuffBase() = default;
  virtual const std::vector<Vo::DebuffParameter>& Debuffs() const = 0;
  // Both raise an error for an unknown id.
  virtual int GetChangeValueById(std::string_view id) const = 0;
  virtual const Vo::DebuffParameter& GetDebuffById(std::string_view id) const = 0;
};

}  // namespace Db::Environment
