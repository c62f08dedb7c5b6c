#pragma once

#include "core/binding/module.h"

// What lies about, and what the boxes of the location hold.
namespace Modules::Inventory::Loot {

void RegisterLootSystems(SystemRegistry& registry);
void RegisterInspectionSystems(SystemRegistry& registry);

}  // namespace Modules::Inventory::Loot
