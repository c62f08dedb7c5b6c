#pragma once

#include "core/binding/module.h"

// The location, the player who moves in it, time and weather.
namespace Modules::World {

void RegisterClasses();
// They need the player and the location's entity.
void RegisterSystems(SystemRegistry& registry);
// These make the two, and need the equipment's screen.
void RegisterSpawnSystems(SystemRegistry& registry);
// How he moves, sneaks and dies, and his camera. They need the systems of input, and the HUD.
void RegisterPlayerSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);
void BindSpawnPointValidator(inject::Container& container);

// These run with or without a player.
void RegisterMatchAndWeather(SystemRegistry& registry);
void RegisterDebugSystems(SystemRegistry& registry);

}  // namespace Modules::World
