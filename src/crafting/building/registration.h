#pragma once

#include "core/binding/module.h"

// Placing pieces and furniture, and what holds them up.
namespace Modules::Crafting::Building {

void BindFurnitureFactory(inject::Container& container);
// Needs the factory.
void BindBuildsInitialize(inject::Container& container);
void BindSupportRules(inject::Container& container);
void BindPreview(inject::Container& container);

void RegisterConstructionSystems(SystemRegistry& registry);
void RegisterPlacementSystems(SystemRegistry& registry);

}  // namespace Modules::Crafting::Building
