#pragma once

#include "core/binding/module.h"

// Containers, the stacks in them, and equipment.
namespace Modules::Inventory {

// They need the player with his three containers, and the screens for dragging, searching and paying.
void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);
void BindEquipment(inject::Container& container);

}  // namespace Modules::Inventory
