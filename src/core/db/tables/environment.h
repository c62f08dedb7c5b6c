/*
 * Holds the tables for survival rates, temperature, time of day, weather, noise and camera.
 * Degrees for an hour come from one table and the temperature for those degrees from another, so a
 * caller chains the two lookups. The survival rates, noises and camera settings can be changed by
 * a patch after loading; the other tables derive from DataAsset directly and take none. Getters
 * that return references point into the table, so a later patch shows through them.
 */
#pragma once

#include <optional>

#include "core/db/player/noise.h"
#include "core/db/presentation/camera.h"
#include "core/db/tables/patchable_table.h"
#include "core/db/world/weather.h"
#include "engine/content/assets.h"
#include "engine/rendering/material.h"
#include "types/interfaces.h"

namespace Db::Environment::Impls {

// A patch reaches only the five rates marked as Patched; the material, the delay and the time
// ratio stay as loaded. The rates are plain values and are copied even when they are 0, so a patch
// that means to change one rate has to carry the present values of the other four.
struct EnvironmentSettingsBase final
    : SettingsPatch::APatchableTable<EnvironmentSettingsBase, RemoteConfigParameter::Environment,
                                     IEnvironmentSettings> {
  float decreaseHungerPerSec = 0;
  float decreaseThirstPerSec = 0;
  // This is what DecreaseEnergyPerSec returns, and its stored name follows the getter, not the
  // member.
  float decreaseActiveMaxStaminaPerSec = 0;
  float decreaseHealthPerSecFromHunger = 0;
  float decreaseHealthPerSecFromThirst = 0;
  // An asset reference cannot come from JSON text, hence NotInJson in the record. The getter
  // returns a copy of the pointer, so a caller shares ownership of the material.
  std::shared_ptr<engine::Material> previewLootCollectedMaterial;
  float previewLootDestroyDelaySec = 0;
  int realSecondToGameSeconds = 0;

  float DecreaseHungerPerSec() const override { return decreaseHungerPerSec; }
  float DecreaseThirstPerSec() const override { return decreaseThirstPerSec; }
  float DecreaseEnergyPerSec() const override { return decreaseActiveMaxStaminaPerSec; }
  float DecreaseHealthPerSecFromHunger() const override { return decreaseHealthPerSecFromHunger; }
  float DecreaseHealthPerSecFromThirst() const override { return decreaseHealthPerSecFromThirst; }
  std::shared_ptr<engine::Material> GetPreviewLootCollectedMaterial() const override {
    return previewLootCollectedMaterial;
  }
  float PreviewLootDestroyDelaySec() const override { return previewLootDestroyDelaySec; }
  int RealSecondToGameSeconds() const override { return realSecondToGameSeconds; }

  RECORD(EnvironmentSettingsBase,
         (decreaseHungerPerSec, SettingsPatch::Patched{}, types::StoredName{"DecreaseHungerPerSec"}),
         (decreaseThirstPerSec, SettingsPatch::Patched{}, types::StoredName{"DecreaseThirstPerSec"}),
         (decreaseActiveMaxStaminaPerSec, SettingsPatch::Patched{},
          types::StoredName{"DecreaseEnergyPerSec"}),
         (decreaseHealthPerSecFromHunger, SettingsPatch::Patched{},
          types::StoredName{"DecreaseHealthPerSecFromHunger"}),
         (decreaseHealthPerSecFromThirst, SettingsPatch::Patched{},
          types::StoredName{"DecreaseHealthPerSecFromThirst"}),
         (previewLootCollectedMaterial, types::StoredName{"PreviewLootCollectedMaterial"},
          types::NotInJson{}),
         (previewLootDestroyDelaySec, types::StoredName{"PreviewLootDestroyDelaySec"}),
         (realSecondToGameSeconds, types::StoredName{"RealSecondToGameSeconds"}))
  RECORD_ATTRIBUTES(types::Required{})
};

// The ranges have to cover every degree that is asked for: with rows 0 to 10 and 15 to 20, a
// lookup of 12 throws.
struct TemperatureBase final : Extends<engine::DataAsset, ITemperatureBase> {
  struct TemperatureValue {
    // Kept as text and turned into a Vo::Temperature by Parse at each lookup.
    std::string val;
    int degreesMin = 0;
    // Belongs to the next temperature.
    int degreesMax = 0;

    RECORD(TemperatureValue, (val), (degreesMin), (degreesMax))
    RECORD_ATTRIBUTES(types::Required{})
  };

  std::vector<TemperatureValue> temperatures;

  Vo::Temperature GetTemperatureByDegrees(int degrees) const override;

