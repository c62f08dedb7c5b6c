#pragma once

#include "inject/service.h"

// The main loop, for those who steer it.
struct IBootstrap : Implements<inject::IInitializable, inject::IDisposable> {
  // While paused no system runs, cleanup included. Timers, tweens and windows go on.
  virtual void Pause(bool isPaused) = 0;
  // Destroys all entities and initialises the systems again. Ends a pause. The game itself does not use this,
  // and its scenes would not outlive it: the views that stand in a location go with their entities, and the
  // set-up looks for them. To begin anew there, load the scenes again.
  virtual void Reset() = 0;
};
