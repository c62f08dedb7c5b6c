/*
 * Keeps one program-wide list of state behaviour classes, filled by registration and searched by
 * name.
 */
#include "engine/animation/state_behaviour.h"

#include "engine/objects/class_names.h"

namespace engine {
namespace {

ClassNames<StateBehaviourClass>& RegisteredStateBehaviours() {
  // Built on first use, so registering works even during static initialisation.
  static ClassNames<StateBehaviourClass> classes;
  return classes;
}

}  // namespace

void StateBehaviourClasses::Register(const StateBehaviourClass& entry) {
  RegisteredStateBehaviours().Add(entry);
}

const StateBehaviourClass* StateBehaviourClasses::Find(std::string_view name) {
  return RegisteredStateBehaviours().Find(name);
}

}  // namespace engine
