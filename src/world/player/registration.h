#pragma once

#include "core/binding/module.h"

// How the player moves, sneaks and dies, and the camera that follows him.
namespace Modules::World::Player {

// Walking, jumping and falling. They need the move service.
void RegisterMoveSystems(SystemRegistry& registry);
// They need the move service and an ISwimController.
void RegisterSwimSystems(SystemRegistry& registry);
// They need an IStealthModeController.
void RegisterStealthSystems(SystemRegistry& registry);
// They need an IDamageOverlay.
void RegisterDamageSystems(SystemRegistry& registry);
void RegisterTracerSystems(SystemRegistry& registry);
void RegisterCameraSystems(SystemRegistry& registry);

// It needs an IMoveController.
void BindMoveService(inject::Container& container);

}  // namespace Modules::World::Player
