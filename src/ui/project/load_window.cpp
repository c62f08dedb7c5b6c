/*
 * Opens and closes the loading window on the Project layer, and ties the pause signal to the
 * window being shown or hidden rather than to the calls of Show and Close.
 */
#include "ui/project/load_window.h"

#include "core/signals/game.h"
#include "ui/alerts.h"

namespace Game::Ui::LoadAd {

using SimpleUi::EWindowLayer;

void LoadController::Show() {
  SimpleUi::OpenWindowOnce<LoadWindow>(signalBus_, *this, EWindowLayer::Project);
}

void LoadController::Close() { SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Project); }

void LoadController::ShowAdAlert() {
  ShowAlert(signalBus_, "Add loading failed. \n Check your internet connection.");
}

// Only the game scene knows of pauses.
void LoadController::OnShow() { signalBus_.TryFire(Signals::SignalPause{.IsPaused = true}); }

// The counterpart of OnShow; without it the pause would not be lifted.
void LoadController::OnHide() { signalBus_.TryFire(Signals::SignalPause{.IsPaused = false}); }

}  // namespace Game::Ui::LoadAd
