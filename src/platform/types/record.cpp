#include "types/record.h"

namespace types {

std::string_view Field::FileName() const {
  const StoredName* stored = attributes.Find<StoredName>();
  if (stored) return stored->name;
  std::string_view own = name;
  if (own.ends_with('_')) own.remove_suffix(1);
  return own;
}

const Field* RecordType::Find(std::string_view name) const {
  for (const Field& field : fields_) {
    if (field.name == name) return &field;
  }
  return nullptr;
}

const ValueType& Describe<std::string>::Type() {
  static const detail::TextTypeFor type(ValueKind::Text);
  return type;
}

}  // namespace types
