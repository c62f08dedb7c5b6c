/*
 * Gathers the systems of the game's modules in one registry, which EcsInstaller hands to
 * EcsClientInstaller. Each module adds its own, so a module without a line here contributes none.
 */
#include "composition/game_systems.h"

#include "actions/module.h"
#include "ai/module.h"
#include "core/module.h"
#include "crafting/module.h"
#include "inventory/module.h"
#include "monetization/module.h"
#include "persistence/module.h"
#include "presentation/module.h"
#include "quests/module.h"
#include "survival/module.h"
#include "ui/module.h"
#include "world/module.h"

// Builds a new registry on each call and returns it by value, so callers share no list.
SystemRegistry GameSystems() {
  SystemRegistry registry;
  Modules::Core::RegisterSystems(registry);
  Modules::Actions::RegisterSystems(registry);
  Modules::World::RegisterSystems(registry);
  Modules::Survival::RegisterSystems(registry);
  Modules::Inventory::RegisterSystems(registry);
  Modules::Crafting::RegisterSystems(registry);
  Modules::Ai::RegisterSystems(registry);
  Modules::Persistence::RegisterSystems(registry);
  Modules::Quests::RegisterSystems(registry);
  Modules::Presentation::RegisterSystems(registry);
  Modules::Ui::RegisterSystems(registry);
  Modules::Monetization::RegisterSystems(registry);
  return registry;
}
