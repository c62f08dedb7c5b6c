#pragma once

#include "core/binding/module.h"

// The player's attacks, a function for each source.
namespace Modules::Actions {

void BindAttackServices(inject::Container& container);
void BindAttackStrategies(inject::Container& container);

void RegisterAttackSystems(SystemRegistry& registry);

}  // namespace Modules::Actions
