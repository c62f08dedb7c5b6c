#pragma once

#include "analytics/backends/shared_handlers.h"
#include "analytics/client/mv_analytics.h"
#include "analytics/pipeline/abstract_analytic.h"
#include "analytics/pipeline/user_properties.h"

// Feeds the client of the game's own analytics service.
namespace Libs::AnalyticsMoravel {

class MvAnalytics final : public Analytics::AbstractAnalytic {
 public:
  INJECT(MvAnalytics(std::vector<Analytics::IAnalyticable*> analyticables, inject::SignalBus& signalBus))
      : AbstractAnalytic(std::move(analyticables), signalBus) {}
};

using UserProperties = Analytics::UserPropertyAttributes<MvAnalytics>;

// These three are not among the handlers that the back end is installed with.
namespace Handlers {

using Plugins::MvAnalytics::IMvAnalytics;

class MvAnalyticsUiHandler final : public Analytics::ASegmentUiHandler {
 public:
  MvAnalyticsUiHandler(SimpleUi::IWindowsController& windowController, IMvAnalytics& client);
};

class MvAnalyticsSaveSettingsHandler final : public Analytics::ASettingsSender {
 public:
  explicit MvAnalyticsSaveSettingsHandler(IMvAnalytics& client);
};

class MvAnalyticsViewHandler final : public Analytics::AbstractViewHandler {
 public:
  explicit MvAnalyticsViewHandler(IMvAnalytics& client) : client_(client) {}

 private:
  void PublishOpenView(const std::string& name) override;
  void PublishCloseView(const std::string& name) override;

  IMvAnalytics& client_;
};

}  // namespace Handlers
}  // namespace Libs::AnalyticsMoravel
