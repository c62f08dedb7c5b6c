#pragma once

#include <functional>

#include "monetization/ad_request.h"
#include "types/interfaces.h"

namespace Libs::AdWrapper {

// Turns what an ad kit reports into calls of a request's listeners and into signals. There is one for each
// kind of ad, for as long as the project lives.
struct IAdWrapper : Implements<IAdBasic> {
  using ChangeStateAction = std::function<void(EAdState, const AdRequest&)>;

  // Before all else; again is harmless.
  virtual void Configure() = 0;
  // Hears what the request's listeners hear, after them. There is one at a time; null for none.
  virtual void SetChangeStateAction(ChangeStateAction action) = 0;
  // Until the player has consented.
  virtual bool IsAdsForbidden() = 0;
  // Asks the player. A refusal reaches the request as Forbidden.
  virtual void RequestAllowAds(const AdRequest& request, std::function<void()> success) = 0;
  // Loads an ad in the background, unless the kit does so by itself.
  virtual void PreloadOnly() = 0;
  // Nobody waits for the present request any more: it hears nothing further, and an ad that still arrives is
  // kept for the next.
  virtual void DropRequest() = 0;
};

struct IRewardVideoWrapper : Implements<IAdWrapper> {};

struct IInterstitialWrapper : Implements<IAdWrapper> {};

struct IBannerWrapper : Implements<IAdWrapper> {
  virtual void Hide() = 0;
};

}  // namespace Libs::AdWrapper
