#pragma once

#include "core/binding/module.h"

// What building and doors add to the folder's module.
namespace Modules::Crafting {

void BindFurnitureFactory(inject::Container& container);
// Needs the factory.
void BindBuildsInitialize(inject::Container& container);
void BindSupportRules(inject::Container& container);
void BindConstructionPreview(inject::Container& container);

void RegisterConstructionSystems(SystemRegistry& registry);
void RegisterPlacementSystems(SystemRegistry& registry);
void RegisterDoorSystems(SystemRegistry& registry);

}  // namespace Modules::Crafting
