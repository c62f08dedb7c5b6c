#pragma once

#include <string>

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "windows/binding.h"

// The game's canvas, still without views.
inline engine::SceneObject& MakeGameCanvas() {
  return engine::Instantiate(*engine::Device::Current().resources().Load<engine::Template>("GameCanvas"));
}

// Lets the container open these windows, and all others that it binds.
template <class... Windows>
void BindLocalWindows(inject::Container& container) {
  SimpleUi::BindWindowsController<SimpleUi::WindowsController>(container, SimpleUi::EWindowLayer::Local);
  SimpleUi::BindUiSignals(container, SimpleUi::EWindowLayer::Local);
  container.BindSelfAndInterfaces<Windows...>().Single();
}

// For other windows to lie on.
struct EmptyHud final : SimpleUi::WindowBase {
  std::string Name() const override { return "Hud"; }
  void AddControllers() override {}
};
