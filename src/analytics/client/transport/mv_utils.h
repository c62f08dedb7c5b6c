#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <string_view>

#include "types/value_map.h"

namespace Plugins::MvAnalytics {

// The addresses of the service and the identifiers that go with them, as they are at the moment.
struct IMvUtils {
  virtual ~IMvUtils() = default;

  // The phone's own id.
  virtual std::string GetUniqueDeviceId() const = 0;
  // Empty when the service takes no crash reports.
  virtual std::string GetCrushInputUrl() const = 0;
  // "device_id", "user_uid" and "location_uid"; a uid that is not known is "-".
  virtual types::ValueMap GetBaseParams() const = 0;
  // "device_id" alone.
  virtual types::ValueMap GetAppKeyAndDeviceIdParams() const = 0;

  std::string GetSessionInputUrl() const { return UrlOf("sessions"); }
  std::string GetEventInputUrl() const { return UrlOf("events"); }
  std::string GetBalanceInputUrl() const { return UrlOf("balances"); }
  // The game itself does not use this.
  std::string GetDeviceInputUrl() const { return UrlOf("devices"); }
  std::string GetUserDetailsInputUrl() const { return UrlOf("userprops"); }
  std::string GetThirdPartyInputUrl() const { return UrlOf("thirdparty"); }
  std::string GetRemoteConfigOutputUrl() const { return UrlOf("o/sdk?"); }

  static bool IsNullEmptyOrWhitespace(std::string_view input);
  // Whether the address, its query aside, is empty or names a PNG, JPEG or GIF file.
  // The game itself does not use this.
  static bool IsPictureValid(std::string_view pictureUrl);
  // In lower-case hexadecimal digits. The game itself does not use this.
  static std::string GetStringFromBytes(std::span<const std::byte> bytes);

 protected:
  virtual std::string UrlOf(std::string_view path) const = 0;
};

}  // namespace Plugins::MvAnalytics
