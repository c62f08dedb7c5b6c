/*
 * Binds the window stack and its signals to a container under one layer, and registers the
 * component classes with the engine.
 */
#include "windows/installer.h"

#include "windows/binding.h"
#include "windows/input_filter.h"

namespace SimpleUi {

void SimpleUiInstaller::InstallBindings(inject::Container& container) {
  BindWindowsController<WindowsController>(container, windowLayer);
  BindUiSignals(container, windowLayer);
}

void RegisterWindowClasses() {
  engine::RegisterComponent<SimpleUiInstaller>();
  engine::RegisterComponent<CustomGraphicRaycaster>();
}

}  // namespace SimpleUi
