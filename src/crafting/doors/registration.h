#pragma once

#include "core/binding/module.h"

// Locked doors.
namespace Modules::Crafting::Doors {

void RegisterSystems(SystemRegistry& registry);

}  // namespace Modules::Crafting::Doors
