/*
 * Turns signals and the results of marked operations into named events with flat parameters. Both
 * handlers reduce what they receive to an attribute list and a Payload and pass these to Report,
 * which checks the platform and ignore attributes, gathers parameters from the record's fields,
 * settles the name and calls the subclass's SendEvent. Ignore and override attributes that name a
 * service type count only when it equals the token given at construction.
 */
#include "analytics/pipeline/event_handler.h"

#include <algorithm>

#include "analytics/pipeline/attributes.h"
#include "engine/device/device.h"
#include "types/text.h"

namespace Libs::Analytics {
namespace {

using types::ValueKind;

// Each pass takes one word, up to the next capital. The search starts at the second letter, so a
// word is never empty and the loop moves on. Every capital cuts, so UserID becomes user_i_d.
// SignalAdShown with Signal ignored gives ad_shown.
std::string GetOutcome(std::string_view income, std::string_view ignored) {
  const auto isCapital = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
  std::string outcome;
  while (!income.empty()) {
    const std::string_view word(income.begin(), std::find_if(income.begin() + 1, income.end(), isCapital));
    income.remove_prefix(word.size());
    if (word == ignored) continue;
    outcome += types::ToLower(word);
    if (!income.empty()) outcome += '_';
  }
  return outcome;
}

bool IsForThisPlatform(const types::AttributeList& attributes) {
  const auto* only = attributes.Find<PlatformOnlyAttribute>();
  // Without the attribute any platform will do; with it, an empty list admits none.
  return !only || std::ranges::count(only->Platforms, engine::Device::Current().settings().platform) > 0;
}

bool IsScalar(ValueKind kind) {
  return kind == ValueKind::Bool || kind == ValueKind::Char || kind == ValueKind::Integer ||
         kind == ValueKind::Float || kind == ValueKind::Text;
}

}  // namespace

std::string DefaultNamePattern::GetEventNameBySignal(std::string_view signalName) const {
  return GetOutcome(signalName, "Signal");
}

std::string DefaultNamePattern::GetEventParameterByField(std::string_view fieldName) const {
  return GetOutcome(fieldName, {});
}

const types::RecordType* RecordOf(const types::Value& value) {
  // The kind is checked before the cast, which itself checks nothing.
  if (value.IsEmpty() || value.Type()->kind() != ValueKind::Record) return nullptr;
  return static_cast<const types::RecordType*>(value.Type());
}

types::Value WithEnumAsName(types::Value value) {
  if (!value.IsEmpty() && value.Type()->kind() == ValueKind::Enum) return value.ToText();
  return value;
}

void AEventHandler::HandleSignal(const Payload& payload) {
  static const types::AttributeList none;
  Report(payload.record ? payload.record->attributes() : none, payload);
}

void AEventHandler::HandleSignalProxyAfter(const Proxifier::IReturnMessage& message) {
  // This also rules out a null MethodInfo, which the next line dereferences.
  if (!AttributeOf<AnalyticAttribute>(message)) return;
  const types::Operation& method = *message.MethodInfo();
  const types::Value& result = message.ReturnValue();
  // An empty result falls back on the declared type, and a missing one on void, so that there is
  // still a type to name the event after. Such an event has no parameters, as RecordOf gives null.
  const types::ValueType* resultType = result.IsEmpty() ? method.result : result.Type();
  Report(method.attributes,
         {resultType ? resultType->token() : types::TypeOf<void>(), RecordOf(result), result.Data()});
}

void AEventHandler::Report(const types::AttributeList& attributes, const Payload& payload) {
  if (!IsForThisPlatform(attributes) || IsIgnored(attributes)) return;

  types::ValueMap parameters;
  if (payload.record) {
    // Stays unset when the condition is meant for another back end, so that it cannot hold back
    // this one's event.
    std::string_view conditionField;
    const auto* condition = payload.record->attributes().Find<SendIfAttribute>();
    if (condition && IsMeant(condition->AnalyticServiceType)) conditionField = condition->FieldIsTrue;
    // A false condition drops the whole event, with whatever parameters were gathered before it.
    if (!AddParametersFromType(conditionField, *payload.record, payload.data, parameters)) return;
  }
  const std::string name = OverridingName(attributes);
  SendEvent(name.empty() ? namePattern_.GetEventNameBySignal(payload.type.Name()) : name, parameters);
}

bool AEventHandler::AddParametersFromType(std::string_view conditionField, const types::RecordType& type,
                                          const void* record, types::ValueMap& parameters) const {
  for (const types::Field& field : type.fields()) {
    if (!field.IsPublic()) continue;
    // Enumerations become text here, so they pass IsScalar below and are sent by name.
    const types::Value value = WithEnumAsName({field.Type(), field.In(record)});
    if (value.IsEmpty()) continue;
    // Tested before IsIgnored, so a field can decide about the event without being sent. Only a
    // public field gets this far.
    if (field.name == conditionField && value.Is<bool>() && !value.Get<bool>()) return false;
    if (IsIgnored(field.attributes)) continue;

    // Inner fields join the same map without a prefix, so a name used both outside and inside
    // counts as a duplicate. Values neither record nor scalar are left out.
    if (const types::RecordType* inner = RecordOf(value)) {
      // A false condition in there ends that record's parameters, not the event.
      const auto* condition = type.attributes().Find<SendIfAttribute>();
      AddParametersFromType(condition ? condition->FieldIsTrue : "", *inner, value.Data(), parameters);
    } else if (IsScalar(value.Type()->kind())) {
      const std::string name = OverridingName(field.attributes);
      parameters.Add(name.empty() ? namePattern_.GetEventParameterByField(field.name) : name, value);
    }
  }
  return true;
}

bool AEventHandler::IsIgnored(const types::AttributeList& attributes) const {
  return std::ranges::any_of(attributes.All<IgnoreAttribute>(),
                             [&](const IgnoreAttribute* each) { return IsMeant(each->AnalyticServiceType); });
}

std::string AEventHandler::OverridingName(const types::AttributeList& attributes) const {
  std::string last;
  for (const OverrideAttribute* each : attributes.All<OverrideAttribute>()) {
    // Later attributes replace earlier ones, whether or not they name a service type.
    if (IsMeant(each->AnalyticServiceType)) last = each->Name;
  }
  return last;
}

}  // namespace Libs::Analytics
