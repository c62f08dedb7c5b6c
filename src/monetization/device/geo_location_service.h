#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "types/record.h"

namespace MvUtils::GeoLocation {

// Where a web service believes the phone to be, going by its address.
struct LocationVo {
  std::string Ip;
  int Status = 0;
  std::string City;
  std::string Region;
  std::string RegionCode;
  std::string RegionName;
  std::string AreaCode;
  std::string DmaCode;
  std::string CountryCode;
  std::string CountryName;
  // 1 in the European Union.
  int InEu = 0;
  std::string ContinentCode;
  std::string ContinentName;
  std::string Latitude;
  std::string Longitude;
  std::string LocationAccuracyRadius;
  std::string Timezone;
  // When the game got the answer, in Unix seconds.
  std::int64_t TimestampSec = 0;

  std::string ToString() const;
  friend bool operator==(const LocationVo&, const LocationVo&) = default;

  RECORD(LocationVo, (Ip, types::StoredName{"geoplugin_request"}),
         (Status, types::StoredName{"geoplugin_status"}), (City, types::StoredName{"geoplugin_city"}),
         (Region, types::StoredName{"geoplugin_region"}),
         (RegionCode, types::StoredName{"geoplugin_regionCode"}),
         (RegionName, types::StoredName{"geoplugin_regionName"}),
         (AreaCode, types::StoredName{"geoplugin_areaCode"}),
         (DmaCode, types::StoredName{"geoplugin_dmaCode"}),
         (CountryCode, types::StoredName{"geoplugin_countryCode"}),
         (CountryName, types::StoredName{"geoplugin_countryName"}),
         (InEu, types::StoredName{"geoplugin_inEU"}),
         (ContinentCode, types::StoredName{"geoplugin_continentCode"}),
         (ContinentName, types::StoredName{"geoplugin_continentName"}),
         (Latitude, types::StoredName{"geoplugin_latitude"}),
         (Longitude, types::StoredName{"geoplugin_longitude"}),
         (LocationAccuracyRadius, types::StoredName{"geoplugin_locationAccuracyRadius"}),
         (Timezone, types::StoredName{"geoplugin_timezone"}), (TimestampSec, types::StoredName{"ts"}))
};

inline std::string LocationVo::ToString() const { return types::FieldsText(*this); }

struct IGeoLocationService {
  virtual ~IGeoLocationService() = default;
  // One of the two is called, at once or later; either may be null. A recent answer is used again.
  virtual void RetrieveLocation(std::function<void(const LocationVo&)> callback,
                                std::function<void()> error) = 0;
};

}  // namespace MvUtils::GeoLocation
