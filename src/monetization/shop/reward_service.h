#pragma once

#include <string>

#include "core/db/reward.h"

namespace Game::Services::Reward {

struct IRewardService {
  virtual ~IRewardService() = default;
  // Requests the coins for the player, or the items for his inbox. The source tells the analytics where coins
  // came from. An error for experience and diary points, which nothing grants.
  virtual void Collect(const ::Db::Reward::RewardVo& reward, const std::string& source) = 0;
};

}  // namespace Game::Services::Reward
