#pragma once

#include "monetization/ad_request.h"

namespace Libs::AdWrapper {

// How all screens judge a rewarded ad. The player is not to lose his reward because an ad is broken; when his
// connection is, the offer simply stays.
class ARewardedAdListener : public IAdFailListener,
                            public IAdFailToPlayListener,
                            public IAdCloseListener,
                            public IAdForbiddenListener,
                            public IAdCompleteListener {
 public:
  void HandleFail(bool networkOrHttpError) final {
    if (!networkOrHttpError) OnAdBroken();
  }
  void HandleFailToPlay(bool networkOrHttpError) final { HandleFail(networkOrHttpError); }
  void HandleClose() final { OnAdDeclined(); }
  void HandleForbidden() final { OnAdDeclined(); }
  void HandleComplete() final { OnAdRewarded(); }

 protected:
  virtual void OnAdRewarded() = 0;
  virtual void OnAdBroken() { OnAdRewarded(); }
  // The player closed the ad early, or does not consent to ads.
  virtual void OnAdDeclined() = 0;
};

}  // namespace Libs::AdWrapper
