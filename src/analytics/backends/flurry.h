#pragma once

#include <string>

#include "analytics/pipeline/attributes.h"
#include "types/value_map.h"

namespace Libs::AnalyticsFlurry {

// Bound by a FlurryInstaller, which no shipped context lists.
struct IFlurry {
  virtual ~IFlurry() = default;
  virtual void LogEvent(const std::string& eventId) = 0;
  virtual void LogEvent(const std::string& eventId, const types::ValueMap& parameters) = 0;
};

// No handler reads it.
struct FlurryEventAttribute : Analytics::AAnalyticAttribute {
  using AAnalyticAttribute::AAnalyticAttribute;
};

}  // namespace Libs::AnalyticsFlurry
