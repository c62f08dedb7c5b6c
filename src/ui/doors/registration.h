#pragma once

#include "core/binding/module.h"

// The screen of a locked door.
namespace Modules::Ui::Doors {

// With the next.
void RegisterViews();
void RegisterLockSlots();
void RegisterSystems(SystemRegistry& registry);
void BindWindow(inject::Container& container);

}  // namespace Modules::Ui::Doors
