#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "types/enums.h"
#include "types/errors.h"
#include "types/type_token.h"

// One description per type of value: readers and writers of content, JSON, patches, analytics and logs walk
// these instead of being compiled for every type. ValueTypeOf<T>() gives the description of T.
namespace types {

enum class ValueKind { Bool, Char, Integer, Float, Text, Coded, Enum, Record, List, Optional, Reference };

class ValueType {
 public:
  ValueKind kind() const { return kind_; }
  TypeToken token() const { return token_; }
  std::size_t size() const { return size_; }
  std::size_t alignment() const { return alignment_; }

  // Lifetime of a value of this type in storage that the caller provides. What the type itself cannot do,
  // such as copying a component, raises a NotSupportedError.
  virtual void Construct(void* at) const = 0;
  virtual void CopyConstruct(void* at, const void* from) const = 0;
  virtual void Destroy(void* value) const = 0;
  void Assign(void* value, const void* from) const {
    if (value == from) return;
    Destroy(value);
    CopyConstruct(value, from);
  }
  virtual bool Equal(const void* left, const void* right) const = 0;
  // A value in storage of its own: as the type makes it, or a copy.
  std::shared_ptr<void> New() const;
  std::shared_ptr<void> NewCopy(const void* from) const;
  // As messages and logs show it. The format is what stands behind the colon in "{0:F2}", or empty; a type
  // without formats of its own ignores it.
  virtual std::string ToText(const void* value, std::string_view format) const;

 protected:
  ValueType(ValueKind kind, TypeToken token, std::size_t size, std::size_t alignment)
      : kind_(kind), token_(token), size_(size), alignment_(alignment) {}
  // Descriptions live as long as the program.
  ~ValueType() = default;
  // "Values of Patrol cannot be copied"
  [[noreturn]] void ThrowUnable(const char* done) const;

 private:
  ValueKind kind_;
  TypeToken token_;
  std::size_t size_;
  std::size_t alignment_;
};

// Integers, characters, bools and enumerations. One class serves them all, since there are hundreds of
// enumerations.
class IntegerType final : public ValueType {
 public:
  IntegerType(ValueKind kind, TypeToken token, std::size_t size, bool isSigned,
              std::span<const EnumMember> members = {})
      : ValueType(kind, token, size, size), isSigned_(isSigned), members_(members) {}

  std::int64_t Get(const void* value) const;
  // The number must lie within Lowest() and Highest().
  void Set(void* value, std::int64_t number) const;
  std::int64_t Lowest() const;
  std::int64_t Highest() const;
  // Empty for anything but an enumeration.
  std::span<const EnumMember> Members() const { return members_; }
  // Get and Set then carry the bits of an unsigned number.
  bool IsUnsigned64() const { return size() == 8 && !isSigned_; }

  void Construct(void* at) const override { Set(at, 0); }
  void CopyConstruct(void* at, const void* from) const override { Set(at, Get(from)); }
  void Destroy(void*) const override {}
  bool Equal(const void* left, const void* right) const override { return Get(left) == Get(right); }
  std::string ToText(const void* value, std::string_view format) const override;

 private:
  bool isSigned_;
  std::span<const EnumMember> members_;
};

class FloatType : public ValueType {
 public:
  using ValueType::ValueType;
  virtual double Get(const void* value) const = 0;
  virtual void Set(void* value, double number) const = 0;
  std::string ToText(const void* value, std::string_view format) const override;
};

class TextType : public ValueType {
 public:
  using ValueType::ValueType;
  virtual const std::string& Get(const void* value) const = 0;
  virtual void Set(void* value, std::string text) const = 0;
  std::string ToText(const void* value, std::string_view format) const override;
};

// A value that files hold as a text in a form of its own, such as a moment in time.
class CodedType : public ValueType {
 public:
  using ValueType::ValueType;
  virtual std::string Encode(const void* value) const = 0;
  // Raises FormatError on a text that is not in that form.
  virtual void Decode(void* value, std::string_view text) const = 0;
};

class ListType : public ValueType {
 public:
  using ValueType::ValueType;
  virtual const ValueType& Element() const = 0;
  virtual std::size_t Size(const void* list) const = 0;
  virtual void* At(void* list, std::size_t index) const = 0;
  virtual const void* At(const void* list, std::size_t index) const = 0;
  // New elements are default-made.
  virtual void Resize(void* list, std::size_t size) const = 0;
  // The elements, with ", " between them.
  std::string ToText(const void* value, std::string_view format) const override;
};

class OptionalType : public ValueType {
 public:
  using ValueType::ValueType;
  virtual const ValueType& Element() const = 0;
  // The value held, or null.
  virtual void* Get(void* optional) const = 0;
  virtual const void* Get(const void* optional) const = 0;
  virtual void* Emplace(void* optional) const = 0;
  virtual void Reset(void* optional) const = 0;
  std::string ToText(const void* value, std::string_view format) const override;
};

// A value that names something that lives elsewhere: an asset, a template, a scene object. The layer that
// owns the thing describes the reference with a subclass that knows how to fill it.
class ReferenceType : public ValueType {
 public:
  using ValueType::ValueType;
  // What it refers to.
  virtual TypeToken Target() const = 0;
  virtual bool IsEmpty(const void* value) const = 0;
};

// Gives a type its description; layers specialise it for value types of their own.
template <class T>
struct Describe;

template <class T>
const ValueType& ValueTypeOf() {
  return Describe<std::remove_cvref_t<T>>::Type();
}

// Lists claim to be comparable whatever they hold.
template <class T>
inline constexpr bool HasEquality = std::equality_comparable<T>;
template <class T>
inline constexpr bool HasEquality<std::vector<T>> = HasEquality<T>;
template <class T>
inline constexpr bool HasEquality<std::optional<T>> = HasEquality<T>;

// Supplies the lifetime operations that every description needs.
template <class T, class Base>
class ValueTypeFor : public Base {
 public:
  template <class... A>
  explicit ValueTypeFor(ValueKind kind, A... more)
      : Base(kind, TypeOf<T>(), sizeof(T), alignof(T), more...) {}

