#pragma once

#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "inject/container.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_matcher.h"
#include "windows/controller.h"
#include "windows/window_signals.h"

namespace Ecs::Signal::Systems {

// Takes one kind of request of the rules and passes it on to the screens. What the player asked for with his
// last breath opens no window: over the screen of the dead it would hold up the revival.
class ASignalSystem : public ARequestSystem<SignalEntity>, public virtual inject::Injected {
 public:
  void Inject(inject::Container& container) final { container.Fill(game_); }

 protected:
  ASignalSystem(SignalContext& signal, const ecs::Matcher<SignalEntity>& kind, inject::SignalBus& signalBus)
      : ARequestSystem(signal, kind), signalBus_(signalBus) {}

  template <class TSignal>
  void Fire(const TSignal& payload) {
    signalBus_.Fire(payload);
  }
  template <class TWindow>
  void Open() {
    if (!game_->isPlayerDead()) SimpleUi::OpenWindow<TWindow>(signalBus_, SimpleUi::EWindowLayer::Local);
  }
  // In this order, so that the controller that hears the payload has filled the window when it opens.
  template <class TWindow, class TSignal>
  void FireAndOpen(const TSignal& payload) {
    Fire(payload);
    Open<TWindow>();
  }
  // A window opened twice would outstay the offer that its controller holds.
  template <class TWindow>
  void OpenOnce(const SimpleUi::IUiController& controller) {
    if (!game_->isPlayerDead())
      SimpleUi::OpenWindowOnce<TWindow>(signalBus_, controller, SimpleUi::EWindowLayer::Local);
  }

  inject::SignalBus& signalBus_;

 private:
  const GameContext* game_ = nullptr;
};

}  // namespace Ecs::Signal::Systems
