/*
 * Keeps the chosen mode as a number in the player prefs, with no copy in memory, so each
 * CurrentMode call reads the prefs anew.
 */
#include "core/models/match_mode_service.h"

#include "types/log.h"
#include "types/text.h"

namespace Core::Models::MatchMode::Impl {

constexpr const char* MatchModeKey = "MatchMode";

MatchModeService::MatchModeService(MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefs)
    : playerPrefs_(playerPrefs) {}

EMatchMode MatchModeService::CurrentMode() const {
  const int stored = playerPrefs_.GetValue<int>(MatchModeKey, static_cast<int>(EMatchMode::Regular));
  const auto mode = static_cast<EMatchMode>(stored);
  // The modes are 1 and 2, so a stored 0 or 3 goes on below: the key is dropped and Regular
  // returned.
  if (mode == EMatchMode::Regular || mode == EMatchMode::Sandbox) return mode;
  types::Log::Warning(types::Format("[MatchModeService] {0} is damaged: {1}", MatchModeKey, stored));
  playerPrefs_.DeleteKey(MatchModeKey);
  return EMatchMode::Regular;
}

void MatchModeService::SetMode(EMatchMode mode) {
  playerPrefs_.SetValue(MatchModeKey, static_cast<int>(mode));
  playerPrefs_.Save();
}

}  // namespace Core::Models::MatchMode::Impl
