#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "io/json.h"
#include "types/date_time.h"
#include "types/value_map.h"

// What the client sends and receives besides events. Members that hold nothing are not written.
namespace Plugins::MvAnalytics {

using types::StoredName;

// The form of every request body.
template <class T>
std::string CompactJson(const T& value) {
  return io::ToJson(value, {.omitsNulls = true});
}

// The form of stored rows, and of JSON that a body holds as a text.
template <class T>
std::string StoredJson(const T& value) {
  return io::ToJson(value, {.omitsNulls = true, .isIndented = true});
}

// A FormatError for anything but a JSON object that fits.
template <class T>
T ReadJsonObject(std::string_view json) {
  auto read = io::FromJson<std::optional<T>>(json);
  if (!read) throw types::FormatError("null is no object");
  return std::move(*read);
}

// The present moment as the service counts it: in milliseconds since 1970, UTC.
std::int64_t TimestampNow();

struct MvMetricModel {
  // As the device was when they were first asked for.
  static const MvMetricModel& Metrics();

  std::string OS;
  std::string OSVersion;
  std::string Device;
  std::string Resolution;
  std::optional<std::string> Carrier = {};
  std::string AppVersion;
  std::string Density;
  std::optional<std::string> Store = {};
  std::optional<std::string> Browser = {};
  std::optional<std::string> BrowserVersion = {};
  std::string Locale;

  RECORD(MvMetricModel, (OS, StoredName{"_os"}), (OSVersion, StoredName{"_os_version"}),
         (Device, StoredName{"_device"}), (Resolution, StoredName{"_resolution"}),
         (Carrier, StoredName{"_carrier"}), (AppVersion, StoredName{"_app_version"}),
         (Density, StoredName{"_density"}), (Store, StoredName{"_store"}), (Browser, StoredName{"_browser"}),
         (BrowserVersion, StoredName{"_browser_version"}), (Locale, StoredName{"_locale"}))
};

struct MvSessionModel {
  std::optional<std::string> AndroidId = {};
  std::int64_t Timestamp = 0;
  std::optional<MvMetricModel> Metrics = {};
  std::optional<std::string> RuntimePlatform = {};

  RECORD(MvSessionModel, (AndroidId, StoredName{"aid"}), (Timestamp, StoredName{"ts"}),
         (Metrics, StoredName{"metrics"}), (RuntimePlatform, StoredName{"rp"}))
};

// The answer to a session's begin.
struct UserParams {
  std::optional<std::int64_t> UserUid;
  std::optional<std::int64_t> LocationUid;

  RECORD(UserParams, (UserUid, StoredName{"user_uid"}), (LocationUid, StoredName{"location_uid"}))
};

struct MvExceptionDetailModel {
  // What every report begins with: the device as it was when this was first asked for.
  static const MvExceptionDetailModel& ExceptionDetailModel();

  std::string OS;
  std::string OSVersion;
  std::string Manufacture;
  std::string Device;
  std::string Resolution;
  std::string AppVersion;
  std::string Cpu;
  std::string Opengl;
  std::optional<std::string> RamCurrent = {};
  std::string RamTotal;
  std::optional<std::string> DiskCurrent = {};
  std::optional<std::string> DiskTotal = {};
  std::string Battery;
  std::string Orientation;
  std::optional<std::string> Root = {};
  std::string Online;
  std::optional<std::string> Muted = {};
  std::optional<std::string> Background = {};
  // The message and its stack trace.
  std::string Name = {};
  std::string Error = {};
  bool Nonfatal = false;
  // The breadcrumbs, one a line.
  std::string Logs = {};
  std::optional<std::string> Run = {};
  std::optional<types::ValueMap> Custom = {};

  RECORD(MvExceptionDetailModel, (OS, StoredName{"_os"}), (OSVersion, StoredName{"_os_version"}),
         (Manufacture, StoredName{"_manufacture"}), (Device, StoredName{"_device"}),
         (Resolution, StoredName{"_resolution"}), (AppVersion, StoredName{"_app_version"}),
         (Cpu, StoredName{"_cpu"}), (Opengl, StoredName{"_opengl"}), (RamCurrent, StoredName{"_ram_current"}),
         (RamTotal, StoredName{"_ram_total"}), (DiskCurrent, StoredName{"_disk_current"}),
         (DiskTotal, StoredName{"_disk_total"}), (Battery, StoredName{"_bat"}),
         (Orientation, StoredName{"_orientation"}), (Root, StoredName{"_root"}),
         (Online, StoredName{"_online"}), (Muted, StoredName{"_muted"}),
         (Background, StoredName{"_background"}), (Name, StoredName{"_name"}), (Error, StoredName{"_error"}),
         (Nonfatal, StoredName{"_nonfatal"}), (Logs, StoredName{"_logs"}), (Run, StoredName{"_run"}),
         (Custom, StoredName{"_custom"}))
};

struct UserPropertyUpdate {
  enum class Operator { Set = 0, SetOnce = 1, Inc = 2, Mul = 3, Max = 4, Min = 5 };

  struct Parameters {
    UserPropertyUpdate::Operator Operator = {};
    types::Value Value;

    RECORD(Parameters, (Operator, StoredName{"op"}), (Value, StoredName{"v"}))
  };

  std::string Key;
  Parameters Update;

  RECORD(UserPropertyUpdate, (Key, StoredName{"key"}), (Update, StoredName{"upd"}))
};

ENUM(RequestType, (Get, 0), (Post, 1), (Put, 2))

// A failed request that is kept to be sent once more.
struct MvRequestModel {
  Plugins::MvAnalytics::RequestType RequestType = {};
  // Without the identifier segments.
  std::string RequestUrl;
  std::optional<std::string> RequestData;
  types::DateTime RequestDateTime = {};
  std::int64_t Id = 0;

  RECORD(MvRequestModel, (RequestType), (RequestUrl), (RequestData), (RequestDateTime), (Id))
};

}  // namespace Plugins::MvAnalytics
