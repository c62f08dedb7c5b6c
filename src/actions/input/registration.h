#pragma once

#include "core/binding/module.h"

// The systems that turn the Input context into commands and into changes of the world.
namespace Modules::Actions::Input {

// Walking, jumping, sneaking and opening the craft window. They need an IMoveController.
void RegisterControlSystems(SystemRegistry& registry);
// Looking about, looking at a target, and the command to move.
void RegisterLookSystems(SystemRegistry& registry);
// Taps, and who takes a press of the interact button.
void RegisterPressSystems(SystemRegistry& registry);
// They need an IPlacementService.
void RegisterPlacementModeSystems(SystemRegistry& registry);

}  // namespace Modules::Actions::Input
