#pragma once

#include <memory>

#include "analytics/client/mv_analytics.h"
#include "engine/objects/component.h"

namespace Plugins::MvAnalytics::Impl {

// The client of a game without a server: it has no store and no session, and writes its calls to the log.
class MvAnalyticsWrapper final : public engine::Component, public IMvAnalytics {
 public:
  // What stands in brackets before its lines.
  static constexpr const char* LogTags[] = {"BalanceMvServiceWrapper",
                                            "CrushReportsMvServiceWrapper",
                                            "DeviceIdMvServiceWrapper",
                                            "EventMvServiceWrapper",
                                            "InitializationMvServiceWrapper",
                                            "OptionalParametersMvServiceWrapper",
                                            "RemoteConfigMvServiceWrapper",
                                            "StarRatingMvServiceWrapper",
                                            "ThirdPartyIdMvServiceWrapper",
                                            "UserDetailsMvServiceWrapper",
                                            "ViewMvServiceWrapper"};

  MvAnalyticsWrapper();
  ~MvAnalyticsWrapper() override;

  Services::ICrushReportsMvService& CrushReports() override;
  Services::IDeviceIdMvService& Device() override;
  Services::IEventMvService& Events() override;
  Services::IInitializationMvService& Initialization() override;
  Services::IOptionalParametersMvService& OptionalParameters() override;
  Services::IRemoteConfigMvService& RemoteConfigs() override;
  Services::IStarRatingMvService& StarRating() override;
  Services::IUserDetailsMvService& UserDetails() override;
  Services::IViewMvService& Views() override;
  Services::IBalanceMvService& Balance() override;
  Services::IThirdPartyIdMvService& ThirdParty() override;
  void ReportAll() override;

 private:
  struct Parts;
  const std::unique_ptr<Parts> parts_;
};

}  // namespace Plugins::MvAnalytics::Impl
