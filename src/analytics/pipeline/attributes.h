#pragma once

#include <concepts>
#include <string>
#include <utility>
#include <vector>

#include "core/signals/analytics_attributes.h"
#include "types/value.h"

namespace engine {
enum class Platform;
}

// The analytics attributes that few need; the common ones are in core/signals/analytics_attributes.h.
namespace Libs::Analytics {

// A bool and nothing else: a text in quotes would rather become a bool than a string.
template <class T>
concept Flag = std::same_as<T, bool>;

// On a signal or an operation: it makes events on these platforms alone.
struct PlatformOnlyAttribute {
  std::vector<engine::Platform> Platforms;
};

// On an operation of a proxied service, whose one argument is the player's new name.
struct UpdateUsernameAttribute {};

// --- No handler reads the values of the following.

// On a record that tells of money earned.
struct RevenueEventAttribute {
  std::string SendEventConditionFieldName = {};
};

// On the field that such a record names.
struct SendEventConditionAttribute {
  types::Value ExpectedValue;
};

// Describes an event for one back end.
struct AAnalyticAttribute {
  AAnalyticAttribute(std::string event, std::string sendEventConditionFieldName)
      : Event(std::move(event)), SendEventConditionFieldName(std::move(sendEventConditionFieldName)) {}
  AAnalyticAttribute(std::string event, std::vector<std::string> params, std::string returnValueParameter)
      : Event(std::move(event)),
        Params(std::move(params)),
        ReturnValueParameter(std::move(returnValueParameter)) {}
  AAnalyticAttribute(std::string event, std::vector<std::string> params,
                     Flag auto returnValueParameterAsClass)
      : Event(std::move(event)),
        Params(std::move(params)),
        ReturnValueParameterAsClass(returnValueParameterAsClass) {}
  AAnalyticAttribute(std::string event, Flag auto returnValueParameterAsClass)
      : Event(std::move(event)), ReturnValueParameterAsClass(returnValueParameterAsClass) {}

  std::string Event;
  std::string SendEventConditionFieldName;
  std::vector<std::string> Params;
  std::string ReturnValueParameter;
  bool ReturnValueParameterAsClass = false;

 protected:
  ~AAnalyticAttribute() = default;
};

}  // namespace Libs::Analytics
