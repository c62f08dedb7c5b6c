#include "composition/game_systems.h"

#include "core/module.h"
#include "monetization/module.h"
#include "ui/module.h"

SystemRegistry GameSystems() {
  SystemRegistry registry;
  Modules::Core::RegisterSystems(registry);
  Modules::Ui::RegisterSystems(registry);
  Modules::Monetization::RegisterSystems(registry);
  return registry;
}
