#pragma once

#include "core/binding/module.h"

// Overlays, cheats and controls for developers; release builds have none of them. They act by the game's
// ordinary requests.
namespace Ecs::Debug {

void RegisterOverlays(SystemRegistry& registry);
void RegisterCheats(SystemRegistry& registry);
// Its keys for the HUD's buttons do nothing in a scene without an IInteractButtons.
void RegisterKeyboardControls(SystemRegistry& registry);

}  // namespace Ecs::Debug
