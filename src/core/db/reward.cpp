/*
 * Writes a reward as one line of text; an amount of 5 ends it with "Amount: 5".
 */
#include "core/db/reward.h"

#include "types/text.h"

namespace Db::Reward {

std::string RewardVo::ToString() const {
  return types::Format("{0}: {1}, {2}: {3}, {4}: {5}", "RewardType", RewardType, "ObjectType", ObjectType,
                       "Amount", Amount);
}

}  // namespace Db::Reward