  void Construct([[maybe_unused]] void* at) const override {
    if constexpr (std::is_default_constructible_v<T>)
      new (at) T();
    else
      this->ThrowUnable("made");
  }
  void CopyConstruct([[maybe_unused]] void* at, [[maybe_unused]] const void* from) const override {
    if constexpr (std::is_copy_constructible_v<T>)
      new (at) T(As(from));
    else
      this->ThrowUnable("copied");
  }
  void Destroy(void* value) const override { As(value).~T(); }
  bool Equal([[maybe_unused]] const void* left, [[maybe_unused]] const void* right) const override {
    if constexpr (HasEquality<T>)
      return As(left) == As(right);
    else
      this->ThrowUnable("compared");
  }

 protected:
  static T& As(void* value) { return *static_cast<T*>(value); }
  static const T& As(const void* value) { return *static_cast<const T*>(value); }
};

namespace detail {

template <class T>
class FloatTypeFor final : public ValueTypeFor<T, FloatType> {
  using Base = ValueTypeFor<T, FloatType>;

 public:
  using Base::Base;
  double Get(const void* value) const override { return Base::As(value); }
  void Set(void* value, double number) const override { Base::As(value) = static_cast<T>(number); }
};

class TextTypeFor final : public ValueTypeFor<std::string, TextType> {
 public:
  using ValueTypeFor::ValueTypeFor;
  const std::string& Get(const void* value) const override { return As(value); }
  void Set(void* value, std::string text) const override { As(value) = std::move(text); }
};

template <class T>
class ListTypeFor final : public ValueTypeFor<std::vector<T>, ListType> {
  using Base = ValueTypeFor<std::vector<T>, ListType>;
  static_assert(!std::is_same_v<T, bool>, "a described list cannot hold bools");

 public:
  using Base::Base;
  const ValueType& Element() const override { return ValueTypeOf<T>(); }
  std::size_t Size(const void* list) const override { return Base::As(list).size(); }
  void* At(void* list, std::size_t index) const override { return &Base::As(list).at(index); }
  const void* At(const void* list, std::size_t index) const override { return &Base::As(list).at(index); }
  void Resize(void* list, std::size_t size) const override { Base::As(list).resize(size); }
};

template <class T>
class OptionalTypeFor final : public ValueTypeFor<std::optional<T>, OptionalType> {
  using Base = ValueTypeFor<std::optional<T>, OptionalType>;

 public:
  using Base::Base;
  const ValueType& Element() const override { return ValueTypeOf<T>(); }
  void* Get(void* optional) const override { return Base::As(optional) ? &*Base::As(optional) : nullptr; }
  const void* Get(const void* optional) const override {
    return Base::As(optional) ? &*Base::As(optional) : nullptr;
  }
  void* Emplace(void* optional) const override { return &Base::As(optional).emplace(); }
  void Reset(void* optional) const override { Base::As(optional).reset(); }
};

}  // namespace detail

template <std::integral T>
struct Describe<T> {
  static const ValueType& Type() {
    constexpr ValueKind kind = std::is_same_v<T, bool>   ? ValueKind::Bool
                               : std::is_same_v<T, char> ? ValueKind::Char
                                                         : ValueKind::Integer;
    static const IntegerType type(kind, TypeOf<T>(), sizeof(T), std::is_signed_v<T>);
    return type;
  }
};

template <class T>
requires std::is_enum_v<T>
struct Describe<T> {
  static const ValueType& Type() {
    static const IntegerType type(ValueKind::Enum, TypeOf<T>(), sizeof(T),
                                  std::is_signed_v<std::underlying_type_t<T>>, Members());
    return type;
  }

 private:
  static std::span<const EnumMember> Members() {
    if constexpr (DescribedEnum<T>) return EnumMembers<T>();
    return {};
  }
};

template <std::floating_point T>
struct Describe<T> {
  static const ValueType& Type() {
    static const detail::FloatTypeFor<T> type(ValueKind::Float);
    return type;
  }
};

template <>
struct Describe<std::string> {
  static const ValueType& Type();
};

template <class T>
struct Describe<std::vector<T>> {
  static const ValueType& Type() {
    static const detail::ListTypeFor<T> type(ValueKind::List);
    return type;
  }
};

template <class T>
struct Describe<std::optional<T>> {
  static const ValueType& Type() {
    static const detail::OptionalTypeFor<T> type(ValueKind::Optional);
    return type;
  }
};

}  // namespace types
