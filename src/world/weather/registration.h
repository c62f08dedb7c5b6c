#pragma once

#include "core/binding/module.h"

// The game's clock and all that follows it. What concerns the player rests while there is none.
namespace Modules::World::Weather {

// The others need these.
void RegisterClockSystems(SystemRegistry& registry);
void RegisterTemperatureSystems(SystemRegistry& registry);
// They need the rain service and the holder of the player's camera.
void RegisterRainSystems(SystemRegistry& registry);
// They need the location's ISkyStarsService.
void RegisterSunSystems(SystemRegistry& registry);

void BindDebuffFactory(inject::Container& container);
void BindRainService(inject::Container& container);

}  // namespace Modules::World::Weather
