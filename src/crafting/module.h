#pragma once

#include "core/binding/module.h"

// Crafting and building.
namespace Modules::Crafting {

void RegisterSystems(SystemRegistry& registry);
// All but placement, which the composition puts behind its proxy.
void BindGameServices(inject::Container& container);

}  // namespace Modules::Crafting
