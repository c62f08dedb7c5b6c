#pragma once

#include "core/db/world/environment.h"
#include "types/curves.h"

// What the sky looks like.
namespace Db::Environment::Vo {

// Colours of the air over the strength of the sun's light.
struct EnvironmentSettings {
  types::Gradient skyGradient;
  types::Gradient equatorGradient;

  RECORD(EnvironmentSettings, (skyGradient), (equatorGradient))
  RECORD_ATTRIBUTES(types::Required{})
};

struct CloudsColorSettings {
  float speedMultiplierToChangeColor = 0;
  types::Color lightColor;
  types::Color shadowColor;

  RECORD(CloudsColorSettings, (speedMultiplierToChangeColor), (lightColor), (shadowColor))
  RECORD_ATTRIBUTES(types::Required{})
};

struct CloudsSettings {
  CloudsColorSettings dayCloudsColorSettings;
  CloudsColorSettings nightCloudsColorSettings;
  // In degrees per frame.
  float rotationSpeed = 0;
  // The share of the way to the player that the clouds cover in a second.
  float speedMovingToPlayer = 0;

  RECORD(CloudsSettings, (dayCloudsColorSettings), (nightCloudsColorSettings), (rotationSpeed),
         (speedMovingToPlayer))
  RECORD_ATTRIBUTES(types::Required{})
};

// The times are hours of the game.
struct RainyWeatherSettings {
  // From 0 to 1.
  float chanceOfSpawning = 0;
  CloudsColorSettings cloudsColorSettings;
  float duration = 0;
  // Until the next try, after one that brought no rain.
  float cooldownAfterTrying = 0;
  // Without rain, after one has ended.
  float cooldownAfterSpawn = 0;

  RECORD(RainyWeatherSettings, (chanceOfSpawning), (cloudsColorSettings), (duration), (cooldownAfterTrying),
         (cooldownAfterSpawn))
  RECORD_ATTRIBUTES(types::Required{})
};

// Angles of the sun, in degrees.
struct AngleSettings {
  float sunrise = 0;
  float sunset = 0;

  RECORD(AngleSettings, (sunrise), (sunset))
  RECORD_ATTRIBUTES(types::Required{})
};

struct SunSettings {
  TimeSettings timeSettings;
  AngleSettings angleSettings;
  types::Curve nightSunIntensity;

  RECORD(SunSettings, (timeSettings), (angleSettings), (nightSunIntensity))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Environment::Vo

namespace Db::Environment {

struct IWeatherBase {
  virtual ~IWeatherBase() = default;
  virtual const Vo::CloudsSettings& CloudsSettings() const = 0;
  virtual const Vo::RainyWeatherSettings& RainyWeatherSettings() const = 0;
  virtual const Vo::SunSettings& SunSettings() const = 0;
  virtual const Vo::EnvironmentSettings& EnvironmentSettings() const = 0;
};

}  // namespace Db::Environment
