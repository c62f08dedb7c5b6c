#include "ui/ui_classes.h"

#include "ui/framework/input_filter.h"
#include "ui/framework/installer.h"

void RegisterUiClasses() {
  engine::RegisterComponent<SimpleUi::SimpleUiInstaller>();
  engine::RegisterComponent<SimpleUi::CustomGraphicRaycaster>();
}
