#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "types/value.h"

namespace types {

// Boxed values under names, in the order in which they came: {{"level", 3}, {"place", "Oasis"}}. A
// look-up goes through them all. In JSON it is one object.
class ValueMap {
 public:
  using Entry = std::pair<std::string, Value>;

  ValueMap() = default;
  ValueMap(std::initializer_list<Entry> entries);
  // For many entries: looks for no keys that are the same.
  static ValueMap OfDistinct(std::vector<Entry> entries);

  // A DuplicateKeyError when the key is there already.
  void Add(std::string key, Value value);
  // An entry that is there keeps its place.
  void Set(std::string key, Value value);
  // Null when there is no such key.
  const Value* Find(std::string_view key) const;

  std::size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

  // "level=3;place=Oasis"
  std::string ToString() const;
  friend bool operator==(const ValueMap&, const ValueMap&) = default;

 private:
  std::vector<Entry> entries_;
};

// Describes a map, or a class derived from one: a record without fields, which JSON holds as its map alone.
class MapType : public RecordType {
 public:
  using RecordType::RecordType;
  virtual ValueMap& Map(void* value) const = 0;
  virtual const ValueMap& Map(const void* value) const = 0;
  std::string ToText(const void* value, std::string_view) const override { return Map(value).ToString(); }
};

namespace detail {

inline constexpr FieldSpec NoFields[] = {FieldSpec::End()};

template <class T>
class MapTypeFor final : public ValueTypeFor<T, MapType> {
  using Base = ValueTypeFor<T, MapType>;

 public:
  MapTypeFor() : Base(ValueKind::Record, NoFields) {}
  ValueMap& Map(void* value) const override { return Base::As(value); }
  const ValueMap& Map(const void* value) const override { return Base::As(value); }
};

}  // namespace detail

template <std::derived_from<ValueMap> T>
struct Describe<T> {
  static const ValueType& Type() {
    static const detail::MapTypeFor<T> type;
    return type;
  }
};

// A box as a field or in a list: a record without fields, which JSON holds as what is in it. Reading gives
// nothing, bool, std::int64_t, std::uint64_t, double, std::string, std::vector<Value> or ValueMap.
template <>
struct Describe<Value> {
  static const ValueType& Type();
};

}  // namespace types
