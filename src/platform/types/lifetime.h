#pragma once

#include <concepts>
#include <cstddef>
#include <cstring>
#include <new>
#include <optional>
#include <type_traits>
#include <vector>

namespace types {

// What every description needs of its type. Constant data and a few small functions, since a class with
// virtual functions for each of hundreds of types takes long to compile.
struct Lifetime {
  std::size_t size;
  std::size_t alignment;
  // Null where the type cannot do it.
  void (*construct)(void* at) = nullptr;
  void (*copyConstruct)(void* at, const void* from) = nullptr;
  bool (*equal)(const void* left, const void* right) = nullptr;
  // Null where there is nothing to do.
  void (*destroy)(void* value) = nullptr;
};

namespace detail {

// Lists claim to be comparable whatever they hold.
template <class T>
inline constexpr bool HasEquality = std::equality_comparable<T>;
template <class T>
inline constexpr bool HasEquality<std::vector<T>> = HasEquality<T>;
template <class T>
inline constexpr bool HasEquality<std::optional<T>> = HasEquality<T>;

template <class T>
struct LifetimeFor {
  static void Construct(void* at) { new (at) T(); }
  static void CopyConstruct(void* at, const void* from) { new (at) T(*static_cast<const T*>(from)); }
  static bool Equal(const void* left, const void* right) {
    return *static_cast<const T*>(left) == *static_cast<const T*>(right);
  }
  static void Destroy(void* value) { static_cast<T*>(value)->~T(); }

  static consteval Lifetime Describe() {
    Lifetime lifetime{sizeof(T), alignof(T)};
    if constexpr (std::is_default_constructible_v<T>) lifetime.construct = Construct;
    if constexpr (std::is_copy_constructible_v<T>) lifetime.copyConstruct = CopyConstruct;
    if constexpr (HasEquality<T>) lifetime.equal = Equal;
    if constexpr (!std::is_trivially_destructible_v<T>) lifetime.destroy = Destroy;
    return lifetime;
  }
};

template <std::size_t size>
struct IntegerLifetime {
  static void Construct(void* at) { std::memset(at, 0, size); }
  static void CopyConstruct(void* at, const void* from) { std::memcpy(at, from, size); }
  static bool Equal(const void* left, const void* right) { return std::memcmp(left, right, size) == 0; }
  static constexpr Lifetime value{size, size, Construct, CopyConstruct, Equal};
};

}  // namespace detail

template <class T>
inline constexpr Lifetime lifetimeOf = detail::LifetimeFor<T>::Describe();

// Integers and enumerations of one size share theirs.
template <class T>
requires std::is_integral_v<T> || std::is_enum_v<T>
inline constexpr Lifetime lifetimeOf<T> = detail::IntegerLifetime<sizeof(T)>::value;

}  // namespace types
