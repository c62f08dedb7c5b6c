#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "analytics/client/models/event_model.h"
#include "types/log.h"
#include "types/value_map.h"

// The client of the game's own analytics service. Everything here is for the main thread and returns at once;
// requests go on in the background. A call that is named …Async raises nothing: it logs what goes wrong.
//
// "Kept" requests are stored when the network fails, and sent once more at the session's next begin, tick or
// end, also in a later run. All others are lost then.
namespace Plugins::MvAnalytics {

struct MvConfigModel;

namespace Services {

namespace Impls::Actual {
class SessionMvService;
}

// Wherever an event is made of a key: an empty key does nothing, no count counts 1, and the duration is in
// seconds.
struct IEventMvService {
  virtual ~IEventMvService() = default;

  // Stores the event, then posts all that are pending. Numbered events get the segment "numberInSameSession":
  // how often their key was numbered in this session, from 1.
  virtual void RecordEventAsync(MvEventModel event, bool useNumberInSameSession) = 0;
  virtual void RecordEventAsync(const std::string& key, bool useNumberInSameSession) = 0;
  virtual void RecordEventAsync(const std::string& key, std::optional<types::ValueMap> segmentation,
                                bool useNumberInSameSession, std::optional<int> count = {},
                                std::optional<double> sum = {}, std::optional<double> duration = {}) = 0;

  // Post the pending events of one kind, if there are any, as a kept request or not, and forget them.
  virtual void ReportAllRecordedViewEventsAsync(bool addToRequestQueue) = 0;
  virtual void ReportAllRecordedNonViewEventsAsync(bool addToRequestQueue) = 0;

