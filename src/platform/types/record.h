#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "types/attributes.h"
#include "types/for_each.h"
#include "types/value_type.h"

// RECORD(SignalContainerExpand, (ContainerUid), (IsInventory, Override{"inventory"})) stands last in a struct
// and names its fields in order, each with its attributes. RECORD_EXTENDS(Type, Base, …) puts the fields of a
// described base first. RECORD_ATTRIBUTES(SendIf{…}, …) gives attributes to the record itself.
#define RECORD(Type, ...)                                                      \
 public:                                                                       \
  using DescribedAs = Type;                                                    \
  template <class Self>                                                        \
  static void DescribeFields([[maybe_unused]] ::types::Fields<Self>& fields) { \
    FOR_EACH(RECORD_FIELD, __VA_ARGS__)                                        \
  }

#define RECORD_EXTENDS(Type, Base, ...)                       \
 public:                                                      \
  using DescribedAs = Type;                                   \
  template <class Self>                                       \
  static void DescribeFields(::types::Fields<Self>& fields) { \
    Base::DescribeFields(fields);                             \
    FOR_EACH(RECORD_FIELD, __VA_ARGS__)                       \
  }

#define RECORD_FIELD(field) RECORD_FIELD_ field
#define RECORD_FIELD_(name, ...) fields.template Add<&DescribedAs::name>(#name __VA_OPT__(, ) __VA_ARGS__);

#define RECORD_ATTRIBUTES(...) \
 public:                       \
  static ::types::AttributeList DescribeAttributes() { return ::types::MakeAttributes(__VA_ARGS__); }

namespace types {

// A field's name in JSON and content files where it differs from the name in code.
struct StoredName {
  std::string name;
};

// On a private stored field: written to files, but not among the fields that a record publishes.
struct Unpublished {};

struct Field {
  const char* name;
  const ValueType& (*type)();
  void* (*address)(void* record);
  AttributeList attributes;

  const ValueType& Type() const { return type(); }
  void* In(void* record) const { return address(record); }
  const void* In(const void* record) const { return address(const_cast<void*>(record)); }
  // The stored name, or else the name in code without the underscore that ends a class's private field.
  std::string_view FileName() const;
};

template <class... A>
AttributeList MakeAttributes(A&&... attributes) {
  AttributeList list;
  (list.Add(std::forward<A>(attributes)), ...);
  return list;
}

template <class Self>
class Fields {
 public:
  explicit Fields(std::vector<Field>& fields) : fields_(fields) {}

  template <auto Member, class... A>
  void Add(const char* name, A&&... attributes) {
    using Value = std::remove_reference_t<decltype(std::declval<Self&>().*Member)>;
    fields_.push_back({name, &ValueTypeOf<Value>,
                       [](void* record) -> void* { return &(static_cast<Self*>(record)->*Member); },
                       MakeAttributes(std::forward<A>(attributes)...)});
  }

 private:
  std::vector<Field>& fields_;
};

// A record's own description: its fields in declaration order, those of described bases first.
class RecordType : public ValueType {
 public:
  using ValueType::ValueType;
  const std::vector<Field>& fields() const { return fields_; }
  const AttributeList& attributes() const { return attributes_; }
  // By the name in code, or null.
  const Field* Find(std::string_view name) const;

 protected:
  std::vector<Field> fields_;
  AttributeList attributes_;
};

template <class T>
concept DescribedRecord = std::is_same_v<typename T::DescribedAs, T>;

namespace detail {

template <class T>
class RecordTypeFor final : public ValueTypeFor<T, RecordType> {
 public:
  RecordTypeFor() : ValueTypeFor<T, RecordType>(ValueKind::Record) {
    Fields<T> fields(this->fields_);
    T::DescribeFields(fields);
    if constexpr (requires { T::DescribeAttributes(); }) this->attributes_ = T::DescribeAttributes();
  }

  std::string ToText(const void* value, std::string_view format) const override {
    if constexpr (requires(const T& record) {
                    { record.ToString() } -> std::convertible_to<std::string>;
                  }) {
      return static_cast<const T*>(value)->ToString();
    } else {
      return RecordType::ToText(value, format);
    }
  }
};

}  // namespace detail

template <DescribedRecord T>
struct Describe<T> {
  static const ValueType& Type() { return Record(); }
  static const RecordType& Record() {
    static const detail::RecordTypeFor<T> type;
    return type;
  }
};

template <DescribedRecord T>
const RecordType& RecordTypeOf() {
  return Describe<T>::Record();
}

}  // namespace types
