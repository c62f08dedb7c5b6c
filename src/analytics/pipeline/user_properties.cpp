/*
 * Turns marked signal fields and operation results into changes of user properties. The handlers
 * look up attributes through the function pointers set at construction; Update then checks the
 * property's name, turns an enumeration into its text and calls the subclass's Apply.
 */
#include "analytics/pipeline/user_properties.h"

#include "core/values/type_casts.h"

namespace Libs::Analytics {

void AUserPropertyUpdateHandler::HandleSignal(const Payload& payload) {
  if (!payload.record || !isUpdater_(payload.record->attributes())) return;
  for (const types::Field& field : payload.record->fields()) {
    const AbstractUserCustomPropertyAttribute* attribute = find_(field.attributes);
    // Fields are applied one by one in their order, so an error at a later field leaves the
    // earlier changes in place.
    if (attribute && field.IsPublic()) Update(*attribute, {field.Type(), field.In(payload.data)});
  }
}

void AUserPropertyUpdateHandler::HandleSignalProxyAfter(const Proxifier::IReturnMessage& message) {
  const types::Operation* method = message.MethodInfo();
  const AbstractUserCustomPropertyAttribute* attribute = method ? find_(method->attributes) : nullptr;
  if (!attribute) return;
  if (message.ReturnValue().IsEmpty()) {
    throw types::ArgumentError("[" + name_ +
                               "] Method return value should not be Null, methodMessage: " + method->name);
  }
  Update(*attribute, message.ReturnValue());
}

types::Value AUserPropertyUpdateHandler::Cast(const types::ValueType& to, const types::Value& value) {
  const std::optional<types::Value> cast = Core::Utils::AdditionalTypeExtensions::TryCast(to, value);
  // A value that cannot be cast comes back unchanged, and the Get in ApplyTo then raises the
  // error.
  return cast ? *cast : value;
}

void AUserPropertyUpdateHandler::Update(const AbstractUserCustomPropertyAttribute& attribute,
                                        const types::Value& value) {
  if (attribute.UserProperty.empty()) throw types::ArgumentError("UserProperty cannot be null or empty");
  Apply(attribute.OperationType, attribute.UserProperty, WithEnumAsName(value));
}

}  // namespace Libs::Analytics
