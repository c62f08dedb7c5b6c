/*
 * Declares the steps by which the UI adds its classes, systems and bindings to the registry and
 * containers it is given; the input filter's step also needs the canvas object.
 */
#pragma once

#include "core/binding/module.h"

// Windows and the HUD.
namespace Modules::Ui {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindProjectServices(inject::Container& container);
void BindProjectWindows(inject::Container& container);
void BindMenuWindows(inject::Container& container);
void BindGameWindows(inject::Container& container);
void BindGameServices(inject::Container& container);
void BindInputFilter(inject::Container& container, engine::SceneObject& canvas);
void BindInteractionProcessors(inject::Container& container);
void BindInventoryHandlers(inject::Container& container);

}  // namespace Modules::Ui
