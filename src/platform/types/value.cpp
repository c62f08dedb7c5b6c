#include "types/value.h"

namespace types {

Value::Value(const ValueType& type, const void* value) {
  if (type.kind() == ValueKind::Optional) {
    const auto& optional = static_cast<const OptionalType&>(type);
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

bool operator==(const Value& left, const Value& right) {
  if (!left.type_ || !right.type_) return left.type_ == right.type_;
  return left.type_->token() == right.type_->token() &&
         left.type_->Equal(left.data_.get(), right.data_.get());
}

}  // namespace types
