#pragma once

#include "core/binding/module.h"

// How things come into the world, hang together, make noise and go.
namespace Modules::World::Objects {

void RegisterLifetimeSystems(SystemRegistry& registry);
void RegisterAttachmentSystems(SystemRegistry& registry);
void RegisterNoiseSystems(SystemRegistry& registry);

void BindFactories(inject::Container& container);
void BindBacklight(inject::Container& container);
void BindPreviews(inject::Container& container);
void BindNoiseService(inject::Container& container);

}  // namespace Modules::World::Objects
