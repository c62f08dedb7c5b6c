/*
 * Switches components on and off through the object tree, and keeps the one registry in which
 * component classes are found by name.
 */
#include "engine/objects/component.h"

#include "engine/objects/class_names.h"
#include "engine/objects/component_names.h"
#include "engine/objects/object_tree.h"
#include "engine/objects/scene_object.h"

namespace engine {
namespace {

ClassNames<ComponentClass>& Registered() {
  // Made at first use, so registration works however early it comes while the program starts.
  static ClassNames<ComponentClass> classes;
  return classes;
}

}  // namespace

void Component::enabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  // The flag is set first, so the tree sees the new state.
  ObjectTree::Current().Refresh(*this);
}

bool Component::IsActiveAndEnabled() const { return enabled_ && object_ && object_->ActiveInHierarchy(); }

void ComponentClasses::Register(const ComponentClass& entry) { Registered().Add(entry); }

const ComponentClass* ComponentClasses::Find(std::string_view name) { return Registered().Find(name); }

const ComponentClass* ComponentClasses::Find(types::TypeToken type) { return Find(type.FullName()); }

std::vector<std::string> ComponentNamesIn(std::string_view space) { return Registered().NamesIn(space); }

}  // namespace engine
