#pragma once

#include "core/binding/module.h"

// What the sources of this topic hand to the module.
namespace Modules::World {

void RegisterSpawnPointClasses();

void RegisterSpawnSystems(SystemRegistry& registry);
void RegisterLocationSetUp(SystemRegistry& registry);
void RegisterLocationContainers(SystemRegistry& registry);
void RegisterResourceSystems(SystemRegistry& registry);
void RegisterEnemyPopulation(SystemRegistry& registry);
void RegisterReviveSystem(SystemRegistry& registry);

void BindAiRespawnService(inject::Container& container);
void BindHouseService(inject::Container& container);
void BindReviveServices(inject::Container& container);

}  // namespace Modules::World
