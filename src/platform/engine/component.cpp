/*
 * Keeps the component classes findable by short and by full name, and tells the object tree when a
 * component is switched on or off. Registration fills both maps; a search by name tries the full
 * name first, then the short one.
 */
#include "engine/component.h"

#include <map>

#include "engine/object_tree.h"
#include "engine/scene_object.h"

namespace engine {
namespace {

struct Registry {
  std::map<std::string, std::vector<const ComponentClass*>, std::less<>> byName;
  std::map<std::string, const ComponentClass*, std::less<>> byFullName;
};

Registry& Registered() {
  // Created on first use, so registration does not depend on the order in which globals are
  // initialised.
  static Registry registry;
  return registry;
}

}  // namespace

void Component::enabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  ObjectTree::Current().Refresh(*this);
}

// A component not yet on an object has a null object_ and counts as inactive.
bool Component::IsActiveAndEnabled() const { return enabled_ && object_ && object_->ActiveInHierarchy(); }

void ComponentClasses::Register(const ComponentClass& entry) {
  // A repeated full name is ignored before it reaches byName, where it would make its short name
  // look ambiguous.
  if (!Registered().byFullName.emplace(entry.type.FullName(), &entry).second) return;
  Registered().byName[entry.type.Name()].push_back(&entry);
}

const ComponentClass* ComponentClasses::Find(std::string_view name) {
  const Registry& registry = Registered();
  if (const auto full = registry.byFullName.find(name); full != registry.byFullName.end())
    return full->second;
  const auto found = registry.byName.find(name);
  if (found == registry.byName.end()) return nullptr;
  if (found->second.size() > 1) {
    throw types::InvalidOperationError("Several component classes are called " + std::string(name) +
                                       "; use the full name");
  }
  return found->second.front();
}

const ComponentClass* ComponentClasses::Find(types::TypeToken type) {
  const auto found = Registered().byFullName.find(type.FullName());
  return found == Registered().byFullName.end() ? nullptr : found->second;
}

}  // namespace engine
