#pragma once

#include "core/binding/module.h"

// What the player wears and holds.
namespace Modules::Inventory::Equipment {

void RegisterEquipSystems(SystemRegistry& registry);
void RegisterWearSystems(SystemRegistry& registry);

}  // namespace Modules::Inventory::Equipment
