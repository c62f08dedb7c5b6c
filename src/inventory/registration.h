#pragma once

#include "core/binding/module.h"

// The systems of this folder, a function for each source.
namespace Modules::Inventory {

void RegisterTransferSystems(SystemRegistry& registry);
void RegisterExpansionSystems(SystemRegistry& registry);
void RegisterTakeAllSystems(SystemRegistry& registry);
void RegisterSlotSystems(SystemRegistry& registry);
void RegisterEquipSystems(SystemRegistry& registry);
void RegisterWearSystems(SystemRegistry& registry);
void RegisterLootSystems(SystemRegistry& registry);
void RegisterInspectionSystems(SystemRegistry& registry);

}  // namespace Modules::Inventory
