// What windows bring to a halt: some the whole game, all of them the enemies.

#include "core/binding/system_registry.h"
#include "core/loop/bootstrap.h"
#include "core/signals/game.h"
#include "game_model/generated/game_context.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "windows/window_signals.h"
#include "windows/windows_controller.h"
#include "world/match/registration.h"

namespace Game::Services {
namespace {

// Stops the main loop while a window asks for it. Pauses are not counted: the last signal wins.
class GameStateService final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(GameStateService(inject::SignalBus& signals, IBootstrap& bootstrap))
      : signals_(signals), bootstrap_(bootstrap) {}

  void Initialize() override {
    pauses_.Set(signals_.Subscribe<Signals::SignalPause>(
        [this](const Signals::SignalPause& signal) { bootstrap_.Pause(signal.IsPaused); }));
  }
  void Dispose() override { pauses_.Dispose(); }

 private:
  inject::SignalBus& signals_;
  IBootstrap& bootstrap_;
  rx::SerialSubscription pauses_;
};

}  // namespace
}  // namespace Game::Services

namespace Ecs::Match {
namespace {

using namespace SimpleUi;

// Keeps WindowOpened, which makes the enemies stand still, set while a window lies over the HUD. It listens
// to what the layer tells, not to what it is asked: one request may close several windows.
class WindowChangedSystem final : public Implements<inject::IInitializable> {
 public:
  INJECT(WindowChangedSystem(IWindowsController& windows, GameContext& game, inject::SignalBus& signalBus))
      : windows_(windows), game_(game), signalBus_(signalBus) {}

  void Initialize() override {
    const auto onWindow = [this] { OnWindow(); };
    subscriptions_.Add(signalBus_.Subscribe<SignalShowWindow>(onWindow, EWindowLayer::Local));
    subscriptions_.Add(signalBus_.Subscribe<SignalCloseWindow>(onWindow, EWindowLayer::Local));
  }

 private:
  void OnWindow() { game_.isWindowOpened(windows_.Windows().size() > 1); }

  IWindowsController& windows_;
  GameContext& game_;
  inject::SignalBus& signalBus_;
  rx::SubscriptionGroup subscriptions_;
};

}  // namespace
}  // namespace Ecs::Match

void Modules::World::Match::BindGameStateService(inject::Container& container) {
  container.BindInterfaces<Game::Services::GameStateService>().Single().NonLazy();
}

void Modules::World::Match::RegisterWindowPause(SystemRegistry& registry) {
  using namespace Ecs::Match;
  registry.Add<WindowChangedSystem>();
}
