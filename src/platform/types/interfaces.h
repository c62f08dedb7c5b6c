#pragma once

// How a class says what it offers, once, as its bases:
//
//   struct IBootstrap : Implements<IInitializable, IDisposable> { … };
//   class GeneralStateDao final : public Implements<IGeneralStateDao, IDisposable> { … };
//   class SpeedUpCraftingItemSystem final : public Extends<ACraftRequestSystem, ICleanupSystem> { … };
//
// Offered lists the interfaces with all that they extend; some may stand in it twice. Interfaces are virtual
// bases, so one that is reached over several ways is still one. An interface without interfaces above it is a
// plain struct with a virtual destructor.
namespace types {

template <class... T>
struct TypeList {
  template <class... U>
  friend TypeList<T..., U...> operator+(TypeList, TypeList<U...>) {
    return {};
  }
};

namespace detail {
template <class T>
auto OfferedBy() {
  if constexpr (requires { typename T::Offered; })
    return typename T::Offered{};
  else
    return TypeList<>{};
}

template <class Interface>
auto WithOffered() {
  return TypeList<Interface>{} + OfferedBy<Interface>();
}
}  // namespace detail

template <class... Interfaces>
class Implements : public virtual Interfaces... {
 public:
  using Offered = decltype((TypeList<>{} + ... + detail::WithOffered<Interfaces>()));
};

// For a class with a base that has state or behaviour; takes over the base's constructors.
template <class Base, class... Interfaces>
class Extends : public Base, public virtual Interfaces... {
 public:
  using Base::Base;
  using Offered = decltype((detail::OfferedBy<Base>() + ... + detail::WithOffered<Interfaces>()));
};

}  // namespace types

using types::Extends;
using types::Implements;
