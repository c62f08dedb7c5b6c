/*
 * Keeps named boxed values in a vector in order of arrival and searches it from the front by key.
 * It also supplies the description through which a box can itself be a field or a list element.
 */
#include "types/value_map.h"

#include <algorithm>

namespace types {
namespace {

class BoxType final : public ValueTypeFor<Value, RecordType> {
 public:
  BoxType() : ValueTypeFor(ValueKind::Record, detail::NoFields) {}
  std::string ToText(const void* value, std::string_view format) const override {
    return As(value).ToText(format);
  }
};

}  // namespace

ValueMap::ValueMap(std::initializer_list<Entry> entries) {
  entries_.reserve(entries.size());
  // A key given twice raises the error of Add.
  for (const auto& [key, value] : entries) Add(key, value);
}

ValueMap ValueMap::OfDistinct(std::vector<Entry> entries) {
  ValueMap map;
  // Were a key in here twice, Find and Set would reach only the first entry.
  map.entries_ = std::move(entries);
  return map;
}

void ValueMap::Add(std::string key, Value value) {
  // Comes before the moves, so a refused key leaves the map unchanged.
  if (Find(key)) throw DuplicateKeyError("The map has the key '" + key + "' already");
  entries_.emplace_back(std::move(key), std::move(value));
}

void ValueMap::Set(std::string key, Value value) {
  const auto found = std::ranges::find(entries_, key, &Entry::first);
  if (found == entries_.end())
    entries_.emplace_back(std::move(key), std::move(value));
  else
    found->second = std::move(value);
}

const Value* ValueMap::Find(std::string_view key) const {
  const auto found = std::ranges::find(entries_, key, &Entry::first);
  return found == entries_.end() ? nullptr : &found->second;
}

std::string ValueMap::ToString() const {
  std::string text;
  for (const auto& [key, value] : entries_) {
    // Empty only before the first entry, since each one appends at least '='.
    if (!text.empty()) text += ';';
    text.append(key).append(1, '=').append(value.ToText());
  }
  return text;
}

const ValueType& Describe<Value>::Type() {
  static const BoxType type;
  return type;
}

}  // namespace types
