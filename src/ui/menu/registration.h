#pragma once

// The game's menu, the settings and the screen of the dead.
namespace Modules::Ui::Menu {

void RegisterInGameMenuView();
void RegisterGameEndedView();
// The game binds the in-game settings alone.
void RegisterSettingsViews();
// The game binds none of these.
void RegisterSpareViews();

}  // namespace Modules::Ui::Menu
