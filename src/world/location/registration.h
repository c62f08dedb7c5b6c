#pragma once

#include "core/binding/module.h"

// What a location holds: enemies, containers and resources, and where the player comes into it.
namespace Modules::World::Location {

void RegisterSpawnPoints();

void RegisterSpawnSystems(SystemRegistry& registry);
void RegisterSetUp(SystemRegistry& registry);
void RegisterContainers(SystemRegistry& registry);
void RegisterResourceSystems(SystemRegistry& registry);
void RegisterEnemyPopulation(SystemRegistry& registry);
void RegisterReviveSystem(SystemRegistry& registry);

void BindAiRespawnService(inject::Container& container);
void BindHouseService(inject::Container& container);
void BindReviveServices(inject::Container& container);
void BindSpawnPointValidator(inject::Container& container);

}  // namespace Modules::World::Location
