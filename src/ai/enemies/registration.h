#pragma once

#include "core/binding/module.h"

// What enemies do beside their trees: how they come, move, strike, fall and rise again.
namespace Modules::Ai::Enemies {

// Bakes the ground that they walk on; needs INavMeshService.
void RegisterNavMeshSystems(SystemRegistry& registry);
// Makes and completes enemies, ticks their trees and keeps their pose.
void RegisterLifeSystems(SystemRegistry& registry);
void RegisterAttackSystems(SystemRegistry& registry);
void RegisterRadiusSystems(SystemRegistry& registry);
void RegisterSpeedSystems(SystemRegistry& registry);
void RegisterFakeDeathSystems(SystemRegistry& registry);
void RegisterHitboxSystems(SystemRegistry& registry);
void RegisterLegSystems(SystemRegistry& registry);

}  // namespace Modules::Ai::Enemies
