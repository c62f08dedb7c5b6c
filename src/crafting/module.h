#pragma once

#include "core/binding/module.h"

// Crafting and building.
namespace Modules::Crafting {

void RegisterClasses();
void BindGameServices(inject::Container& container);

}  // namespace Modules::Crafting
