#pragma once

#include <string>
#include <vector>

#include "core/db/reward.h"
#include "core/localization/localization_key.h"
#include "engine/content/assets.h"

namespace Game::Models::Mission {

// A mission as content describes it, known by the name of its asset.
class MissionGraph final : public engine::DataAsset {
 public:
  std::vector<Db::Reward::RewardVo> rewards;
  ::Utils::Localization::Generated::ELocalizationKey titleKey{};
  ::Utils::Localization::Generated::ELocalizationKey descriptionLocKey{};

  const std::string& Name() const { return name(); }

  RECORD(MissionGraph, (rewards), (titleKey), (descriptionLocKey))
};

}  // namespace Game::Models::Mission
