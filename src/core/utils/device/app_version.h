#pragma once

#include <compare>
#include <string>
#include <string_view>

#include "types/record.h"

namespace MvUtils::PlayerPrefs {
struct IPlayerPrefsManager;
}

namespace MvUtils::AppVersion {

struct Version {
  int major = 0;
  int minor = 0;
  int patch = 0;

  // "1.4.2"; missing parts are 0, those after the third are ignored. An ArgumentError for any other text.
  static Version FromString(std::string_view text);
  std::string ToString() const;

  // By major, then minor, then patch.
  friend auto operator<=>(const Version&, const Version&) = default;
  bool IsGreaterThan(const Version& other) const { return *this > other; }
  bool IsLessThan(const Version& other) const { return *this < other; }
  bool IsEqual(const Version& other) const { return *this == other; }
  // 1, 0 or -1.
  int CompareTo(const Version& other) const { return IsGreaterThan(other) - IsLessThan(other); }

  RECORD(Version, (major), (minor), (patch))
};

// The version that the prefs hold under a key: 0.0.0 where there is none, or a text that is none.
Version StoredVersion(PlayerPrefs::IPlayerPrefsManager& prefs, const std::string& key);

struct IAppVersionService {
  virtual ~IAppVersionService() = default;
  // Of the running app.
  virtual Version GetVersion() = 0;
};

}  // namespace MvUtils::AppVersion
