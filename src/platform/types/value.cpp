/*
 * Boxes a copy of a described value beside a pointer to its description, which then supplies the
 * comparison, the text and the check on typed access.
 */
#include "types/value.h"

namespace types {

Value::Value(const ValueType& type, const void* value) {
  if (type.kind() == ValueKind::Optional) {
    const auto& optional = static_cast<const OptionalType&>(type);
    // Goes on through nested optionals to the innermost value; an empty one at whatever depth
    // leaves both members null.
    if (const void* held = optional.Get(value)) *this = Value(optional.Element(), held);
    return;
  }
  data_ = type.NewCopy(value);
  type_ = &type;
}

void Value::RequireType(TypeToken wanted) const {
  if (type_ && type_->token() == wanted) return;
  throw InvalidCastError("The value is " + (type_ ? type_->token().Name() : std::string("empty")) + ", not " +
                         wanted.Name());
}

std::string Value::ToText(std::string_view format) const {
  return type_ ? type_->ToText(data_.get(), format) : std::string();
}

bool Value::operator==(const Value& other) const {
  // At least one side is empty here, so the pointers match only when both are.
  if (!type_ || !other.type_) return type_ == other.type_;
  return type_->token() == other.type_->token() && type_->Equal(data_.get(), other.data_.get());
}

}  // namespace types
