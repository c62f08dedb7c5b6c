#pragma once

#include "core/binding/module.h"

// What the screens of doors add to the folder's module.
namespace Game::Ui::Door {

void RegisterDoorViews();
void RegisterDoorSystems(SystemRegistry& registry);
void BindDoorWindow(inject::Container& container);

}  // namespace Game::Ui::Door
