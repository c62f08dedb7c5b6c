#pragma once

#include "core/binding/module.h"

// What the player looks at and what comes of interacting with it, a function for each source.
namespace Modules::Actions::Interaction {

void BindDetectors(inject::Container& container);

void RegisterDetectionSystems(SystemRegistry& registry);
void RegisterInteractingFilters(SystemRegistry& registry);
void RegisterInteractedSystems(SystemRegistry& registry);
void RegisterUsableSystems(SystemRegistry& registry);
// These need the services of building.
void RegisterPlacementLookSystems(SystemRegistry& registry);

}  // namespace Modules::Actions::Interaction
