/*
 * Builds the run-time descriptions of records and answers lookups in them. The constructor copies
 * the constant specs into fields, a base's fields then go in front of them, and both steps end by
 * rebuilding the index of stored names. The default record for comparisons is made on first demand
 * and shared between threads through an atomic pointer.
 */
#include "types/record.h"

#include <algorithm>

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

const Field* RecordType::FindStored(std::string_view name) const {
  const auto found =
      std::ranges::lower_bound(byStoredName_, name, {}, &std::pair<std::string_view, const Field*>::first);
  return found != byStoredName_.end() && found->first == name ? found->second : nullptr;
}

RecordType::RecordType(ValueKind kind, TypeToken token, const Lifetime& lifetime, FieldSpecs fields)
    : ValueType(kind, token, lifetime) {
  for (; fields->name; ++fields) {
    fields_.push_back({fields->name, fields->type, fields->offset,
                       fields->attributes ? fields->attributes() : AttributeList()});
  }
  SortNames();
}

void RecordType::AddBase(const RecordType& base, std::size_t offset) {
  // Works on a copy, so the base keeps its own offsets: a field at 8 in a base that lies 16 into
  // the record ends up at 24.
  std::vector<Field> inherited = base.fields();
  for (Field& field : inherited) field.offset += offset;
  fields_.insert(fields_.begin(), inherited.begin(), inherited.end());
  SortNames();
}

// The index points into fields_, so it must be rebuilt after every change of that vector. Among
// equal stored names the lower address sorts first, and FindStored therefore gives a base's field
// before the record's own.
void RecordType::SortNames() {
  byStoredName_.clear();
  for (const Field& field : fields_) byStoredName_.emplace_back(field.FileName(), &field);
  std::ranges::sort(byStoredName_);
}

const void* RecordType::Fresh() const {
  std::shared_ptr<void>* fresh = fresh_;
  if (!fresh) {
    // Several threads may build one at once. The exchange lets a single one win; a loser finds the
    // winner's pointer in fresh, and made frees its own copy.
    auto made = std::make_unique<std::shared_ptr<void>>(New());
    // Unless another thread was first.
    if (fresh_.compare_exchange_strong(fresh, made.get())) fresh = made.release();
  }
  return fresh->get();
}

namespace {

class SpecifiedRecordType final : public RecordType {
 public:
  explicit SpecifiedRecordType(const detail::RecordSpec& spec)
      : RecordType(ValueKind::Record, spec.token, *spec.lifetime, spec.fields()), toText_(spec.toText) {
    if (spec.base) AddBase(spec.base(), spec.baseOffset());
    if (spec.attributes) attributes_ = spec.attributes();
  }

  std::string ToText(const void* value, std::string_view format) const override {
    return toText_ ? toText_(value) : RecordType::ToText(value, format);
  }

 private:
  std::string (*toText_)(const void* record);
};

}  // namespace

const RecordType& detail::MakeRecordType(const RecordSpec& spec) { return *new SpecifiedRecordType(spec); }

std::string FieldsText(const RecordType& type, const void* record) {
  std::string text;
  for (const Field& field : type.fields()) {
    if (!text.empty()) text += ", ";
    text.append(field.name).append(": ").append(field.Type().ToText(field.In(record), {}));
  }
  return text;
}

const ValueType& Describe<std::string>::Type() {
  static const detail::TextTypeFor type(ValueKind::Text);
  return type;
}

}  // namespace types
