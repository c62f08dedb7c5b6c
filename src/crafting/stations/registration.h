#pragma once

#include "core/binding/module.h"

// What crafting at stations adds to the folder's module.
namespace Modules::Crafting {

void RegisterStationSystems(SystemRegistry& registry);
void RegisterCraftingSystems(SystemRegistry& registry);
void RegisterPaidSlotSystems(SystemRegistry& registry);
// Only the offer of a fuel slot runs in the game; see fuel.h.
void RegisterFuelSystems(SystemRegistry& registry);

// Those of the current mode.
void BindReceipts(inject::Container& container);
// For its proxy, which the composition binds.
void BindCraftService(inject::Container& container);

}  // namespace Modules::Crafting
