#include "ui/project/load_window.h"

#include <utility>

#include "core/signals/game.h"
#include "ui/project/dialog_windows.h"

namespace Game::Ui::LoadAd {

using SimpleUi::EWindowLayer;

template <class Signal>
void LoadController::WhenOwnWindow(std::function<void()> action) {
  subscriptions_.Add(signalBus_.Subscribe<Signal>(
      [action = std::move(action)](const Signal& signal) {
        if (dynamic_cast<LoadWindow*>(signal.Window)) action();
      },
      EWindowLayer::Project));
}

void LoadController::Initialize() {
  WhenOwnWindow<SimpleUi::SignalShowWindow>([this] {
    ++timesOpen_;
    isDismissed_ = false;
  });
  WhenOwnWindow<SimpleUi::SignalCloseWindow>([this] { --timesOpen_; });
  WhenOwnWindow<SimpleUi::SignalFocusWindow>([this] {
    if (isDismissed_) Close();
  });
}

void LoadController::Dispose() {
  subscriptions_.Dispose();
  timesOpen_ = 0;
}

void LoadController::Show() { SimpleUi::OpenWindow<LoadWindow>(signalBus_, EWindowLayer::Project); }

void LoadController::Close() {
  if (timesOpen_ == 0) return;
  isDismissed_ = true;
  if (IsActive()) SimpleUi::BackWindow(signalBus_, EWindowLayer::Project);
}

void LoadController::ShowAdAlert() {
  ShowAlert(signalBus_, "Add loading failed. \n Check your internet connection.");
}

// Only the game scene knows of pauses.
void LoadController::OnShow() { signalBus_.TryFire(Signals::SignalPause{.IsPaused = true}); }

void LoadController::OnHide() { signalBus_.TryFire(Signals::SignalPause{.IsPaused = false}); }

}  // namespace Game::Ui::LoadAd
