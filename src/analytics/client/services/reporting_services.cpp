/*
 * Carries out the client's smaller duties: the server address, the device id, currency changes,
 * crash reports, user properties and the remote configuration. Most of them build a JSON body or
 * an address and hand it to the shared request helper. The device id service drives the event and
 * session services instead, in a fixed order. The device id and the fetched configuration are also
 * stored on the device, while breadcrumbs and property updates live in memory.
 */
#include "analytics/client/services/reporting_services.h"

#include <fmt/ranges.h>

#include "analytics/client/services/session_service.h"
#include "analytics/device_report.h"
#include "analytics/guarded.h"
#include "core/values/texts.h"
#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "engine/device/prefs.h"
#include "types/text.h"
#include "web/address.h"

namespace Plugins::MvAnalytics::Services::Impls::Actual {
namespace {

constexpr std::string_view DeviceIdKey = "DeviceID";
constexpr int LongestBreadcrumb = 1000;

}  // namespace

// --- start

void InitializationMvService::Begin(const std::string& serverUrl) {
  serverUrl_ = serverUrl;
  if (serverUrl.empty()) throw types::ArgumentError("Server URL is required.");
}

void InitializationMvService::SetDefaults(const MvConfigModel& configModel,
                                          SessionMvService& sessionMvService) {
  if (!configModel.EnableManualSessionHandling) sessionMvService.ExecuteBeginSession();
}

std::string InitializationMvService::GetBaseUrl() { return web::Below(serverUrl_, "i?"); }

// --- device id

void DeviceIdMvService::InitDeviceId(const std::string& deviceId) {
  // The stored id wins, then one this object already has, then the argument, and last a generated
  // one. With "a" stored and "b" passed, the id is "a" and nothing is written. The later cases go
  // through UpdateDeviceId, so the next start finds their id stored.
  const auto isBlank = &IMvUtils::IsNullEmptyOrWhitespace;
  const std::string stored = engine::Device::Current().prefs().GetText(DeviceIdKey);
  if (!isBlank(stored))
    deviceId_ = stored;
  else if (!isBlank(deviceId_))
    UpdateDeviceId(deviceId_);
  else
    UpdateDeviceId(isBlank(deviceId) ? mvUtils_.GetUniqueDeviceId() : deviceId);
}

void DeviceIdMvService::ChangeDeviceIdAndEndCurrentSessionAsync(const std::string& deviceId) {
  // The order matters: events and the session's end are handed over while the old id is still in
  // place, and the new session begins under the new one. Passing false keeps the session timer,
  // which the following begin then reuses. If a step raises, Guarded logs it and the remaining
  // steps are skipped.
  Guarded([&] {
    eventMvService_.ReportAllRecordedViewEventsAsync(true);
    eventMvService_.ReportAllRecordedNonViewEventsAsync(true);
    sessionMvService_.ExecuteEndSession(false);
    UpdateDeviceId(deviceId);
    sessionMvService_.ExecuteBeginSession();
  });
}

void DeviceIdMvService::UpdateDeviceId(const std::string& newDeviceId) {
  deviceId_ = newDeviceId;
  engine::Device::Current().prefs().SetText(DeviceIdKey, deviceId_);
}

// --- balances and foreign ids

void BalanceMvService::RecordChangeVirtualCurrencyBalance(const std::string& virtualCurrency,
                                                          std::int64_t delta, const std::string& source,
                                                          const std::optional<std::string>& sourceArgument) {
  const types::ValueMap change{{"vc", virtualCurrency},
                               {"d", delta},
                               {"s", source},
                               {"arg", sourceArgument},
                               {"ts", TimestampNow()},
                               {"appv", engine::Device::Current().settings().appVersion},
                               {"rp", DeviceReport::RuntimePlatform()}};
  Guarded([&] {
    requestMvHelper_.SendRequestAsync(mvUtils_.GetBalanceInputUrl(), RequestType::Post, change, true);
  });
}

void ThirdPartyIdMvService::SetAppmetricaDeviceId(const std::string& id) {
  // The id travels in the path, so the body is just the JSON literal null.
  requestMvHelper_.PostAsync(
      mvUtils_.GetThirdPartyInputUrl() + "/appmetrica/deviceid/" + web::PathSegment(id), "null", true);
}

// --- crash reports

void CrushReportsMvService::LogCallback(const std::string& message, const std::string& stackTrace,
                                        types::LogKind type) {
  const bool isCrash = type == types::LogKind::Error || type == types::LogKind::Exception;
  if (isCrash && configModel_.EnableAutomaticCrashReporting)
    SendCrashReportAsync(message, stackTrace, type, {}, false);
}

void CrushReportsMvService::SendCrashReportAsync(const std::string& message, const std::string& stackTrace,
                                                 types::LogKind, std::optional<types::ValueMap> segments,
                                                 bool nonfatal) {
  // An empty address is tested before the flag is touched. In the other order that early return
  // would leave the flag set and block the reports that follow.
  const std::string url = mvUtils_.GetCrushInputUrl();
  // A report that fails is logged, and that line must not make the next report.
  if (url.empty() || std::exchange(isReporting_, true)) return;
  Guarded([&] {
    MvExceptionDetailModel report = MvExceptionDetailModel::ExceptionDetailModel();
    report.Manufacture = engine::Device::Current().phone().facts().model;
    report.Name = message;
    report.Error = stackTrace;
    report.Nonfatal = nonfatal;
    // Oldest first, one to a line. They are not cleared here, so the next report carries them
    // again.
    report.Logs = fmt::format("{}", fmt::join(crashBreadcrumbs_, "\n"));
    report.Custom = std::move(segments);
    requestMvHelper_.PostAsync(url, CompactJson(types::ValueMap{{"crash", StoredJson(report)}}), false);
  });
  // Reached after a failed report too, since Guarded lets no exception out.
  isReporting_ = false;
}

void CrushReportsMvService::AddBreadcrumbs(const std::string& value) {
  // Each call adds one entry and drops at most one, the oldest. With a limit of 100, the 101st
  // breadcrumb pushes out the first.
  crashBreadcrumbs_.push_back(StringExtension::FirstCharacters(value, LongestBreadcrumb));
  if (std::ssize(crashBreadcrumbs_) > configModel_.TotalBreadcrumbsAllowed) crashBreadcrumbs_.pop_front();
}

// --- user properties

void UserDetailsMvService::SaveAsync() {
  Guarded(
      [&] { requestMvHelper_.PutAsync(mvUtils_.GetUserDetailsInputUrl(), CompactJson(updates_), false); });
}

void UserDetailsMvService::Add(const std::string& key, Operator operation, const types::Value& value) {
  // A key has at most one pending update. After IncrementBy("gold", 5) and Set("gold", 9) only the
  // Set is left, at the end of the list.
  std::erase_if(updates_, [&](const UserPropertyUpdate& pending) { return pending.Key == key; });
  updates_.push_back({key, {operation, value}});
}

// --- remote configuration

void RemoteConfigMvService::InitConfig() {
  types::ValueMap query = mvUtils_.GetAppKeyAndDeviceIdParams();
  query.Add("method", "fetch_remote_config");
  std::string url = mvUtils_.GetRemoteConfigOutputUrl();
  // Each pair starts with an ampersand, so the base address must already have its question mark.
  // Escaping keeps special characters in a value from splitting the query.
  for (const auto& [key, value] : query)
    url += fmt::format("&{}={}", types::EscapeUrl(key), types::EscapeUrl(value.ToText()));
  // The callback uses this service, which therefore has to be alive when the answer arrives.
  requestMvHelper_.GetAsync(url, false, [this](const MvResponse& response) {
    if (!response.IsSuccess() || !TakeFetched(response.Data)) TakeStored();
  });
}

bool RemoteConfigMvService::TakeFetched(const std::string& json) {
  try {
    // Parsing comes before the table is touched, so an unreadable answer leaves the last good row
    // for TakeStored.
    configs_ = ReadJsonObject<types::ValueMap>(json);
  } catch (const types::FormatError&) {
    return false;
  }
  // Emptying the table first keeps it to one row, the one that TakeStored reads from the front.
  configDao_.RemoveAll();
  configDao_.Save({configDao_.GenerateNewId(), json});
  return true;
}

void RemoteConfigMvService::TakeStored() {
  const std::vector<ConfigEntity> rows = configDao_.LoadAll();
  if (rows.empty()) return;
  try {
    configs_ = ReadJsonObject<types::ValueMap>(rows.front().Json);
    types::Log::Info(fmt::format("Configs: {}", configs_->size()));
  } catch (const types::FormatError& error) {
    WarnOfUnreadableRow(configDao_.Table(), error);
    // Once deleted, the bad row cannot fail again at the next start.
    configDao_.Remove(rows.front().Id);
  }
}

}  // namespace Plugins::MvAnalytics::Services::Impls::Actual
