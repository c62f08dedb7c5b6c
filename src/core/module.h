#pragma once

#include "core/binding/module.h"

// Clocks, prefs, tables, languages, the main loop and the helpers that all folders use.
namespace Modules::Core {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindProjectServices(inject::Container& container);
void BindMenuServices(inject::Container& container);
// Runs the systems that the container has.
void BindMainLoop(inject::Container& container);
void BindGameServices(inject::Container& container);

}  // namespace Modules::Core
