#pragma once

#include "core/binding/module.h"

// Overlays, cheats and controls for developers; release builds have none of them. They act by the game's
// ordinary requests.
namespace Modules::World::Debug {

void RegisterOverlays(SystemRegistry& registry);
void RegisterCheats(SystemRegistry& registry);
// They need the HUD's IInteractButtons.
void RegisterKeyboardControls(SystemRegistry& registry);

}  // namespace Modules::World::Debug
