#include "core/models/match_mode_service.h"

namespace Core::Models::MatchMode::Impl {

constexpr const char* MatchModeKey = "MatchMode";

MatchModeService::MatchModeService(MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefs)
    : playerPrefs_(playerPrefs) {}

EMatchMode MatchModeService::CurrentMode() const {
  return static_cast<EMatchMode>(
      playerPrefs_.GetValue<int>(MatchModeKey, static_cast<int>(EMatchMode::Regular)));
}

void MatchModeService::SetMode(EMatchMode mode) {
  playerPrefs_.SetValue(MatchModeKey, static_cast<int>(mode));
  playerPrefs_.Save();
}

}  // namespace Core::Models::MatchMode::Impl
