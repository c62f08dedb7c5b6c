#pragma once

#include "monetization/ad_request.h"
#include "types/interfaces.h"

// How the game shows ads:
//
//   rewardVideoService_.Show(AdRequest::Create("SpeedUp", this));
//
// Show asks for the player's consent where it is needed, and waits behind the load window. When there is no
// connection or the ad does not come in time, the player gets an alert and the listeners hear nothing.
struct IAdsService : Implements<Libs::AdWrapper::IAdBasic> {};

// The player gets something for watching.
struct IRewardVideoService : Implements<IAdsService> {};

// Shown between screens.
struct IInterstitialService : Implements<IAdsService> {};

struct IInterstitialAdUIResolver {
  virtual ~IInterstitialAdUIResolver() = default;
  // To be called when the player has closed a window: every so often one who never paid sees an ad.
  virtual void TryDisplayAdAfterClosed() = 0;
};
