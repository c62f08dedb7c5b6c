#pragma once

#include "core/binding/module.h"

// What the player does costs him strength and gives experience.
namespace Modules::Survival::Deeds {

void RegisterSystems(SystemRegistry& registry);

}  // namespace Modules::Survival::Deeds
