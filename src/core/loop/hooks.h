#pragma once

#include "ecs/systems.h"

// What the main loop calls besides the phases of a system list. Of the five system hooks a class gets only
// the first that it implements, in the order in which they stand here.
namespace Ecs::Interfaces {

// Late in each frame, before the cleanup phase.
struct ILateSystem : Implements<ecs::ISystem> {
  virtual void Late() = 0;
};

// In each physics step, before it is simulated.
struct IFixedSystem : Implements<ecs::ISystem> {
  virtual void Fixed() = 0;
};

// In each physics step, once it is simulated.
struct ILateFixedSystem : Implements<ecs::ISystem> {
  virtual void LateFixed() = 0;
};

// These two only where the scene draws immediate GUI and gizmos: in debug builds.
struct IGuiSystem : Implements<ecs::ISystem> {
  virtual void Gui() = 0;
};

struct IGizmoSystem : Implements<ecs::ISystem> {
  virtual void Gizmo() = 0;
};

struct IResetable {
  virtual ~IResetable() = default;
  // When the game begins anew in the same scene, after all entities were destroyed.
  virtual void Reset() = 0;
};

}  // namespace Ecs::Interfaces

namespace MvUtils::Interfaces {

struct IStartable {
  virtual ~IStartable() = default;
  // Before the systems are initialised; again after a reset.
  virtual void Start() = 0;
};

}  // namespace MvUtils::Interfaces
