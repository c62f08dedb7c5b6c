#pragma once

#include <functional>
#include <memory>

namespace engine {

class Clock;

// The moments of one frame, in order. Hooks added to a moment run in the order in which they were added; an
// exception that leaves one is logged, and the next one runs.
enum class Moment {
  MainThreadWork,  // posts to the main thread, web answers, pool work that continues here
  Input,           // keys, touches, pointer events
  // As often as the physics step fits into the scaled time:
  PhysicsUpdate,   // component callbacks
  FixedTick,       // container fixed ticks
  Simulation,      // bodies move, triggers report
  PhysicsStepEnd,  // whoever waits for the end of the step
  // Once per frame:
  Update,    // component callbacks
  Timers,    // timers, update streams, background jobs that report
  Tick,      // container ticks
  Routines,  // they see what the ticks did, before the late ticks clean up
  Navigation,
  Animators,
  Tweens,
  LateUpdate,   // component callbacks
  LateTick,     // container late ticks
  Gui,          // immediate GUI and gizmos
  FrameEnd,     // whoever waits for the end of the frame
  Destruction,  // destroyed objects go
  Count
};

// Ends the hook when it is destroyed.
using Hook = std::shared_ptr<void>;

class FrameLoop {
 public:
  explicit FrameLoop(Clock& clock);
  ~FrameLoop();

  // A hook that is added while its moment runs joins from the next time on.
  [[nodiscard]] Hook On(Moment moment, std::function<void()> action);
  // Runs one frame in which so many unscaled seconds have passed.
  void Step(double seconds);

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
