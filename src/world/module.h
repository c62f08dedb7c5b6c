#pragma once

#include "core/binding/module.h"

// The location, the player who moves in it, time and weather.
namespace Modules::World {

void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);
void BindSpawnPointValidator(inject::Container& container);

}  // namespace Modules::World
