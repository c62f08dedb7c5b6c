#pragma once

#include <string>
#include <string_view>

#include "analytics/pipeline/handler.h"
#include "types/value_map.h"

namespace Libs::Analytics {

// Names events and parameters where no attribute does.
struct INamePattern {
  virtual ~INamePattern() = default;
  virtual std::string GetEventNameBySignal(std::string_view signalName) const = 0;
  virtual std::string GetEventParameterByField(std::string_view fieldName) const = 0;
};

// Every capital begins a word: SignalInAppPurchase is in_app_purchase, and RewardX2 is reward_x2.
class DefaultNamePattern final : public INamePattern {
 public:
  std::string GetEventNameBySignal(std::string_view signalName) const override;
  std::string GetEventParameterByField(std::string_view fieldName) const override;
};

// Makes an event of each signal, and of the result of each analytic operation: its name from the type, its
// parameters from the public fields, as far as their attributes say nothing else.
class AEventHandler : public IAnalyticHandler {
 public:
  void HandleSignal(const Payload& payload) override;
  void HandleSignalProxyAfter(const Proxifier::IReturnMessage& message) override;

 protected:
  // The subclass, by which attributes name the back end.
  explicit AEventHandler(types::TypeToken handlerClass) : handlerClass_(handlerClass) {}

  // The values are bools, numbers and texts.
  virtual void SendEvent(const std::string& name, const types::ValueMap& parameters) = 0;

 private:
  // The attributes are those of the signal or of the operation.
  void Report(const types::AttributeList& attributes, const Payload& payload);
  // False as soon as the field of that name is false. A DuplicateKeyError for two parameters of one name.
  bool AddParametersFromType(std::string_view conditionField, const types::RecordType& type,
                             const void* record, types::ValueMap& parameters) const;

  bool IsMeant(types::TypeToken serviceType) const { return !serviceType || serviceType == handlerClass_; }
  bool IsIgnored(const types::AttributeList& attributes) const;
  // Empty when there is none.
  std::string OverridingName(const types::AttributeList& attributes) const;

  types::TypeToken handlerClass_;
  DefaultNamePattern namePattern_;
};

// The description of the value's fields; null for anything but a record.
const types::RecordType* RecordOf(const types::Value& value);
// A member of an enumeration as its name, anything else as it is.
types::Value WithEnumAsName(types::Value value);

}  // namespace Libs::Analytics
