#pragma once

#include "core/binding/module.h"

// The stacks in containers.
namespace Modules::Inventory::Stacks {

void RegisterTransferSystems(SystemRegistry& registry);

}  // namespace Modules::Inventory::Stacks
