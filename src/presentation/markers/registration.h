#pragma once

#include "core/binding/module.h"

// The marks that lead the player to things.
namespace Modules::Presentation::Markers {

void RegisterSystems(SystemRegistry& registry);
void BindService(inject::Container& container);

}  // namespace Modules::Presentation::Markers
