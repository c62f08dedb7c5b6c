#pragma once

#include "core/binding/module.h"

// Stars, the crowns of trees, what is drawn at a distance and what is seen under water.
namespace Modules::Presentation::Scenery {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);

}  // namespace Modules::Presentation::Scenery
