#pragma once

#include "core/db/services/in_game_settings.h"

namespace Game::Models::Settings {

struct IInGameSettingsService {
  virtual ~IInGameSettingsService() = default;
  // The record in force itself: what is written to it acts at once, but is not kept.
  virtual ::Db::InGameSettings::InGameSettingsVo& Settings() = 0;
  // Puts them in force and keeps them for later runs.
  virtual void SaveSettings(const ::Db::InGameSettings::InGameSettingsVo& settings) = 0;
};

}  // namespace Game::Models::Settings
