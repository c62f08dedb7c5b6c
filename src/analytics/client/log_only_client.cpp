/*
 * Provides a client that sends nothing: calls that would record, report or change something are,
 * with few exceptions, written to the log with their arguments. One small struct stands in for
 * each service interface, LogOnlyServices gathers them, and MvAnalyticsWrapper hands them out
 * through the accessors of AClient. Very little is remembered, namely the server's address and the
 * optional parameters. Getters without data return empty values and do not throw, so callers need
 * no special case for this client.
 */
#include "analytics/client/log_only_client.h"

#include "analytics/client/services/optional_parameters.h"
#include "analytics/client/settings.h"
#include "types/text.h"

namespace Plugins::MvAnalytics {
namespace Services::Impls::Wrapper {
namespace {

using std::optional;
using std::string;
using types::Value;
using types::ValueMap;

// The arguments fill {0}, {1} and so on by position, so their order has to follow the numbers in
// the text. The callers also pass optionals and whole value maps, which types::Format has to be
// able to write.
template <class... A>
void Tell(std::string_view format, const A&... arguments) {
  types::Log::Info(types::Format(format, arguments...));
}

// The names are picked by the numeric value of the kind, so their order is tied to that of
// types::LogKind. Value 2 gives "Warning"; a value of 5 or more has no name here and is written as
// its number.
string NameOf(types::LogKind kind) {
  static constexpr const char* names[] = {"Error", "Assert", "Warning", "Log", "Exception"};
  // The cast to an unsigned type turns a negative value into a very large one, so the one
  // comparison below covers both ends.
  const auto index = static_cast<std::size_t>(kind);
  return index < std::size(names) ? names[index] : std::to_string(index);
}

struct BalanceMvServiceWrapper final : IBalanceMvService {
  void RecordChangeVirtualCurrencyBalance(const string& virtualCurrency, std::int64_t delta,
                                          const string& source,
                                          const optional<string>& sourceArgument) override {
    Tell(
        "[BalanceMvServiceWrapper] RecordChangeVirtualCurrencyBalance, virtualCurrency: {0}, delta: {1}, "
        "source: {2}, sourceArgument: {3}",
        virtualCurrency, delta, source, sourceArgument);
  }
};

struct CrushReportsMvServiceWrapper final : ICrushReportsMvService {
  // The line is in the log already.
  void LogCallback(const string&, const string&, types::LogKind) override {}
  // The segments and the last flag have no parameter names, since neither appears in the logged
  // line.
  void SendCrashReportAsync(const string& message, const string& stackTrace, types::LogKind type,
                            optional<ValueMap>, bool) override {
    Tell("[CrushReportsMvServiceWrapper] Send crush report async, message: \n{0}\n{1}\n {2}", message,
         stackTrace, NameOf(type));
  }
  void AddBreadcrumbs(const string& value) override {
    Tell("[CrushReportsMvServiceWrapper] Add breadcrumbs, value: {0}", value);
  }
};

struct DeviceIdMvServiceWrapper final : IDeviceIdMvService {
  const string& DeviceId() const override { return none; }
  // The id is logged but not kept, so DeviceId() stays empty after this call and after the changes
  // below.
  void InitDeviceId(const string& deviceId) override {
    Tell("[DeviceIdMvServiceWrapper] init device id: {0}", deviceId);
  }
  void ChangeDeviceIdAndEndCurrentSessionAsync(const string& deviceId) override {
    Tell("[DeviceIdMvServiceWrapper] ChangeDeviceIdAndEndCurrentSessionAsync, device id: {0}", deviceId);
  }
  void ChangeDeviceIdAndMergeSessionDataAsync(const string& deviceId) override {
    Tell("[DeviceIdMvServiceWrapper] ChangeDeviceIdAndMergeSessionDataAsync, device id: {0}", deviceId);
  }
  void UpdateDeviceId(const string& newDeviceId) override {
    Tell("[DeviceIdMvServiceWrapper] UpdateDeviceId, device id: {0}", newDeviceId);
  }

