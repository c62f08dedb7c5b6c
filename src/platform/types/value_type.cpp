#include "types/value_type.h"

#include "types/text.h"

namespace types {

void ValueType::ThrowUnable(const char* done) const {
  throw NotSupportedError("Values of " + token_.Name() + " cannot be " + done);
}

std::string ValueType::ToText(const void*, std::string_view) const { return token_.Name(); }

std::string IntegerType::ToText(const void* value, std::string_view format) const {
  const std::int64_t number = Get(value);
  switch (kind()) {
    case ValueKind::Bool:
      return number != 0 ? "True" : "False";
    case ValueKind::Char:
      return std::string(1, static_cast<char>(number));
    case ValueKind::Enum:
      if (format.empty() || EqualsIgnoreCase(format, "G")) return EnumText(Members(), number);
      break;
    default:
      break;
  }
  if (IsUnsigned64() && number < 0) return std::to_string(static_cast<std::uint64_t>(number));
  return FormatNumber(number, format);
}

std::string FloatType::ToText(const void* value, std::string_view format) const {
  const double number = Get(value);
  if (!format.empty()) return FormatNumber(number, format);
  return size() == sizeof(float) ? NumberText(static_cast<float>(number)) : NumberText(number);
}

std::string TextType::ToText(const void* value, std::string_view) const { return Get(value); }

std::string OptionalType::ToText(const void* value, std::string_view format) const {
  const void* held = Get(value);
  return held ? Element().ToText(held, format) : std::string();
}

}  // namespace types
