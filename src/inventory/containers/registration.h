#pragma once

#include "core/binding/module.h"

// Containers as wholes: their slots, their size, and taking all that is in one.
namespace Modules::Inventory::Containers {

void RegisterExpansionSystems(SystemRegistry& registry);
void RegisterTakeAllSystems(SystemRegistry& registry);
void RegisterSlotSystems(SystemRegistry& registry);

}  // namespace Modules::Inventory::Containers
