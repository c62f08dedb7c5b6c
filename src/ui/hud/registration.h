#pragma once

#include "core/binding/module.h"

// The window of the HUD, with the views that are its own.
namespace Modules::Ui::Hud {

void RegisterDamageView();
void RegisterHintView();
void RegisterFastMenuView();
// The one that opens the HUD.
void RegisterSystems(SystemRegistry& registry);

void BindWindow(inject::Container& container);
void BindNarrator(inject::Container& container);

}  // namespace Modules::Ui::Hud
