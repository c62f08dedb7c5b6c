#pragma once

#include <string>

namespace Plugins::MvAnalytics {

namespace Services {

// Tells the back end how others know this device.
struct IThirdPartyIdMvService {
  virtual ~IThirdPartyIdMvService() = default;
  virtual void SetAppmetricaDeviceId(const std::string& id) = 0;
};

}  // namespace Services

// The client of the game's own analytics service. It belongs to the project's container.
struct IMvAnalytics {
  virtual ~IMvAnalytics() = default;
  virtual Services::IThirdPartyIdMvService& ThirdParty() = 0;
};

}  // namespace Plugins::MvAnalytics
