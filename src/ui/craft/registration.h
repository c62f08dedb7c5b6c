#pragma once

#include "core/binding/module.h"

// The screens of crafting.
namespace Modules::Ui::Craft {

void RegisterViews();
// Those that open the windows of stations, and show which station is at work.
void RegisterSystems(SystemRegistry& registry);
void BindWindows(inject::Container& container);
// Only "StationCraft".
void BindStationWindow(inject::Container& container);

}  // namespace Modules::Ui::Craft
