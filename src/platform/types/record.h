#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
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
#define RECORD(Type, ...) RECORD_EXTENDS(Type, void, __VA_ARGS__)

#define RECORD_EXTENDS(Type, Base, ...)                                \
 public:                                                               \
  using DescribedAs = Type;                                            \
  using DescribedBase = Base;                                          \
  static ::types::FieldSpecs DescribeFields() {                        \
    static constexpr ::types::FieldSpec fields[] = {                   \
        FOR_EACH(RECORD_FIELD, __VA_ARGS__)::types::FieldSpec::End()}; \
    return fields;                                                     \
  }

#define RECORD_FIELD(field) RECORD_FIELD_ field
#define RECORD_FIELD_(name, ...)                              \
  {#name, &::types::ValueTypeOf<decltype(DescribedAs::name)>, \
   offsetof(DescribedAs, name) __VA_OPT__(, [] { return ::types::MakeAttributes(__VA_ARGS__); })},

#define RECORD_ATTRIBUTES(...) \
 public:                       \
  static ::types::AttributeList DescribeAttributes() { return ::types::MakeAttributes(__VA_ARGS__); }

namespace types {

// A field's name in JSON and content files where it differs from the name in code.
struct StoredName {
  std::string name;
};

// On a field that content files must give, or on a record of which they must give all fields.
struct Required {};

// On a field that content files give but JSON texts neither hold nor set.
struct NotInJson {};

// On a record that files may also give as a list of all its fields: [1, 2.5, 0].
struct GivenAsList {};

struct Field {
  const char* name;
  const ValueType& (*type)();
  std::size_t offset;
  AttributeList attributes;

  const ValueType& Type() const { return type(); }
  void* In(void* record) const { return static_cast<std::byte*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const std::byte*>(record) + offset; }
  // A class's private field, whose name ends in an underscore, is kept in files but shown to nobody else.
  bool IsPublic() const { return !std::string_view(name).ends_with('_'); }
  // The stored name, or else the name in code without the underscore that ends a class's private field.
  std::string_view FileName() const;
};

template <class... A>
AttributeList MakeAttributes(A&&... attributes) {
  AttributeList list;
  (list.Add(std::forward<A>(attributes)), ...);
  return list;
}

// What RECORD lays down for each field: constant data, since code for every field of every record would take
// minutes to compile.
struct FieldSpec {
  const char* name;
  const ValueType& (*type)();
  std::size_t offset;
  AttributeList (*attributes)() = nullptr;

  static constexpr FieldSpec End() { return {}; }
};
// Ends with FieldSpec::End().
using FieldSpecs = const FieldSpec*;

// A record's own description: its fields in declaration order, those of described bases first.
class RecordType : public ValueType {
 public:
  RecordType(ValueKind kind, TypeToken token, const Lifetime& lifetime, FieldSpecs fields);

  const std::vector<Field>& fields() const { return fields_; }
  const AttributeList& attributes() const { return attributes_; }
  // By the name in code, or null.
  const Field* Find(std::string_view name) const;
  // By the name in files, or null.
  const Field* FindStored(std::string_view name) const;
  // A record as it is made, to compare with.
  const void* Fresh() const;

 protected:
  // Puts the fields of a base first, which lies that far from the start of the record.
  void AddBase(const RecordType& base, std::size_t offset);

  AttributeList attributes_;

 private:
  void SortNames();

  std::vector<Field> fields_;
  std::vector<std::pair<std::string_view, const Field*>> byStoredName_;
  mutable std::atomic<std::shared_ptr<void>*> fresh_ = nullptr;
};

template <class T>
concept DescribedRecord = std::is_same_v<typename T::DescribedAs, T>;

template <DescribedRecord T>
const RecordType& RecordTypeOf();

namespace detail {

// What is laid down for each record, as FieldSpec is for each field. Null stands for what it does not have.
struct RecordSpec {
  TypeToken token;
  const Lifetime* lifetime;
  FieldSpecs (*fields)();
  AttributeList (*attributes)() = nullptr;
  const RecordType& (*base)() = nullptr;
  std::size_t (*baseOffset)() = nullptr;
  std::string (*toText)(const void* record) = nullptr;
};

// The description stays for good, which spares the code to destroy it.
const RecordType& MakeRecordType(const RecordSpec& spec);

template <class T>
struct RecordSpecFor {
  using Base = typename T::DescribedBase;

  static std::size_t BaseOffset() {
    const std::uintptr_t whole = 1024;  // any address will do to see how far the base lies from it
    return reinterpret_cast<std::uintptr_t>(static_cast<Base*>(reinterpret_cast<T*>(whole))) - whole;
  }
  static std::string ToText(const void* record) { return static_cast<const T*>(record)->ToString(); }

  static consteval RecordSpec Describe() {
    RecordSpec spec{TypeOf<T>(), &lifetimeOf<T>, T::DescribeFields};
    if constexpr (requires { T::DescribeAttributes(); }) spec.attributes = T::DescribeAttributes;
    if constexpr (!std::is_void_v<Base>) {
      spec.base = RecordTypeOf<Base>;
      spec.baseOffset = BaseOffset;
    }
    if constexpr (requires(const T& record) {
                    { record.ToString() } -> std::convertible_to<std::string>;
                  }) {
      spec.toText = ToText;
    }
    return spec;
  }
};

}  // namespace detail

template <DescribedRecord T>
struct Describe<T> {
  static const ValueType& Type() { return RecordTypeOf<T>(); }
};

template <DescribedRecord T>
const RecordType& RecordTypeOf() {
  static constexpr detail::RecordSpec spec = detail::RecordSpecFor<T>::Describe();
  static const RecordType& type = detail::MakeRecordType(spec);
  return type;
}

// Every field's name and text: "Type: Wood, Count: 5".
std::string FieldsText(const RecordType& type, const void* record);
template <DescribedRecord T>
std::string FieldsText(const T& record) {
  return FieldsText(RecordTypeOf<T>(), &record);
}

}  // namespace types
