#pragma once

#include <array>
#include <concepts>
#include <memory>
#include <span>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/objects/object.h"
#include "inject/service.h"
#include "types/type_token.h"

// What the container knows of a class. The container itself is compiled once and works on these descriptions;
// for each class that is bound there is only what stands in ClassOf.
namespace inject {

// A type under which an object can be asked for, and how to get there from the object's own class.
struct Contract {
  using Cast = void* (*)(void* object);

  types::TypeToken type;
  Cast cast;  // null: the object as it is
};

struct Parameter {
  // Shared: required, and kept by the consumer.
  enum class Kind : unsigned char { Required, Optional, Shared, All, AllOwn };

  types::TypeToken contract;
  Kind kind;
};

// An object that is given out; without an owner somebody else keeps it. Its pointer is of the type that was
// asked for.
struct Instance {
  void* object = nullptr;
  std::shared_ptr<void> owner;
};

// What a parameter is given: one object, or a list.
struct Supply : Instance {
  std::vector<void*> objects = {};
};

struct Class {
  types::TypeToken type;
  // All that it implements; some may stand twice.
  std::span<const Contract> interfaces;
  std::span<const Parameter> parameters;
  // Null for a class that the container cannot make, such as an interface.
  void* (*make)(Supply* supplies) = nullptr;
  void (*destroy)(void* object) = nullptr;
  // Null for a class that takes nothing after its construction.
  Injected* (*injected)(void* object) = nullptr;
  // A scene object or component as this class or interface, or null. Null for a class that the container
  // makes.
  void* (*fromEngine)(engine::Object* object) = nullptr;

  // From the class to itself or an interface of it; an InvalidCastError for any other type.
  Contract::Cast CastTo(types::TypeToken contract) const;
};

namespace detail {

template <class T>
struct ParameterOf {
  static constexpr Parameter value{types::TypeOf<T>(), Parameter::Kind::Required};
  static T From(Supply& supply) { return *static_cast<const T*>(supply.object); }
};

template <class T>
struct ParameterOf<T&> {
  static constexpr Parameter value{types::TypeOf<T>(), Parameter::Kind::Required};
  static T& From(Supply& supply) { return *static_cast<T*>(supply.object); }
};

template <class T>
struct ParameterOf<T*> {
  static constexpr Parameter value{types::TypeOf<T>(), Parameter::Kind::Optional};
  static T* From(Supply& supply) { return static_cast<T*>(supply.object); }
};

template <class T>
struct ParameterOf<std::shared_ptr<T>> {
  static constexpr Parameter value{types::TypeOf<T>(), Parameter::Kind::Shared};
  static std::shared_ptr<T> From(Supply& supply) {
    return std::shared_ptr<T>(std::move(supply.owner), static_cast<T*>(supply.object));
  }
};

template <class T>
struct ParameterOf<engine::Handle<T>> {
  static constexpr Parameter value{types::TypeOf<T>(), Parameter::Kind::Required};
  static engine::Handle<T> From(Supply& supply) { return static_cast<T*>(supply.object); }
};

template <class List, class T, Parameter::Kind kind>
struct ListParameter {
  static constexpr Parameter value{types::TypeOf<T>(), kind};
  static List From(Supply& supply) {
    List list;
    list.reserve(supply.objects.size());
    for (void* object : supply.objects) list.push_back(static_cast<T*>(object));
    return list;
  }
};

template <class T>
struct ParameterOf<std::vector<T*>> : ListParameter<std::vector<T*>, T, Parameter::Kind::All> {};
template <class T>
struct ParameterOf<OwnList<T>> : ListParameter<OwnList<T>, T, Parameter::Kind::AllOwn> {};

// A list or shared pointer may also be taken by reference to const.
template <class T>
struct ParameterOf<const std::vector<T*>&> : ParameterOf<std::vector<T*>> {};
template <class T>
struct ParameterOf<const OwnList<T>&> : ParameterOf<OwnList<T>> {};
template <class T>
struct ParameterOf<const std::shared_ptr<T>&> : ParameterOf<std::shared_ptr<T>> {};

template <class Constructor>
struct ConstructorOf;

template <class T, class... P>
struct ConstructorOf<T(P...)> {
  using Made = T;
  static constexpr std::array<Parameter, sizeof...(P)> parameters{ParameterOf<P>::value...};
  static void* Make(Supply* supplies) { return Make(supplies, std::index_sequence_for<P...>()); }

 private:
  template <std::size_t... index>
  static void* Make([[maybe_unused]] Supply* supplies, std::index_sequence<index...>) {
    return new T(ParameterOf<P>::From(supplies[index])...);
  }
};

template <class T>
auto FindConstructor() {
  if constexpr (requires { typename T::InjectedConstructor; }) {
    return std::type_identity<ConstructorOf<typename T::InjectedConstructor>>();
  } else {
    return std::type_identity<ConstructorOf<T()>>();
  }
}

template <class T>
inline constexpr bool isMakeable = [] {
  if constexpr (std::is_abstract_v<T> || !std::is_class_v<T> || std::derived_from<T, engine::Object>) {
    return false;
  } else if constexpr (requires { typename T::InjectedConstructor; }) {
    using Made = typename decltype(FindConstructor<T>())::type::Made;
    static_assert(std::is_same_v<Made, T>, "This class has only its base's INJECT; it needs one of its own");
    return true;
  } else {
    return std::is_default_constructible_v<T>;
  }
}();

template <class Interface, class T>
void* CastTo(void* object) {
  return static_cast<Interface*>(static_cast<T*>(object));
}

template <class T, class... Interfaces>
constexpr auto ContractsOf(types::TypeList<Interfaces...>) {
  return std::array<Contract, sizeof...(Interfaces)>{
      Contract{types::TypeOf<Interfaces>(), CastTo<Interfaces, T>}...};
}

template <class T>
inline constexpr auto contractsOf = ContractsOf<T>(decltype(types::detail::OfferedBy<T>()){});

// By way of an interface where there is one: the destructor is then called through the object, and its code
// need not be made again wherever the class is bound.
template <class T, class Interface, class... More>
void Delete(void* object, types::TypeList<Interface, More...>) {
  delete static_cast<Interface*>(static_cast<T*>(object));
}
template <class T>
void Delete(void* object, types::TypeList<>) {
  delete static_cast<T*>(object);
}

template <class T>
constexpr Class Describe() {
  Class description;
  description.type = types::TypeOf<T>();
  description.interfaces = contractsOf<T>;
  if constexpr (isMakeable<T>) {
    using Constructor = typename decltype(FindConstructor<T>())::type;
    description.parameters = Constructor::parameters;
    description.make = Constructor::Make;
    description.destroy = [](void* object) { Delete<T>(object, decltype(types::detail::OfferedBy<T>()){}); };
  } else if constexpr (std::is_polymorphic_v<T>) {
    description.fromEngine = [](engine::Object* object) -> void* { return dynamic_cast<T*>(object); };
  }
  if constexpr (std::derived_from<T, Injected>) {
    description.injected = [](void* object) -> Injected* { return static_cast<T*>(object); };
  }
  return description;
}

template <class T>
inline constexpr Class classOf = Describe<T>();

}  // namespace detail

template <class T>
const Class& ClassOf() {
  return detail::classOf<T>;
}

}  // namespace inject
