#pragma once

#include <cstddef>
#include <functional>
#include <string>

namespace types {

namespace detail {

template <class T>
constexpr const char* Signature() {
  return __PRETTY_FUNCTION__;
}

struct TypeSeed {
  const char* signature;
};

template <class T>
inline constexpr TypeSeed typeSeed{Signature<T>()};

}  // namespace detail

// Names a type at run time: compared by identity, usable as a key. A default-made token names no type.
class TypeToken {
 public:
  constexpr TypeToken() = default;

  // "PositionComponent": the name without its namespace, generic arguments included.
  const std::string& Name() const;
  // "Ecs.Game.Components.PositionComponent".
  const std::string& FullName() const;

  constexpr explicit operator bool() const { return seed_ != nullptr; }
  friend constexpr bool operator==(TypeToken, TypeToken) = default;
  std::size_t Hash() const { return std::hash<const void*>{}(seed_); }

 private:
  template <class T>
  friend constexpr TypeToken TypeOf();
  constexpr explicit TypeToken(const detail::TypeSeed* seed) : seed_(seed) {}

  const detail::TypeSeed* seed_ = nullptr;
};

// References and const are not part of a type's identity.
template <class T>
constexpr TypeToken TypeOf() {
  return TypeToken(&detail::typeSeed<std::remove_cvref_t<T>>);
}

template <class T>
const std::string& TypeName() {
  return TypeOf<T>().Name();
}

template <class T>
const std::string& FullTypeName() {
  return TypeOf<T>().FullName();
}

}  // namespace types

template <>
struct std::hash<types::TypeToken> {
  std::size_t operator()(types::TypeToken token) const noexcept { return token.Hash(); }
};
