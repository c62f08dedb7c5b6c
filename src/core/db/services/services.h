#pragma once

#include <vector>

#include "core/db/patch.h"
#include "core/db/services/reward.h"
#include "core/values/product_name.h"
#include "core/values/services.h"
#include "types/interfaces.h"

// What steers the services around the game rather than its rules.
namespace Db {

// The game itself does not use this.
struct ITimeIntervalSettings {
  virtual ~ITimeIntervalSettings() = default;
  // In seconds.
  virtual float TimeDelayShowGameResult() const = 0;
};

}  // namespace Db

namespace Db::BuildSetting {

struct IBuildSetting {
  virtual ~IBuildSetting() = default;
  virtual EBuildType BuildType() const = 0;
};

// Bound in debug builds only.
struct IDebugSettingsBase {
  virtual ~IDebugSettingsBase() = default;
  virtual bool EnableTutorial() const = 0;
};

}  // namespace Db::BuildSetting

namespace Db::Services {

// The game itself does not use this.
struct IServiceTypesBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // How the player may pay for what is optional.
  virtual EExecuteActionServiceType ExecuteActionServiceType() const = 0;
};

// After how many openings or closings of a window an ad is offered between screens.
struct IShowAdsSettingsBase {
  virtual ~IShowAdsSettingsBase() = default;
  // The game itself does not read these two.
  virtual int ShowInterstitialWhenInventoryOpenedTimes() const = 0;
  virtual int ShowInterstitialWhenCraftOpenedTimes() const = 0;
  virtual int ShowInterstitialAfterCloseTimes() const = 0;
};

}  // namespace Db::Services

namespace Db::StartOffers {

// Given to whoever watches a video.
struct VideoOfferVo {
  std::vector<Reward::RewardVo> Rewards;

  RECORD(VideoOfferVo, (Rewards))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IStartOffersBase {
  virtual ~IStartOffersBase() = default;
  virtual const std::vector<::Purchase::Services::EProductName>& GetStartOfferProductIds() const = 0;
  virtual ::Purchase::Services::EProductName GetSpecialOfferProductId() const = 0;
  virtual const std::vector<VideoOfferVo>& GetVideoOffers() const = 0;
};

}  // namespace Db::StartOffers
