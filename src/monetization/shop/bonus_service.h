#pragma once

#include "core/db/services/bonus.h"

namespace Game::Services::Bonus {

// Remembers, beyond the run of the app, what the player has been given.
struct IBonusService {
  virtual ~IBonusService() = default;
  virtual const ::Db::Bonus::BonusSettings& Settings() const = 0;
  // Within the last 24 hours, whatever the calendar says.
  virtual bool PlayerWasRewardedToday() const = 0;
  virtual void SetPlayerRewardTime() = 0;
  virtual bool PlayerReceivedOneTimeBonuses() const = 0;
  virtual void SetOneTimeBonusesReceived() = 0;
};

}  // namespace Game::Services::Bonus
