#pragma once

#include <span>

#include "core/proxies/notifier.h"
#include "core/signals/analytics_attributes.h"
#include "types/record.h"

namespace Libs::Analytics {

// A signal of any type, for as long as it is being delivered.
struct Payload {
  types::TypeToken type;
  // Null for a signal that describes no fields.
  const types::RecordType* record;
  const void* data;

  // Null when it is of another type.
  template <class Signal>
  const Signal* As() const {
    return type == types::TypeOf<Signal>() ? static_cast<const Signal*>(data) : nullptr;
  }
};

// Hears all that its back end hears, and overrides what it cares about. What it raises reaches whoever fired
// the signal or called the service.
struct IAnalyticHandler {
  virtual ~IAnalyticHandler() = default;
  virtual void HandleSignal(const Payload& /*payload*/) {}
  virtual void HandleSignalProxyBefore(const Proxifier::IMethodMessage& /*message*/) {}
  virtual void HandleSignalProxyAfter(const Proxifier::IReturnMessage& /*message*/) {}
  // Once, when the back end starts.
  virtual void HandleAnalyticables(std::span<IAnalyticable* const> /*analyticables*/) {}
};

// The attribute of that kind on the operation that was called, or null.
template <class Attribute>
const Attribute* AttributeOf(const Proxifier::IMethodMessage& message) {
  return message.MethodInfo() ? message.MethodInfo()->attributes.Find<Attribute>() : nullptr;
}

}  // namespace Libs::Analytics
