#pragma once

#include "core/binding/module.h"

// Recipes, and crafting by hand and at stations.
namespace Modules::Crafting::Stations {

void RegisterStationSystems(SystemRegistry& registry);
void RegisterCraftingSystems(SystemRegistry& registry);
void RegisterPaidSlotSystems(SystemRegistry& registry);
// Only the offer of a fuel slot runs in the game; see fuel.h.
void RegisterFuelSystems(SystemRegistry& registry);

// Those of the current mode.
void BindReceipts(inject::Container& container);
// For its proxy, which the composition binds.
void BindCraftService(inject::Container& container);

}  // namespace Modules::Crafting::Stations
