/*
 * Declares the client's smaller services, each behind an interface of its own. Those that send
 * requests share a base holding the utilities and the request helper, and the device id service
 * works through the session and event services. Collaborators are references throughout, so
 * whoever builds these objects must keep the collaborators alive longer. Some services gather
 * state before it is sent, such as breadcrumbs and property updates.
 */
#pragma once

#include <deque>

#include "analytics/client/mv_analytics.h"
#include "analytics/client/settings.h"
#include "analytics/client/transport/request_helper.h"

// The smaller services of the client.
namespace Plugins::MvAnalytics::Services::Impls::Actual {

class InitializationMvService final : public IInitializationMvService {
 public:
  const std::string& ServerUrl() const override { return serverUrl_; }
  void Begin(const std::string& serverUrl) override;
  // Begins the first session unless sessions are handled manually, so the device id and the server
  // address should be set by then.
  void SetDefaults(const MvConfigModel& configModel, SessionMvService& sessionMvService) override;
  // Built from the address that Begin stored, so Begin has to come first.
  std::string GetBaseUrl() override;

 private:
  std::string serverUrl_;
};

// Keeps the id in memory and in the device's preferences; UpdateDeviceId writes both, so that they
// agree.
class DeviceIdMvService final : public IDeviceIdMvService {
 public:
  DeviceIdMvService(const IMvUtils& mvUtils, SessionMvService& sessionMvService,
                    IEventMvService& eventMvService)
      : mvUtils_(mvUtils), sessionMvService_(sessionMvService), eventMvService_(eventMvService) {}

  const std::string& DeviceId() const override { return deviceId_; }
  void InitDeviceId(const std::string& deviceId) override;
  void ChangeDeviceIdAndEndCurrentSessionAsync(const std::string& deviceId) override;
  // Replaces the id alone. The session is neither ended nor begun again, and what follows goes out
  // under the new id.
  void ChangeDeviceIdAndMergeSessionDataAsync(const std::string& deviceId) override {
    UpdateDeviceId(deviceId);
  }
  void UpdateDeviceId(const std::string& newDeviceId) override;

 private:
  const IMvUtils& mvUtils_;
  SessionMvService& sessionMvService_;
  IEventMvService& eventMvService_;
  std::string deviceId_;
};

// For services that make requests of their own.
class RequestingService {
 public:
  // The services below inherit this privately, so the helpers stay out of reach of their users.
  RequestingService(const IMvUtils& mvUtils, RequestMvHelper& requestMvHelper)
      : mvUtils_(mvUtils), requestMvHelper_(requestMvHelper) {}

 protected:
  const IMvUtils& mvUtils_;
  RequestMvHelper& requestMvHelper_;
};

class BalanceMvService final : public IBalanceMvService, RequestingService {
 public:
  using RequestingService::RequestingService;
  void RecordChangeVirtualCurrencyBalance(const std::string& virtualCurrency, std::int64_t delta,
                                          const std::string& source,
                                          const std::optional<std::string>& sourceArgument) override;
};

class ThirdPartyIdMvService final : public IThirdPartyIdMvService, RequestingService {
 public:
  using RequestingService::RequestingService;
  void SetAppmetricaDeviceId(const std::string& id) override;
};

// Gathers breadcrumbs as the game runs and attaches them to each crash report. Reports come from
// the log, if the configuration allows it, or from a direct call.
class CrushReportsMvService final : public ICrushReportsMvService, RequestingService {
 public:
  CrushReportsMvService(const IMvUtils& mvUtils, RequestMvHelper& requestMvHelper,
                        const MvConfigModel& configModel)
      : RequestingService(mvUtils, requestMvHelper), configModel_(configModel) {}

  void LogCallback(const std::string& message, const std::string& stackTrace, types::LogKind type) override;
  void SendCrashReportAsync(const std::string& message, const std::string& stackTrace, types::LogKind type,
                            std::optional<types::ValueMap> segments, bool nonfatal) override;
  void AddBreadcrumbs(const std::string& value) override;

 private:
  // Read anew at each use, so a changed setting counts from the next log line or breadcrumb.
  const MvConfigModel& configModel_;
  // A deque, because entries join at the back and leave at the front.
  std::deque<std::string> crashBreadcrumbs_;
  // True while a report is being sent; a report that its own logging would cause is dropped
  // meanwhile.
  bool isReporting_ = false;
};

// The setters merely note updates in memory, and nothing is sent until SaveAsync.
class UserDetailsMvService final : public IUserDetailsMvService, RequestingService {
  using Operator = UserPropertyUpdate::Operator;

 public:
  using RequestingService::RequestingService;
  void SaveAsync() override;
  void Set(const std::string& key, const types::Value& value) override { Add(key, Operator::Set, value); }
  void SetOnce(const std::string& key, const types::Value& value) override {
    Add(key, Operator::SetOnce, value);
  }
  // The same as IncrementBy with 1.
  void Increment(const std::string& key) override { Add(key, Operator::Inc, 1); }
  void IncrementBy(const std::string& key, std::int64_t value) override { Add(key, Operator::Inc, value); }
  void Multiply(const std::string& key, std::int64_t value) override { Add(key, Operator::Mul, value); }
  void Max(const std::string& key, std::int64_t value) override { Add(key, Operator::Max, value); }
  void Min(const std::string& key, std::int64_t value) override { Add(key, Operator::Min, value); }

 private:
  void Add(const std::string& key, Operator operation, const types::Value& value);

  // In the order in which the keys were last changed, with no key twice.
  std::vector<UserPropertyUpdate> updates_;
};

// Prefers the configuration fetched from the server and falls back to the copy stored by an
// earlier fetch.
class RemoteConfigMvService final : public IRemoteConfigMvService, RequestingService {
 public:
  RemoteConfigMvService(const IMvUtils& mvUtils, RequestMvHelper& requestMvHelper,
                        Dao<ConfigEntity>& configDao)
      : RequestingService(mvUtils, requestMvHelper), configDao_(configDao) {}

  const std::optional<types::ValueMap>& Configs() const override { return configs_; }
  void InitConfig() override;

 private:
  // Returns false if the text cannot be parsed; the configuration and the stored row are then
  // unchanged.
  bool TakeFetched(const std::string& json);
  void TakeStored();

  Dao<ConfigEntity>& configDao_;
  // Has no value until a fetched or stored configuration was read, which differs from a
  // configuration that is read but empty.
  std::optional<types::ValueMap> configs_;
};

}  // namespace Plugins::MvAnalytics::Services::Impls::Actual
