#pragma once

#include "core/binding/module.h"

// The location, the player who moves in it, time and weather.
namespace Modules::World {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);
// Whoever asks for it must bind the SpawnerSettings.
void BindSpawnPointValidator(inject::Container& container);

// Shares of RegisterSystems, for those who run some rules alone.
// How he moves, sneaks and dies, and his camera.
void RegisterPlayerSystems(SystemRegistry& registry);
void RegisterDebugSystems(SystemRegistry& registry);

}  // namespace Modules::World
