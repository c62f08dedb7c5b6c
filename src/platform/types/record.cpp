#include "types/record.h"

namespace types {

std::string_view Field::FileName() const {
  const StoredName* stored = attributes.Find<StoredName>();
  return stored ? std::string_view(stored->name) : name;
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
