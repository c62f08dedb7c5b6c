#include "windows/installer.h"

#include "windows/binding.h"

namespace SimpleUi {

void SimpleUiInstaller::InstallBindings(inject::Container& container) {
  BindWindowsController<WindowsController>(container, windowLayer);
  BindUiSignals(container, windowLayer);
}

}  // namespace SimpleUi
