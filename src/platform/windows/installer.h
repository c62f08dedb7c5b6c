#pragma once

#include "inject/context.h"
#include "windows/window_signals.h"

namespace SimpleUi {

// Gives a context the stack of windows of a layer. The project, the menu and the game have one each.
class SimpleUiInstaller final : public inject::Installer {
 public:
  EWindowLayer windowLayer = EWindowLayer::Local;

  void InstallBindings(inject::Container& container) override;

  RECORD(SimpleUiInstaller, (windowLayer))
};

// Lets content files name the classes of this layer.
void RegisterWindowClasses();

}  // namespace SimpleUi
