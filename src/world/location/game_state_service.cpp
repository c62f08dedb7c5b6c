#include "core/loop/bootstrap.h"
#include "core/signals/game.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "world/location/registration.h"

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

void Modules::World::BindGameStateService(inject::Container& container) {
  container.BindInterfaces<Game::Services::GameStateService>().Single().NonLazy();
}