  RECORD(TemperatureBase, (temperatures))
};

// The hour must match a row exactly, with no step to the nearest one and no blending: with rows
// for 6 and 9, hour 7 has no degrees. The list therefore needs a row for each hour that callers
// use.
struct DayHourDegreesBase final : Extends<engine::DataAsset, IDayHourDegreesBase> {
  struct DayHourDegrees {
    int dayHour = 0;
    int degrees = 0;

    RECORD(DayHourDegrees, (dayHour), (degrees))
    RECORD_ATTRIBUTES(types::Required{})
  };

  std::vector<DayHourDegrees> hours;

  int GetDegreesByDayHour(int hour) const override;

  RECORD(DayHourDegreesBase, (hours))
};

struct TimeOfDayBase final : Extends<engine::DataAsset, ITimeOfDayBase> {
  Vo::TimeSettings dayTimeSettings;

  const Vo::TimeSettings& DayTimeSettings() const override { return dayTimeSettings; }

  RECORD(TimeOfDayBase, (dayTimeSettings))
  RECORD_ATTRIBUTES(types::Required{})
};

// Clothing may be left out of this list. The lookup then returns an empty optional, which callers
// must test before use.
struct ClothingTemperatureBase final : Extends<engine::DataAsset, IClothingTemperatureBase> {
  struct ClothingTemperature {
    EObjectType clothingObjectType = EObjectType::None;
    std::string temperature;

    RECORD(ClothingTemperature, (clothingObjectType), (temperature))
    RECORD_ATTRIBUTES(types::Required{})
  };

  std::vector<ClothingTemperature> clothes;

  std::optional<Vo::Temperature> GetClothingTemperature(EObjectType clothing) const override;

  RECORD(ClothingTemperatureBase, (clothes))
};

struct TemperatureDebuffBase final : Extends<engine::DataAsset, ITemperatureDebuffBase> {
  std::vector<Vo::DebuffParameter> debuffs;

  const std::vector<Vo::DebuffParameter>& Debuffs() const override { return debuffs; }
  // Goes through GetDebuffById, so an id that is not in the list ends the same way in both
  // methods.
  int GetChangeValueById(std::string_view id) const override { return GetDebuffById(id).changeValue; }
  const Vo::DebuffParameter& GetDebuffById(std::string_view id) const override;

  RECORD(TemperatureDebuffBase, (debuffs))
};

// Four independent groups of settings, held by value and read without any lookup. The record is
// marked Required as a whole, not field by field.
struct WeatherBase final : Extends<engine::DataAsset, IWeatherBase> {
  Vo::CloudsSettings cloudsSettings;
  Vo::RainyWeatherSettings rainyWeatherSettings;
  Vo::SunSettings sunSettings;
  Vo::EnvironmentSettings environmentSettings;

  const Vo::CloudsSettings& CloudsSettings() const override { return cloudsSettings; }
  const Vo::RainyWeatherSettings& RainyWeatherSettings() const override { return rainyWeatherSettings; }
  const Vo::SunSettings& SunSettings() const override { return sunSettings; }
  const Vo::EnvironmentSettings& EnvironmentSettings() const override { return environmentSettings; }

  RECORD(WeatherBase, (cloudsSettings), (rainyWeatherSettings), (sunSettings), (environmentSettings))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Environment::Impls

namespace Db::Noise::Impls {

// The patch key Type is also the key of GetNoise, so a patch changes what an existing noise type
// returns but cannot make a new type known.
struct NoiseSettingsBase final
    : SettingsPatch::APatchableTable<NoiseSettingsBase, RemoteConfigParameter::Noise, INoiseSettingsBase> {
  std::vector<NoiseVo> noises;

  const NoiseVo& GetNoise(ENoiseType type) const override;

  RECORD(NoiseSettingsBase, (noises, SettingsPatch::Patched{"Type"}, types::StoredName{"Noises"}))
};

}  // namespace Db::Noise::Impls

namespace Db::Camera::Impls {

struct ScriptableCameraBase final
    : SettingsPatch::APatchableTable<ScriptableCameraBase, RemoteConfigParameter::Camera, ICameraBase> {
  // An optional, so that a patch can leave it out: an empty one keeps the stored settings. One
  // that is present replaces them as a whole, so it has to be complete.
  std::optional<CameraSettingsVo> settings;

  // Throws std::bad_optional_access when no settings are held.
  const CameraSettingsVo& Settings() const override { return settings.value(); }

  RECORD(ScriptableCameraBase, (settings, SettingsPatch::Patched{}, types::StoredName{"Settings"}))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Camera::Impls
