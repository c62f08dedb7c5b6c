#include "core/binding/system_registry.h"

#include <algorithm>

#include "core/binding/system_install_helper.h"

using Core::Models::MatchMode::EMatchMode;

namespace {

bool Applies(SystemPlace::Mark mark, bool isDebug, EMatchMode mode) {
  switch (mark) {
    case SystemPlace::Always:
      break;
    case SystemPlace::Debug:
      return isDebug;
    case SystemPlace::Regular:
      return mode == EMatchMode::Regular;
    case SystemPlace::Sandbox:
      return mode == EMatchMode::Sandbox;
  }
  return true;
}

}  // namespace

void SystemRegistry::Add(const inject::Class& system) {
  const std::string& name = system.type.Name();
  if (!std::ranges::count(SystemOrder(), name, &SystemPlace::name)) {
    throw types::ArgumentError("[SystemRegistry] " + name + " has no place in the order of the systems");
  }
  if (!systems_.emplace(name, &system).second) {
    throw types::DuplicateKeyError("[SystemRegistry] " + name + " is registered twice");
  }
}

const inject::Class* SystemRegistry::Find(std::string_view name) const {
  const auto found = systems_.find(name);
  return found == systems_.end() ? nullptr : found->second;
}

void EcsClientInstaller::Install(inject::Container& container, const SystemRegistry& registry, bool isDebug) {
  const EMatchMode mode = container.Resolve<Core::Models::MatchMode::IMatchModeService>().CurrentMode();
  for (const auto& [name, mark] : SystemOrder()) {
    if (!Applies(mark, isDebug, mode)) continue;
    if (const inject::Class* system = registry.Find(name))
      Ecs::Utils::SystemInstallHelper::Install(container, *system);
  }
}
