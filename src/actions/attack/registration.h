#pragma once

#include "core/binding/module.h"

// The player's attacks, a function for each source.
namespace Modules::Actions::Attack {

void BindServices(inject::Container& container);
void BindStrategies(inject::Container& container);

void RegisterSystems(SystemRegistry& registry);

}  // namespace Modules::Actions::Attack
