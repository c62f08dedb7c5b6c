#pragma once

#include "core/binding/module.h"

// Crafting and building.
namespace Modules::Crafting {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);

}  // namespace Modules::Crafting