  // DeviceId() returns a reference and so needs a string that lives as long as the service. Being
  // const, it cannot be filled by a later call.
  const string none;
};

struct EventMvServiceWrapper final : IEventMvService {
  void RecordEventAsync(MvEventModel event, bool) override {
    Tell("[EventMvServiceWrapper] RecordEventAsync: {0}", event);
  }
  void RecordEventAsync(const string& key, bool) override {
    Tell("[EventMvServiceWrapper] RecordEventAsync, key: {0}", key);
  }
  // The flag after the segmentation is left out of the line. Count, sum and duration are optional
  // and go to the formatter as they are, set or not.
  void RecordEventAsync(const string& key, optional<ValueMap> segmentation, bool, optional<int> count,
                        optional<double> sum, optional<double> duration) override {
    Tell("[EventMvServiceWrapper] RecordEventAsync, key: {0}, segments: {1}, count: {2}, sum: {3}, dur: {4}",
         key, segmentation, count, sum, duration);
  }
  void ReportAllRecordedViewEventsAsync(bool addToRequestQueue) override {
    Tell("[EventMvServiceWrapper] ReportAllRecordedViewEventsAsync, addToRequestQueue: {0}",
         addToRequestQueue);
  }
  void ReportAllRecordedNonViewEventsAsync(bool addToRequestQueue) override {
    Tell("[EventMvServiceWrapper] ReportAllRecordedNonViewEventsAsync, addToRequestQueue: {0}",
         addToRequestQueue);
  }
  void ReportMultipleEventsAsync(std::vector<MvEventModel> events) override {
    // Only the number of events is logged, so their keys and segments cannot be found in the log.
    Tell("[EventMvServiceWrapper] ReportMultipleEventsAsync, events: {0}", events.size());
  }
  void ReportCustomEventAsync(const string& key, optional<ValueMap> segmentation, optional<int> count,
                              optional<double> sum, optional<double> duration) override {
    Tell(
        "[EventMvServiceWrapper] ReportCustomEventAsync, key: {0}, segments: \n{1}\n, int: {2}, sum: {3}, "
        "dur: {4}",
        key, segmentation, count, sum, duration);
  }
};

struct InitializationMvServiceWrapper final : IInitializationMvService {
  const string& ServerUrl() const override { return url; }
  void Begin(const string& serverUrl) override {
    Tell("[InitializationMvServiceWrapper] Begin, serverUrl: {0}", serverUrl);
    // Kept because ServerUrl() returns a reference to it. Before Begin it is empty.
    url = serverUrl;
  }
  // The session service is part of the interface's signature but is not touched here, so no
  // session starts from this call. The settings are logged field by field.
  void SetDefaults(const MvConfigModel& configModel, Actual::SessionMvService&) override {
    Tell("[InitializationMvServiceWrapper] SetDefaults, model: \n{0}", types::FieldsText(configModel));
  }
  string GetBaseUrl() override {
    Tell("[InitializationMvServiceWrapper] GetBaseUrl");
    // Empty whatever address Begin was given; the address itself comes from ServerUrl().
    return {};
  }

  string url;
};

// Derives from the working service and not from a bare interface, so whatever is not overridden
// here behaves as it does in the client that talks to a server.
struct OptionalParametersMvServiceWrapper final : Actual::OptionalParametersMvService {
  void SetLocation(double latitude, double longitude) override {
    // The location is kept in the base's field as readable text and not logged: 1.5 and 2.5 become
    // "latitude: 1.5, longitude: 2.5".
    location_ = types::Format("latitude: {0}, longitude: {1}", latitude, longitude);
  }
  void DisableLocation() override { Tell("[OptionalParametersMvServiceWrapper] DisableLocation"); }
};

struct RemoteConfigMvServiceWrapper final : IRemoteConfigMvService {
  const optional<ValueMap>& Configs() const override { return none; }
  void InitConfig() override { Tell("[RemoteConfigMvServiceWrapper] InitConfig"); }

