/*
 * Registers the tables for what surrounds the player: weather, temperature, time of day, noise,
 * camera, sounds, icons, effects, materials, colours and message patterns.
 */
#include "core/db/registration.h"

#include "core/db/tables/environment.h"
#include "core/db/tables/presentation.h"

void Modules::Core::Db::RegisterSurroundingsTables() {
  using namespace ::Db;
  // A new table of this kind needs its header included above and its type added here. The effects
  // table sits in Fx::Impl, not in an Impls namespace like its neighbours.
  engine::RegisterAssets<
      Environment::Impls::EnvironmentSettingsBase, Environment::Impls::TemperatureBase,
      Environment::Impls::DayHourDegreesBase, Environment::Impls::TimeOfDayBase,
      Environment::Impls::ClothingTemperatureBase, Environment::Impls::TemperatureDebuffBase,
      Environment::Impls::WeatherBase, Noise::Impls::NoiseSettingsBase, Camera::Impls::ScriptableCameraBase,
      Sound::Impls::FootstepSoundBase, Sound::Impls::InteractSoundBase, Sound::Impls::PlayerSoundBase,
      Sound::Impls::ZombieSoundBase, Icons::Impls::IconsDatabase, Icons::Impls::InteractingIconBase,
      Icons::Impls::PrimitiveStructureIconBase, Fx::Impl::FxObjectBase, Prefabs::Impls::PrefabsBase,
      Prefabs::Impls::MaterialsBase, Colors::Impls::ColorsBase, GameLog::Impls::GameLogsBaseScriptable,
      GameNotification::Impls::GameNotificationsBaseScriptable>();
}
