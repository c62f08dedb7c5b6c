#pragma once

#include "core/binding/module.h"

// What the folder's module calls for the HUD, the status panels, the game log and the small dialogs.
namespace Game::Ui {

void RegisterVitalViews();
void RegisterNoiseView();
void RegisterEnemyParametersView();
void RegisterCoinsView();
void RegisterBuffsView();
void RegisterProgressViews();
void RegisterDamageView();
void RegisterHintView();
void RegisterFastMenuView();
void RegisterLogViews();
void RegisterHudPanels();
void RegisterCloseView();
void RegisterItemInfoViews();
// With the fast-building panel.
void RegisterPlacementView();
// These two only let templates name the view; the game binds none of their controllers.
void RegisterChooseUsernameView();
void RegisterAdTestView();

// All of the above.
void RegisterHudViews();
// The system that opens the HUD, and those of the functions below.
void RegisterHudSystems(SystemRegistry& registry);
void RegisterGameLogSystem(SystemRegistry& registry);
// Includes the next.
void RegisterGameSignalSystems(SystemRegistry& registry);
void RegisterContainerSignalSystems(SystemRegistry& registry);

void BindHudWindow(inject::Container& container);
void BindItemInfoWindow(inject::Container& container);
void BindPlacementWindow(inject::Container& container);
void BindGameLog(inject::Container& container);
void BindNarrator(inject::Container& container);

}  // namespace Game::Ui
