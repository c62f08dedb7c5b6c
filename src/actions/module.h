#pragma once

#include "core/binding/module.h"

// Input, commands, what the player looks at, and his attacks.
namespace Modules::Actions {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);

// Shares of RegisterSystems, for those who run some rules alone.
void RegisterInputSystems(SystemRegistry& registry);
void RegisterInteractionSystems(SystemRegistry& registry);

}  // namespace Modules::Actions
