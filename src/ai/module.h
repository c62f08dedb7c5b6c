#pragma once

#include "core/binding/module.h"

// Enemies.
namespace Modules::Ai {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);

}  // namespace Modules::Ai
