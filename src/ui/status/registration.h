#pragma once

// The player's state on the HUD, and that of the enemy before him.
namespace Modules::Ui::Status {

void RegisterVitalViews();
void RegisterNoiseView();
void RegisterEnemyParametersView();
void RegisterCoinsView();
void RegisterBuffsView();
void RegisterProgressViews();

}  // namespace Modules::Ui::Status
