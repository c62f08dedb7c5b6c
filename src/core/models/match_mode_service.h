/*
 * Declares the match mode service over the player prefs, which it holds by reference and does not
 * own, so they must outlive it.
 */
#pragma once

#include "core/models/match_mode.h"
#include "core/utils/storage/player_prefs.h"
#include "inject/service.h"

namespace Core::Models::MatchMode::Impl {

class MatchModeService final : public Implements<IMatchModeService> {
 public:
  INJECT(MatchModeService(MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefs));

  EMatchMode CurrentMode() const override;
  void SetMode(EMatchMode mode) override;

 private:
  MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefs_;
};

}  // namespace Core::Models::MatchMode::Impl
