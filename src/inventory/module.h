#pragma once

#include "core/binding/module.h"

// Containers, the stacks in them, and equipment.
namespace Modules::Inventory {

void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);
void BindEquipment(inject::Container& container);

}  // namespace Modules::Inventory
