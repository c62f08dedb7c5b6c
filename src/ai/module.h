#pragma once

#include "core/binding/module.h"

// Enemies.
namespace Modules::Ai {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);

// A share of that, for those who run some rules alone.
void BindAiService(inject::Container& container);

}  // namespace Modules::Ai