  // Stays without a value for the life of the service, since InitConfig fetches nothing. Callers
  // of Configs() have to cope with having no configs.
  const optional<ValueMap> none;
};

struct StarRatingMvServiceWrapper final : IStarRatingMvService {
  void ReportStarRatingAsync(const string& platform, const string& appVersion, int rating) override {
    Tell("[StarRatingMvServiceWrapper] ReportStarRatingAsync, platform: {0}, appVersion: {1}, rating: {2}",
         platform, appVersion, rating);
  }
};

struct ThirdPartyIdMvServiceWrapper final : IThirdPartyIdMvService {
  void SetAppmetricaDeviceId(const string& id) override {
    Tell("[ThirdPartyIdMvServiceWrapper] SetAppmetricaDeviceId, appmetrica device id: {0}", id);
  }
};

struct UserDetailsMvServiceWrapper final : IUserDetailsMvService {
  void SaveAsync() override { Tell("[UserDetailsMvServiceWrapper] SaveAsync"); }
  void Set(const string& key, const Value& value) override { TellChange("Set", key, value); }
  void SetOnce(const string& key, const Value& value) override { TellChange("SetOnce", key, value); }
  // Has no value to show and therefore writes its own line instead of going through TellChange.
  void Increment(const string& key) override {
    Tell("[UserDetailsMvServiceWrapper] Increment, key: {0}", key);
  }
  void IncrementBy(const string& key, std::int64_t value) override { TellChange("IncrementBy", key, value); }
  void Multiply(const string& key, std::int64_t value) override { TellChange("Multiply", key, value); }
  void Max(const string& key, std::int64_t value) override { TellChange("Max", key, value); }
  void Min(const string& key, std::int64_t value) override { TellChange("Min", key, value); }

  // Shared by the calls that take a key and a value; integers turn into a Value on the way in.
  // Max("level", 5) is logged as "[UserDetailsMvServiceWrapper] Max, key: level, value: 5".
  static void TellChange(const string& call, const string& key, const Value& value) {
    Tell("[UserDetailsMvServiceWrapper] {0}, key: {1}, value: {2}", call, key, value);
  }
};

struct ViewMvServiceWrapper final : IViewMvService {
  void RecordOpenViewAsync(const string& name, bool hasSessionBegunWithView) override {
    Tell("[ViewMvServiceWrapper] ReportOpenViewAsync, name: {0}, hasSessionBegunWithView: {1}", name,
         hasSessionBegunWithView);
  }
  void RecordCloseViewAsync(const string& name, bool hasSessionBegunWithView) override {
    Tell("[ViewMvServiceWrapper] ReportCloseViewAsync, name: {0}, hasSessionBegunWithView: {1}", name,
         hasSessionBegunWithView);
  }
};

// The member names have to be those that ServiceSet::Of reads, the same as in the Parts of
// MvAnalytics; a renamed member would stop services() from compiling.
struct LogOnlyServices {
  CrushReportsMvServiceWrapper crushReports;
  DeviceIdMvServiceWrapper device;
  EventMvServiceWrapper events;
  InitializationMvServiceWrapper initialization;
  OptionalParametersMvServiceWrapper optionalParameters;
  RemoteConfigMvServiceWrapper remoteConfigs;
  StarRatingMvServiceWrapper starRating;
  UserDetailsMvServiceWrapper userDetails;
  ViewMvServiceWrapper views;
  BalanceMvServiceWrapper balance;
  ThirdPartyIdMvServiceWrapper thirdParty;
};

}  // namespace
}  // namespace Services::Impls::Wrapper

namespace Impl {

using namespace Services;

// Deriving gives the class its nested type while the services themselves stay local to this file.
struct MvAnalyticsWrapper::Parts : Impls::Wrapper::LogOnlyServices {};

// The services exist from construction on, whereas MvAnalytics waits for OnCreated, so the
// accessors work here even before the component is created.
MvAnalyticsWrapper::MvAnalyticsWrapper() : parts_(std::make_unique<Parts>()) {}
MvAnalyticsWrapper::~MvAnalyticsWrapper() = default;

AClient::ServiceSet MvAnalyticsWrapper::services() { return ServiceSet::Of(*parts_); }

// Logs three lines in a fixed order: the report of the views, the report of the other events, and
// the save of the user details that this client adds.
void MvAnalyticsWrapper::ReportAll() {
  AClient::ReportAll();
  UserDetails().SaveAsync();
}

}  // namespace Impl
}  // namespace Plugins::MvAnalytics
