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
#include "types/lifetime.h"
#include "types/type_token.h"

// One description per type of value: readers and writers of content, JSON, patches, analytics and logs walk
// these instead of being compiled for every type. ValueTypeOf<T>() gives the description of T.
namespace types {

enum class ValueKind { Bool, Char, Integer, Float, Text, Coded, Enum, Record, List, Optional, Reference };

class ValueType {
 public:
  ValueKind kind() const { return kind_; }
  TypeToken token() const { return token_; }
  std::size_t size() const { return lifetime_.size; }
  std::size_t alignment() const { return lifetime_.alignment; }

  // Lifetime of a value of this type in storage that the caller provides. What the type itself cannot do,
  // such as copying a component, raises a NotSupportedError.
  void Construct(void* at) const;
  void CopyConstruct(void* at, const void* from) const;
  void Destroy(void* value) const;
  void Assign(void* value, const void* from) const;
  bool Equal(const void* left, const void* right) const;
  // A value in storage of its own: as the type makes it, or a copy.
  std::shared_ptr<void> New() const;
  std::shared_ptr<void> NewCopy(const void* from) const;
  // As messages and logs show it. The format is what stands behind the colon in "{0:F2}", or empty; a type
  // without formats of its own ignores it.
  virtual std::string ToText(const void* value, std::string_view format) const;

 protected:
  constexpr ValueType(ValueKind kind, TypeToken token, const Lifetime& lifetime)
      : kind_(kind), token_(token), lifetime_(lifetime) {}
  // Descriptions live as long as the program.
  ~ValueType() = default;

 private:
  // "Values of Patrol cannot be copied"
  [[noreturn]] void ThrowUnable(const char* done) const;

  ValueKind kind_;
  TypeToken token_;
  const Lifetime& lifetime_;
};

// Integers, characters, bools and enumerations. One class serves them all, since there are hundreds of
// enumerations.
class IntegerType final : public ValueType {
 public:
  IntegerType(ValueKind kind, TypeToken token, const Lifetime& lifetime, bool isSigned,
              std::span<const EnumMember> members = {});

  std::int64_t Get(const void* value) const;
  // The number must lie within Lowest() and Highest().
  void Set(void* value, std::int64_t number) const;
  std::int64_t Lowest() const;
  std::int64_t Highest() const;
  // Empty for anything but an enumeration.
  std::span<const EnumMember> Members() const { return members_; }
  // Get and Set then carry the bits of an unsigned number.
  bool IsUnsigned64() const { return size() == 8 && !isSigned_; }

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

class ListType final : public ValueType {
 public:
  // What differs from one kind of list to the next.
  struct Access {
    const ValueType& (*element)();
    std::size_t (*size)(const void* list);
    const void* (*data)(const void* list);
    void (*renew)(void* list, std::size_t size);
  };

  constexpr ListType(TypeToken token, const Lifetime& lifetime, Access access)
      : ValueType(ValueKind::List, token, lifetime), access_(access) {}

  const ValueType& Element() const { return access_.element(); }
  std::size_t Size(const void* list) const { return access_.size(list); }
  void* At(void* list, std::size_t index) const;
  const void* At(const void* list, std::size_t index) const;
  // So many default-made elements, in place of those that it had.
  void Renew(void* list, std::size_t size) const { access_.renew(list, size); }
  // The elements, with ", " between them.
  std::string ToText(const void* value, std::string_view format) const override;

 private:
  Access access_;
};

class OptionalType final : public ValueType {
 public:
  struct Access {
    const ValueType& (*element)();
    const void* (*get)(const void* optional);
    void* (*emplace)(void* optional);
  };

  constexpr OptionalType(TypeToken token, const Lifetime& lifetime, Access access)
      : ValueType(ValueKind::Optional, token, lifetime), access_(access) {}

  const ValueType& Element() const { return access_.element(); }
  // The value held, or null.
  void* Get(void* optional) const { return const_cast<void*>(access_.get(optional)); }
  const void* Get(const void* optional) const { return access_.get(optional); }
  void* Emplace(void* optional) const { return access_.emplace(optional); }
  void Reset(void* optional) const;
  std::string ToText(const void* value, std::string_view format) const override;

 private:
  Access access_;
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

// The base of a description that has operations of its own for its type.
template <class T, class Base>
class ValueTypeFor : public Base {
 public:
  template <class... A>
  explicit ValueTypeFor(ValueKind kind, A... more) : Base(kind, TypeOf<T>(), lifetimeOf<T>, more...) {}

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

}  // namespace detail

template <std::integral T>
struct Describe<T> {
  static const ValueType& Type() {
    constexpr ValueKind kind = std::is_same_v<T, bool>   ? ValueKind::Bool
                               : std::is_same_v<T, char> ? ValueKind::Char
                                                         : ValueKind::Integer;
    static const IntegerType type(kind, TypeOf<T>(), lifetimeOf<T>, std::is_signed_v<T>);
    return type;
  }
};

template <class T>
requires std::is_enum_v<T>
struct Describe<T> {
  static const ValueType& Type() {
    static const IntegerType type(ValueKind::Enum, TypeOf<T>(), lifetimeOf<T>,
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
    static constexpr ListType type(TypeOf<List>(), lifetimeOf<List>, {ValueTypeOf<T>, Size, Data, Renew});
    return type;
  }

 private:
  static_assert(!std::is_same_v<T, bool>, "a described list cannot hold bools");
  using List = std::vector<T>;

  static std::size_t Size(const void* list) { return static_cast<const List*>(list)->size(); }
  static const void* Data(const void* list) { return static_cast<const List*>(list)->data(); }
  static void Renew(void* list, std::size_t size) { List(size).swap(*static_cast<List*>(list)); }
};

template <class T>
struct Describe<std::optional<T>> {
  static const ValueType& Type() {
    static constexpr OptionalType type(TypeOf<Optional>(), lifetimeOf<Optional>,
                                       {ValueTypeOf<T>, Get, Emplace});
    return type;
  }

 private:
  using Optional = std::optional<T>;

  static const void* Get(const void* optional) {
    const Optional& value = *static_cast<const Optional*>(optional);
    return value ? &*value : nullptr;
  }
  static void* Emplace(void* optional) { return &static_cast<Optional*>(optional)->emplace(); }
};

}  // namespace types
