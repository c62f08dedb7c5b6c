#pragma once

#include <string>
#include <vector>

#include "core/db/services/reward.h"

class ActionContext;

namespace Game::Services::Reward {

struct IRewardService {
  virtual ~IRewardService() = default;
  // Requests the coins for the player, or the items for his inbox. The source tells the analytics where coins
  // came from. An error for experience and diary points, which nothing grants.
  virtual void Collect(const ::Db::Reward::RewardVo& reward, const std::string& source) = 0;
};

// Gives the commands to collect these rewards, in their order.
void ClaimRewards(ActionContext& action, const std::vector<::Db::Reward::RewardVo>& rewards,
                  const std::string& source);

}  // namespace Game::Services::Reward
