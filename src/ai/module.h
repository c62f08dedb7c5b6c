#pragma once

#include "core/binding/module.h"

// Enemies.
namespace Modules::Ai {

void RegisterClasses();
void BindGameServices(inject::Container& container);

}  // namespace Modules::Ai
