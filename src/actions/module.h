#pragma once

#include "core/binding/module.h"

// Input, commands, what the player looks at, and his attacks.
namespace Modules::Actions {

void RegisterClasses();
// They need the player with his containers, the location and the HUD.
void RegisterSystems(SystemRegistry& registry);
// They need the stick, the in-game settings and the player's containers.
void RegisterInputSystems(SystemRegistry& registry);
// They need the services of building as well.
void RegisterBuildingSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);
void BindPaidActions(inject::Container& container);

}  // namespace Modules::Actions
