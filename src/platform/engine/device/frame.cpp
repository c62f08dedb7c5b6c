/*
 * Runs a frame as a fixed sequence of moments and calls the hooks of each. The caller of On owns
 * the action and the loop keeps a weak pointer, so dropping the Hook ends it. Step moves the clock
 * first, so all hooks see the new time.
 */
#include "engine/device/frame.h"

#include <array>
#include <vector>

#include "engine/device/clock.h"
#include "types/errors.h"
#include "types/log.h"

namespace engine {
namespace {

// Clears the flag even when an exception leaves the frame, such as the one Clock::Advance raises
// for a negative length; otherwise no further frame could begin.
class Running {
 public:
  explicit Running(bool& flag) : flag_(flag) { flag_ = true; }
  ~Running() { flag_ = false; }
  Running(const Running&) = delete;
  Running& operator=(const Running&) = delete;

 private:
  bool& flag_;
};

}  // namespace

struct FrameLoop::State {
  using Action = std::function<void()>;

  explicit State(Clock& frameClock) : clock(frameClock) {}

  Clock& clock;
  std::array<std::vector<std::weak_ptr<Action>>, static_cast<std::size_t>(Moment::Count)> hooks;
  bool running = false;

  void Run(Moment moment) {
    auto& actions = hooks[static_cast<std::size_t>(moment)];
    bool anyEnded = false;
    // Goes by index because an action may add hooks, which can move the vector's storage.
    for (std::size_t i = 0, count = actions.size(); i < count; ++i) {
      // Keeps the action alive during its own call, even if it drops its Hook.
      const std::shared_ptr<Action> action = actions[i].lock();
      if (!action) {
        anyEnded = true;
        continue;
      }
      try {
        (*action)();
      } catch (...) {
        types::Log::CurrentException();
      }
    }
    // Left until after the loop so that the indices stay valid.
    if (anyEnded) std::erase_if(actions, [](const auto& action) { return action.expired(); });
  }

  void Run(std::initializer_list<Moment> moments) {
    for (const Moment moment : moments) Run(moment);
  }
};

FrameLoop::FrameLoop(Clock& clock) : state_(std::make_unique<State>(clock)) {}
FrameLoop::~FrameLoop() = default;

Hook FrameLoop::On(Moment moment, std::function<void()> action) {
  auto shared = std::make_shared<State::Action>(std::move(action));
  state_->hooks[static_cast<std::size_t>(moment)].push_back(shared);
  return shared;
}

void FrameLoop::Step(double seconds) {
  if (state_->running) throw types::InvalidOperationError("A frame cannot begin inside another one");
  const Running running(state_->running);
  state_->clock.Advance(seconds);
  state_->Run({Moment::MainThreadWork, Moment::Input});
  // May run no step in a short frame and several in a long one.
  while (state_->clock.TakePhysicsStep()) {
    state_->Run({Moment::PhysicsUpdate, Moment::FixedTick, Moment::Simulation, Moment::PhysicsStepEnd});
  }
  state_->Run({Moment::Update, Moment::Timers, Moment::Tick, Moment::Routines, Moment::Navigation,
               Moment::Animators, Moment::Tweens, Moment::LateUpdate, Moment::LateTick, Moment::Gui,
               Moment::FrameEnd, Moment::Destruction});
}

}  // namespace engine
