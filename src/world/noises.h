/*
 * Declares how the noise service and the noise systems are registered.
 */
#pragma once

#include "core/binding/module.h"

namespace Modules::World {

void BindNoiseService(inject::Container& container);
void RegisterNoiseSystems(SystemRegistry& registry);

}  // namespace Modules::World
