#pragma once

// The game itself does not use this.

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "monetization/ad_signal.h"

// What the adapters of other ad networks would report and be set up with.
namespace Libs::AdWrapper {

class MopubAdResponse : public IAdResponse {
 public:
  explicit MopubAdResponse(std::string adUnitId) : adUnitId_(std::move(adUnitId)) {}

  // The response itself where it is one of these.
  static std::shared_ptr<const MopubAdResponse> To(const std::shared_ptr<const IAdResponse>& response,
                                                   std::string defaultAdUnitId) {
    auto own = std::dynamic_pointer_cast<const MopubAdResponse>(response);
    return own ? own : std::make_shared<MopubAdResponse>(std::move(defaultAdUnitId));
  }

  Arguments GetArguments() const override { return {{"adUnitId", adUnitId_}}; }

 private:
  std::string adUnitId_;
};

class RewardVideoMopubAdRequestResponse final : public MopubAdResponse {
 public:
  RewardVideoMopubAdRequestResponse(std::string adUnitId, std::string label, std::optional<float> amount)
      : MopubAdResponse(std::move(adUnitId)), label_(std::move(label)), amount_(amount) {}

  Arguments GetArguments() const override {
    Arguments arguments = MopubAdResponse::GetArguments();
    arguments.emplace_back("label", label_);
    arguments.emplace_back("amount", amount_);
    return arguments;
  }

 private:
  std::string label_;
  std::optional<float> amount_;
};

struct AdMobSetting {
  std::string BannerId;
  std::string VideoId;
  std::string InterstitialId;
  std::string AppId;
  bool IsTestAd = false;

  RECORD(AdMobSetting, (BannerId), (VideoId), (InterstitialId), (AppId), (IsTestAd))
};

}  // namespace Libs::AdWrapper
