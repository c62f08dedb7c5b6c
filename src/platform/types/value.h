#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <utility>

#include "types/record.h"

namespace types {

// A boxed copy of any described value, or nothing. An empty optional boxes as nothing, a full one as what it
// holds.
class Value {
 public:
  Value() = default;

  template <class T>
  requires(!std::same_as<std::remove_cvref_t<T>, Value>) Value(T&& value)
      : Value(ValueTypeOf<T>(), std::addressof(value)) {}
  Value(const char* text) : Value(std::string(text)) {}
  // Copies the value of that type at that address.
  Value(const ValueType& type, const void* value);

  bool IsEmpty() const { return type_ == nullptr; }
  // Null when empty.
  const ValueType* Type() const { return type_; }
  const void* Data() const { return data_.get(); }

  template <class T>
  bool Is() const {
    return type_ && type_->token() == TypeOf<T>();
  }

  // Raises InvalidCastError when it holds something else.
  template <class T>
  const T& Get() const {
    RequireType(TypeOf<T>());
    return *static_cast<const T*>(data_.get());
  }

  // As a message or a log shows it: see TextOf. Nothing is an empty text.
  std::string ToText(std::string_view format = {}) const;

  // A member, since everything converts to a value: a free one would compare whatever has no comparison of
  // its own.
  bool operator==(const Value& other) const;

 private:
  void RequireType(TypeToken wanted) const;

  const ValueType* type_ = nullptr;
  std::shared_ptr<const void> data_;
};

// Bools as "True" and "False", enumerations by name, numbers in the invariant form, records by their own
// ToString where they have one, else by their type's name.
template <class T>
std::string TextOf(const T& value) {
  return ValueTypeOf<T>().ToText(&value, {});
}

}  // namespace types
