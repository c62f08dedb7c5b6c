#pragma once

#include "analytics/pipeline/attributes.h"

namespace Libs::AnalyticsAppMetrica {

// On an operation of a proxied service that takes price, quantity, currency, product and three more: each
// call is reported as revenue. Anywhere else it does nothing.
struct AppMetricaRevenueEventAttribute : Analytics::RevenueEventAttribute {
  AppMetricaRevenueEventAttribute() = default;
  explicit AppMetricaRevenueEventAttribute(std::string sendEventConditionFieldName)
      : RevenueEventAttribute{std::move(sendEventConditionFieldName)} {}
  explicit AppMetricaRevenueEventAttribute(Analytics::Flag auto paramsField) : ParamsField(paramsField) {}

  bool ParamsField = false;
};

}  // namespace Libs::AnalyticsAppMetrica
