/*
 * Binds the windows controller of one layer together with the signals of that same layer.
 */
#include "ui/framework/installer.h"

#include "ui/framework/binding.h"

namespace SimpleUi {

void SimpleUiInstaller::InstallBindings(inject::Container& container) {
  BindWindowsController<WindowsController>(container, windowLayer);
  BindUiSignals(container, windowLayer);
}

}  // namespace SimpleUi
