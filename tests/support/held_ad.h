#pragma once

#include "monetization/ads_service.h"

// Keeps the request, so that the test can end the ad in any way.
struct HeldAd final : IRewardVideoService {
  bool IsLoaded(const Libs::AdWrapper::AdRequest&) override { return true; }
  void Preload(const Libs::AdWrapper::AdRequest&) override {}
  void Show(const Libs::AdWrapper::AdRequest& given) override { request = given; }

  Libs::AdWrapper::AdRequest request;
};
