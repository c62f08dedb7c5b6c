#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "types/for_each.h"
#include "types/type_token.h"

// ENUM(EObjectType, (None, 0), (Plank, 1)) declares an enumeration over int together with its members' texts.
// It stands in a namespace, not in a class.
#define ENUM(Name, ...) ENUM_OVER(Name, std::int32_t, __VA_ARGS__)

#define ENUM_OVER(Name, Underlying, ...)                                                        \
  enum class Name : Underlying { FOR_EACH(ENUM_MEMBER_VALUE, __VA_ARGS__) };                    \
  inline std::span<const ::types::EnumMember> EnumMembersOf(::types::EnumTag<Name>) {           \
    static constexpr ::types::EnumMember members[] = {FOR_EACH(ENUM_MEMBER_TEXT, __VA_ARGS__)}; \
    return members;                                                                             \
  }

#define ENUM_MEMBER_VALUE(pair) ENUM_MEMBER_VALUE_ pair
#define ENUM_MEMBER_VALUE_(name, value) name = value,
#define ENUM_MEMBER_TEXT(pair) ENUM_MEMBER_TEXT_ pair
#define ENUM_MEMBER_TEXT_(name, value) {#name, value},

namespace types {

template <class E>
struct EnumTag {};

struct EnumMember {
  const char* name;
  std::int64_t value;
};

template <class E>
concept DescribedEnum = std::is_enum_v<E> && requires {
  EnumMembersOf(EnumTag<E>{});
};

// The members in the order in which they were declared.
template <DescribedEnum E>
std::span<const EnumMember> EnumMembers() {
  return EnumMembersOf(EnumTag<E>{});
}

enum class Case { Exact, Ignored };

// The member's name; combined flags joined by ", "; a value without a name as its number.
std::string EnumText(std::span<const EnumMember> members, std::int64_t value);
// The value of the named member, or of several flags joined by ", "; nothing for any other text.
std::optional<std::int64_t> FindEnumValue(std::span<const EnumMember> members, std::string_view name,
                                          Case letters);
// The same, raising an ArgumentError that names the enumeration where there is no such member.
std::int64_t ParseEnumValue(std::span<const EnumMember> members, std::string_view name, Case letters,
                            const std::string& enumName);
// "Unhandled {0}.{1}", as an ArgumentOutOfRangeError.
[[noreturn]] void ThrowUnhandled(const std::string& enumName, const std::string& value);

template <DescribedEnum E>
std::string EnumName(E value) {
  return EnumText(EnumMembers<E>(), static_cast<std::int64_t>(value));
}

template <DescribedEnum E>
E ParseEnum(std::string_view name, Case letters = Case::Exact) {
  return static_cast<E>(ParseEnumValue(EnumMembers<E>(), name, letters, TypeName<E>()));
}

template <DescribedEnum E>
std::optional<E> TryParseEnum(std::string_view name, Case letters = Case::Exact) {
  if (auto value = FindEnumValue(EnumMembers<E>(), name, letters)) return static_cast<E>(*value);
  return std::nullopt;
}

template <DescribedEnum E>
std::size_t EnumCount() {
  return EnumMembers<E>().size();
}

// Every member, by ascending unsigned value.
template <DescribedEnum E>
std::vector<E> EnumValues() {
  std::vector<E> values;
  for (const EnumMember& member : EnumMembers<E>()) values.push_back(static_cast<E>(member.value));
  std::ranges::stable_sort(values, {}, [](E value) {
    return static_cast<std::make_unsigned_t<std::underlying_type_t<E>>>(value);
  });
  return values;
}

// For the end of a switch that no case handled.
template <DescribedEnum E>
[[noreturn]] void ThrowUnhandled(E value) {
  ThrowUnhandled(TypeName<E>(), EnumName(value));
}

}  // namespace types