  // These two pass by the pending events. A custom event is kept.
  virtual void ReportMultipleEventsAsync(std::vector<MvEventModel> events) = 0;
  virtual void ReportCustomEventAsync(const std::string& key,
                                      std::optional<types::ValueMap> segmentation = {},
                                      std::optional<int> count = {}, std::optional<double> sum = {},
                                      std::optional<double> duration = {}) = 0;
};

// Records visits of screens as view events. An empty name does nothing.
struct IViewMvService {
  virtual ~IViewMvService() = default;
  virtual void RecordOpenViewAsync(const std::string& name, bool hasSessionBegunWithView) = 0;
  // With the seconds since the view's first opening that was not closed, where there is one.
  virtual void RecordCloseViewAsync(const std::string& name, bool hasSessionBegunWithView) = 0;
};

struct IStarRatingMvService {
  virtual ~IStarRatingMvService() = default;
  // As a custom event. A rating outside 1 to 5 is ignored.
  virtual void ReportStarRatingAsync(const std::string& platform, const std::string& appVersion,
                                     int rating) = 0;
};

struct IBalanceMvService {
  virtual ~IBalanceMvService() = default;
  // Kept. What is spent is negative.
  virtual void RecordChangeVirtualCurrencyBalance(const std::string& virtualCurrency, std::int64_t delta,
                                                  const std::string& source,
                                                  const std::optional<std::string>& sourceArgument) = 0;
};

// Collects changes of the player's properties; a later one of a key takes the place of the earlier.
struct IUserDetailsMvService {
  virtual ~IUserDetailsMvService() = default;
  // Sends all changes of this run, also those that were sent before.
  virtual void SaveAsync() = 0;
  virtual void Set(const std::string& key, const types::Value& value) = 0;
  virtual void SetOnce(const std::string& key, const types::Value& value) = 0;
  virtual void Increment(const std::string& key) = 0;
  virtual void IncrementBy(const std::string& key, std::int64_t value) = 0;
  virtual void Multiply(const std::string& key, std::int64_t value) = 0;
  virtual void Max(const std::string& key, std::int64_t value) = 0;
  virtual void Min(const std::string& key, std::int64_t value) = 0;
};

// Tells the service how others know this device.
struct IThirdPartyIdMvService {
  virtual ~IThirdPartyIdMvService() = default;
  // Kept.
  virtual void SetAppmetricaDeviceId(const std::string& id) = 0;
};

// Sends nothing while the client has no path for crash reports.
struct ICrushReportsMvService {
  virtual ~ICrushReportsMvService() = default;
  // Reports errors and exceptions as fatal, where automatic crash reporting is on.
  virtual void LogCallback(const std::string& message, const std::string& stackTrace,
                           types::LogKind type) = 0;
  virtual void SendCrashReportAsync(const std::string& message, const std::string& stackTrace,
                                    types::LogKind type, std::optional<types::ValueMap> segments = {},
                                    bool nonfatal = true) = 0;
  // The latest ones go with every report, each cut to 1000 characters.
  virtual void AddBreadcrumbs(const std::string& value) = 0;
};

// The id under which the service knows this installation. It stays between runs.
struct IDeviceIdMvService {
  virtual ~IDeviceIdMvService() = default;
  virtual const std::string& DeviceId() const = 0;
  // Takes the first that is not blank: the stored id, the present one, the given one, the phone's own.
  virtual void InitDeviceId(const std::string& deviceId = {}) = 0;
  // Reports what is pending and ends the session under the old id, and begins one under the new.
  virtual void ChangeDeviceIdAndEndCurrentSessionAsync(const std::string& deviceId) = 0;
  // The session goes on under the new id.
  virtual void ChangeDeviceIdAndMergeSessionDataAsync(const std::string& deviceId) = 0;
  virtual void UpdateDeviceId(const std::string& newDeviceId) = 0;
};

// The client calls these itself when it starts.
struct IInitializationMvService {
  virtual ~IInitializationMvService() = default;
  virtual const std::string& ServerUrl() const = 0;
  // An ArgumentError for an empty address.
  virtual void Begin(const std::string& serverUrl) = 0;
  // Begins the first session, unless sessions are handled by hand.
  virtual void SetDefaults(const MvConfigModel& configModel,
                           Impls::Actual::SessionMvService& sessionMvService) = 0;
  virtual std::string GetBaseUrl() = 0;
};

// Where the player is; empty until set. No request carries these values.
struct IOptionalParametersMvService {
  virtual ~IOptionalParametersMvService() = default;
  virtual const std::string& CountryCode() const = 0;
  virtual const std::string& City() const = 0;
  virtual const std::string& Location() const = 0;
  virtual const std::string& IPAddress() const = 0;
  virtual void SetCountryCode(const std::string& countryCode) = 0;
  virtual void SetCity(const std::string& city) = 0;
  virtual void SetLocation(double latitude, double longitude) = 0;
  virtual void SetIPAddress(const std::string& ipAddress) = 0;
  virtual void DisableLocation() = 0;
};

struct IRemoteConfigMvService {
  virtual ~IRemoteConfigMvService() = default;
  // Nothing before a fetch has ended.
  virtual const std::optional<types::ValueMap>& Configs() const = 0;
  // Fetches them. Where that fails, the last ones that were ever fetched are taken.
  virtual void InitConfig() = 0;
};

}  // namespace Services

// Bound in the project's container, and ready before any service is initialised. Without the address of a
// server it is a client that only writes its calls to the log.
struct IMvAnalytics {
  virtual ~IMvAnalytics() = default;
  virtual Services::ICrushReportsMvService& CrushReports() = 0;
  virtual Services::IDeviceIdMvService& Device() = 0;
  virtual Services::IEventMvService& Events() = 0;
  virtual Services::IInitializationMvService& Initialization() = 0;
  virtual Services::IOptionalParametersMvService& OptionalParameters() = 0;
  virtual Services::IRemoteConfigMvService& RemoteConfigs() = 0;
  virtual Services::IStarRatingMvService& StarRating() = 0;
  virtual Services::IUserDetailsMvService& UserDetails() = 0;
  virtual Services::IViewMvService& Views() = 0;
  virtual Services::IBalanceMvService& Balance() = 0;
  virtual Services::IThirdPartyIdMvService& ThirdParty() = 0;
  // Posts all pending events.
  virtual void ReportAll() = 0;
};

}  // namespace Plugins::MvAnalytics
