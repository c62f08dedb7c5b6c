#pragma once

#include "core/binding/module.h"

// Gives entities their scene objects, and takes them back.
namespace Modules::Presentation::Linking {

void RegisterViews();
void RegisterSystems(SystemRegistry& registry);

void BindSpawning(inject::Container& container);

}  // namespace Modules::Presentation::Linking
