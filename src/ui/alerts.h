#pragma once

#include <string>

#include "core/signals/messages.h"

namespace inject {
class SignalBus;
}

// Any scene tells the player something, or asks him. Both open a popup over all other windows.

void ShowAlert(inject::SignalBus& signalBus, std::string message);
// The action runs only when the player confirms, after the popup has closed.
void AskConfirmation(inject::SignalBus& signalBus, const Game::Signals::SignalConfirmation& question);
