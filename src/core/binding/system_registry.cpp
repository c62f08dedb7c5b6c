/*
 * Keeps system classes by name and binds them in the sequence of SystemOrder, whatever the
 * sequence in which they were added.
 */
#include "core/binding/system_registry.h"

#include <algorithm>

#include "core/binding/system_install_helper.h"

void SystemRegistry::Add(const inject::Class& system) {
  // The map keeps a view of this name and a pointer to the class, so both must outlive the
  // registry.
  const std::string& name = system.type.Name();
  if (!std::ranges::count(SystemOrder(), name, &SystemPlace::name)) {
    throw types::ArgumentError("[SystemRegistry] " + name + " has no place in the order of the systems");
  }
  // An existing entry is left as it was, so the first class stays registered.
  if (!systems_.emplace(name, &system).second) {
    throw types::DuplicateKeyError("[SystemRegistry] " + name + " is registered twice");
  }
}

const inject::Class* SystemRegistry::Find(std::string_view name) const {
  const auto found = systems_.find(name);
  return found == systems_.end() ? nullptr : found->second;
}

void EcsClientInstaller::Install(inject::Container& container, const SystemRegistry& registry, bool isDebug) {
  for (const auto& [name, mark] : SystemOrder()) {
    if (mark == SystemPlace::Debug && !isDebug) continue;
    if (const inject::Class* system = registry.Find(name))
      Ecs::Utils::SystemInstallHelper::Install(container, *system);
  }
}
