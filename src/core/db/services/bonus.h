#pragma once

#include <vector>

#include "core/db/services/reward.h"
#include "types/field_limits.h"

// What every player gets on top of what he earns.
namespace Db::Bonus {

struct BonusSettings {
  std::vector<Reward::RewardVo> DailyRewards;
  // Multiplies every gain of experience.
  float ExperienceCoefficient = 1;
  // The game itself does not read these four.
  float HungerCoefficient = 1;
  float ThirstCoefficient = 1;
  float ActiveMaxStaminaCoefficient = 1;
  float NoiseCoefficient = 1;
  // Added to the inventory once.
  int ExtraInventorySlots = 0;

  RECORD(BonusSettings, (DailyRewards), (ExperienceCoefficient), (HungerCoefficient), (ThirstCoefficient),
         (ActiveMaxStaminaCoefficient), (NoiseCoefficient), (ExtraInventorySlots, types::Within{0, 100}))
};

struct IBonusBase {
  virtual ~IBonusBase() = default;
  virtual const BonusSettings& Settings() const = 0;
};

}  // namespace Db::Bonus
