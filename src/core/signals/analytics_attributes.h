#pragma once

#include <string>
#include <utility>

#include "types/type_token.h"

namespace Libs::AnalyticsMoravel::Handlers {
class MvAnalyticsEventHandler;
}
namespace Libs::AnalyticsAppMetrica {
class AppMetricaEventHandler;
}

// What records, fields, service operations and views say about the analytics events that are made of them.
// An attribute may name the back end that it is for, by the class that makes its events; otherwise it is for
// all of them.
namespace Libs::Analytics {

inline constexpr auto OwnAnalytics = types::TypeOf<AnalyticsMoravel::Handlers::MvAnalyticsEventHandler>();
inline constexpr auto AppMetrica = types::TypeOf<AnalyticsAppMetrica::AppMetricaEventHandler>();

// On a signal: each one that is fired becomes an event.
struct ISignalAnalytic {};

// On an operation of a proxied service: each call becomes an event, with what it returns.
struct AnalyticAttribute {};

// Names the event, or on a field its parameter.
struct OverrideAttribute {
  OverrideAttribute(std::string name) : Name(std::move(name)) {}
  OverrideAttribute(types::TypeToken service, std::string name)
      : AnalyticServiceType(service), Name(std::move(name)) {}

  types::TypeToken AnalyticServiceType;
  std::string Name;
};

// On a record: there is an event only when the field of that name is true.
struct SendIfAttribute {
  SendIfAttribute(std::string field) : FieldIsTrue(std::move(field)) {}
  SendIfAttribute(types::TypeToken service, std::string field)
      : AnalyticServiceType(service), FieldIsTrue(std::move(field)) {}

  types::TypeToken AnalyticServiceType;
  std::string FieldIsTrue;
};

// Makes no event, or on a field no parameter.
struct IgnoreAttribute {
  types::TypeToken AnalyticServiceType = {};
};

// A view whose fields carry the attributes below.
struct IAnalyticable {
  virtual ~IAnalyticable() = default;
};

// On a view's button or toggle: its use is an event.
struct UiEventAttribute {
  std::string Event;
  bool PublishEventWithDelay = false;
  // Adds the names of the open windows.
  bool ApplyPreviousWindowsNames = true;
};

// On a view's toggle or slider: its value is kept as a property of the player.
struct SettingsAttribute {
  std::string Parameter;
};

}  // namespace Libs::Analytics
