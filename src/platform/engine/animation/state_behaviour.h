#pragma once

#include <concepts>
#include <memory>
#include <string_view>

#include "types/record.h"
#include "types/type_token.h"

namespace engine {

class Animator;

struct StateInfo {
  std::string_view name;
  // In seconds, at speed 1.
  float length = 0;
  float speed = 1;
  // 0 when the state is entered and 1 when its length has played; it counts on from there.
  float normalizedTime = 0;
};

// Code on a state of an animator. Subclasses describe the fields that files set with RECORD, and are
// registered with RegisterStateBehaviour. Every animator has objects of its own, which live as long as it
// does. An exception that leaves a callback is logged, and the animator goes on.
class StateBehaviour {
 public:
  virtual ~StateBehaviour() = default;

  virtual void OnStateEnter(Animator& /*animator*/, const StateInfo& /*state*/) {}
  // Whenever time has passed in the state: once a frame, and up to the moment at which a transition ends it.
  virtual void OnStateUpdate(Animator& /*animator*/, const StateInfo& /*state*/) {}
  // Once for each entering, however the state ends; but not when the animator is destroyed.
  virtual void OnStateExit(Animator& /*animator*/, const StateInfo& /*state*/) {}
};

// What files know of a class of state behaviours.
struct StateBehaviourClass {
  types::TypeToken type;
  std::unique_ptr<StateBehaviour> (*create)();
  // Both null when the class has no fields that files may set.
  const types::RecordType& (*fields)() = nullptr;
  void* (*record)(StateBehaviour& behaviour) = nullptr;
};

// The closed list of the classes that animator controllers may name.
class StateBehaviourClasses {
 public:
  // Again for the same class is harmless.
  static void Register(const StateBehaviourClass& entry);
  // Null when there is no such class; an InvalidOperationError when several share the short name.
  static const StateBehaviourClass* Find(std::string_view name);
};

template <std::derived_from<StateBehaviour> T>
void RegisterStateBehaviour() {
  static const StateBehaviourClass entry = [] {
    StateBehaviourClass made{types::TypeOf<T>(), [] { return std::unique_ptr<StateBehaviour>(new T()); }};
    if constexpr (requires { typename T::DescribedAs; }) {
      made.fields = &types::RecordTypeOf<typename T::DescribedAs>;
      made.record = [](StateBehaviour& behaviour) -> void* {
        return static_cast<typename T::DescribedAs*>(static_cast<T*>(&behaviour));
      };
    }
    return made;
  }();
  StateBehaviourClasses::Register(entry);
}

}  // namespace engine
