/*
 * Holds a player's sound, shadow, camera and anti-aliasing choices as one plain value, with a
 * contract that supplies the defaults. A bare InGameSettingsVo has everything off and at zero, so
 * new players get theirs from GetDefaultSettings instead.
 */
#pragma once

#include "core/values/player.h"
#include "types/record.h"

namespace Db::InGameSettings {

// What players set to their taste. Kept as JSON.
struct InGameSettingsVo {
  bool MusicEnabled = false;
  bool SoundFxEnabled = false;
  bool ShadowsEnabled = false;
  float MusicVolume = 0;
  float SoundFxVolume = 0;
  float CameraFarDistance = 0;
  float CameraSensitivity = 0;
  EAntiAliasingType AntiAliasingType = EAntiAliasingType::AntiAliasingOff;

  // Compares every field, the floats exactly. A new field joins the comparison by itself but must
  // be added to RECORD by hand.
  friend bool operator==(const InGameSettingsVo&, const InGameSettingsVo&) = default;

  RECORD(InGameSettingsVo, (MusicEnabled), (SoundFxEnabled), (ShadowsEnabled), (MusicVolume), (SoundFxVolume),
         (CameraFarDistance), (CameraSensitivity), (AntiAliasingType))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IDefaultInGameSettingsBase {
  virtual ~IDefaultInGameSettingsBase() = default;
  // What a new player starts with.
  virtual const InGameSettingsVo& GetDefaultSettings() const = 0;
};

}  // namespace Db::InGameSettings
