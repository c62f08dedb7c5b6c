#include "composition/game_systems.h"

#include "core/module.h"

SystemRegistry GameSystems() {
  SystemRegistry registry;
  Modules::Core::RegisterSystems(registry);
  return registry;
}
