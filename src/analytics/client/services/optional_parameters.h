/*
 * Holds the optional facts about the player's whereabouts in memory, as plain text that the
 * getters return by reference.
 */
#pragma once

#include "analytics/client/mv_analytics.h"
#include "types/text.h"

namespace Plugins::MvAnalytics::Services::Impls::Actual {

class OptionalParametersMvService : public IOptionalParametersMvService {
 public:
  const std::string& CountryCode() const override { return countryCode_; }
  const std::string& City() const override { return city_; }
  const std::string& Location() const override { return location_; }
  const std::string& IPAddress() const override { return ipAddress_; }

  void SetCountryCode(const std::string& countryCode) override { countryCode_ = countryCode; }
  void SetCity(const std::string& city) override { city_ = city; }
  void SetLocation(double latitude, double longitude) override {
    // Latitude comes first, then a comma without a space, then longitude.
    location_ = types::NumberText(latitude) + ',' + types::NumberText(longitude);
  }
  void SetIPAddress(const std::string& ipAddress) override { ipAddress_ = ipAddress; }
  // Clears the coordinates alone: country, city and IP address stay, and a later SetLocation fills
  // the text again.
  void DisableLocation() override { location_.clear(); }

 protected:
  // Protected, so that a derived class can write the text directly.
  std::string location_;

 private:
  std::string countryCode_;
  std::string city_;
  std::string ipAddress_;
};

}  // namespace Plugins::MvAnalytics::Services::Impls::Actual
