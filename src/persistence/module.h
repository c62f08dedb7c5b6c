#pragma once

#include "core/binding/module.h"

// Saved games.
namespace Modules::Persistence {

void RegisterSystems(SystemRegistry& registry);

// --- the project

// The JSON files of the two modes.
void BindJsonFiles(inject::Container& container);
// Needs those, and the project's windows.
void BindCloud(inject::Container& container);

// --- the game

// All that the systems ask for but access and patches.
void BindGameServices(inject::Container& container);
// What copies between entities and snapshots, and the pool of those.
void BindAccess(inject::Container& container);
void BindPatcher(inject::Container& container);

}  // namespace Modules::Persistence
