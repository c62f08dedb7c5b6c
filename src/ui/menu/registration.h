#pragma once

// What the folder's module calls for the game's menu, the settings and the screen of the dead.
namespace Game::Ui {

void RegisterInGameMenuView();
void RegisterGameEndedView();
// The game binds the in-game settings alone.
void RegisterSettingsViews();
// The game binds none of these.
void RegisterSpareViews();

}  // namespace Game::Ui
