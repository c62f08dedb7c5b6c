#pragma once

#include "core/binding/module.h"

// The views of entities, cameras, markers and sound.
namespace Modules::Presentation {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindGameServices(inject::Container& container);
// Of loot, effects and enemies, as the tables list them.
void BindPools(inject::Container& container);
// The game's canvas and the camera below it.
void BindCanvas(inject::Container& container, engine::SceneObject& canvas);

}  // namespace Modules::Presentation
