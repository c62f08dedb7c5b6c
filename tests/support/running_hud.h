#pragma once

class RunningRules;

// The panels of the HUD on their real templates, in a window of their own, with survival, the inventory and
// the shop. The two panels of the equipment screen and the close button make a second window, "Panels".
void UseHudPanels(RunningRules& rules);
// Opens the first of these windows and starts the game as the spawn does; then plays until the game log
// listens.
void StartWithHudPanels(RunningRules& rules);
