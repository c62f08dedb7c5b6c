#pragma once

#include <memory>

#include "analytics/client/client_base.h"

namespace Plugins::MvAnalytics::Impl {

// The client of a game without a server: it has no store and no session, and writes its calls to the log.
class MvAnalyticsWrapper final : public AClient {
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

  void ReportAll() override;

 private:
  struct Parts;

  ServiceSet services() override;
  const std::unique_ptr<Parts> parts_;
};

}  // namespace Plugins::MvAnalytics::Impl
