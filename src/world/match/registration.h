#pragma once

#include "core/binding/module.h"

// What is kept about one stay in the game scene.
namespace Modules::World::Match {

// They need the first two services below.
void RegisterMatchSystems(SystemRegistry& registry);
// It needs the windows of the scene.
void RegisterWindowPause(SystemRegistry& registry);

void BindSkyService(inject::Container& container);
void BindFpsService(inject::Container& container);
void BindGameStateService(inject::Container& container);
void BindInGameSettings(inject::Container& container);

}  // namespace Modules::World::Match
