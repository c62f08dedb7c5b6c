#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/signals/analytics_attributes.h"
#include "monetization/ad_request.h"
#include "types/value.h"

namespace Libs::AdWrapper {

ENUM(ESdkType, (Emulator, 1), (AdMob, 2), (Appodeal, 3), (Mopub, 4), (Yodo1, 5))

// What an ad kit has to say about an ad beyond its state.
struct IAdResponse {
  // By name, in order; a value may be empty.
  using Arguments = std::vector<std::pair<std::string, types::Value>>;

  virtual ~IAdResponse() = default;
  virtual Arguments GetArguments() const = 0;
};

struct AdResponse final : IAdResponse {
  // Passed whenever a kit has nothing to say.
  static const std::shared_ptr<const IAdResponse>& Empty() {
    static const std::shared_ptr<const IAdResponse> empty = std::make_shared<AdResponse>();
    return empty;
  }

  Arguments GetArguments() const override { return {}; }
};

// An ad that somebody asked for has reached a state. Declared in the project.
struct SignalAd {
  std::optional<AdWrapper::AdPlace> AdPlace;
  EAdType AdType{};
  EAdState State{};
  ESdkType SdkType = ESdkType::Emulator;
  // Not among the described fields: who wants its arguments asks it.
  std::shared_ptr<const IAdResponse> AdResponse = {};
  // Seconds since the ad began to load or to show; none for Preload, Open, Clicked and Expire.
  std::optional<double> Duration = {};
  // These two for Fail and FailToPlay alone.
  std::optional<std::string> Error = {};
  std::optional<bool> NetworkOrHttpError = {};

  RECORD(SignalAd, (AdPlace, Analytics::IgnoreAttribute{}), (AdType), (State), (SdkType), (Duration), (Error),
         (NetworkOrHttpError))
  RECORD_ATTRIBUTES(Analytics::ISignalAnalytic{})
};

}  // namespace Libs::AdWrapper
