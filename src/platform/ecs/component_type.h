#pragma once

#include <cstddef>
#include <string>
#include <type_traits>

#include "ecs/listeners.h"
#include "types/type_token.h"

namespace ecs {

// What a context needs to know of a type of component to make its instances, to use them again and to show
// them.
struct ComponentType {
  types::TypeToken type;
  // The one instance that all entities share, for a component without data.
  void* shared = nullptr;
  std::size_t size = 0;
  void* (*makeMany)(std::size_t count) = nullptr;
  void (*deleteMany)(void* first) = nullptr;
  // Lets go of what an instance refers to; null when it holds plain values only.
  void (*recycle)(void* component) = nullptr;
  // Null when the component's name says enough.
  std::string (*text)(const void* component) = nullptr;
  // It is nothing but a ListenerList.
  bool holdsListeners = false;
};

template <class T>
inline T sharedFlag;

template <class T>
constexpr ComponentType FlagType(std::string (*text)(const void*) = nullptr) {
  return {.type = types::TypeOf<T>(), .shared = &sharedFlag<T>, .text = text};
}

template <class T>
constexpr ComponentType ValueType(void (*recycle)(void*), std::string (*text)(const void*) = nullptr) {
  return {.type = types::TypeOf<T>(),
          .size = sizeof(T),
          .makeMany = [](std::size_t count) -> void* { return new T[count](); },
          .deleteMany = [](void* first) { delete[] static_cast<T*>(first); },
          .recycle = std::is_trivially_destructible_v<T> ? nullptr : recycle,
          .text = text};
}

template <class T>
constexpr ComponentType ListenersType() {
  ComponentType type = ValueType<T>([](void* spent) { static_cast<AnyListenerList*>(spent)->clear(); });
  type.holdsListeners = true;
  return type;
}

// Empties a field of a component that waits to be used again. Lists and texts keep their memory.
template <class T>
void Recycle([[maybe_unused]] T& field) {
  if constexpr (std::is_trivially_destructible_v<T>) {
    // It refers to nothing.
  } else if constexpr (requires { field.clear(); }) {
    field.clear();
  } else if constexpr (requires { field.reset(); }) {
    field.reset();
  } else {
    field = T();
  }
}

}  // namespace ecs
