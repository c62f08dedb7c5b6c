#pragma once

#include "core/binding/module.h"

// What the sources of this topic hand to the module.
namespace Modules::World {

void RegisterLifetimeSystems(SystemRegistry& registry);
void RegisterAttachmentSystems(SystemRegistry& registry);
void RegisterNoiseSystems(SystemRegistry& registry);

void BindObjectFactories(inject::Container& container);
void BindBacklight(inject::Container& container);
void BindObjectPreviews(inject::Container& container);
void BindNoiseService(inject::Container& container);

}  // namespace Modules::World
