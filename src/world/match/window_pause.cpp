#include "core/binding/system_registry.h"
#include "game_model/generated/game_context.h"
#include "inject/signal_bus.h"
#include "ui/framework/window_signals.h"
#include "ui/framework/windows_controller.h"
#include "world/match/match.h"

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

void RegisterWindowPause(SystemRegistry& registry) { registry.Add<WindowChangedSystem>(); }

}  // namespace Ecs::Match
