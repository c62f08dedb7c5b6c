#pragma once

#include "core/binding/module.h"

// The small dialogs and panels of the HUD.
namespace Modules::Ui::Dialogs {

void RegisterHudPanels();
void RegisterCloseView();
void RegisterItemInfoViews();
void RegisterPlacementView();
// These two only let templates name the view; the game binds none of their controllers.
void RegisterChooseUsernameView();
void RegisterAdTestView();

void BindItemInfoWindow(inject::Container& container);
void BindPlacementWindow(inject::Container& container);

}  // namespace Modules::Ui::Dialogs
