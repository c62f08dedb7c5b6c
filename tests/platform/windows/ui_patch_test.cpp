/*
 * Registers a controller and view under one value of an enum, applies the patch for that value to
 * a container, and checks what the container then resolves.
 */
#include "windows/ui_patch.h"

#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace {

enum class Skin { Light, Dark };

struct IPanel {
  virtual ~IPanel() = default;
};
struct PanelView final : Extends<engine::Component, IPanel> {};
struct PanelController {
  INJECT(PanelController(IPanel& panel, int size)) : panel(panel), size(size) {}
  IPanel& panel;
  int size;
};

TEST(UiPatch, BindsTheChosenVariant) {
  engine::Device device;
  inject::Container container;
  const auto original = engine::SceneObject::Create("Panel");
  original->Add<PanelView>();
  const auto canvas = engine::SceneObject::Create();

  Utils::UiPatch::UiPatch<Skin> patch;
  patch.Add<PanelController, PanelView>(Skin::Dark, std::make_shared<engine::Template>(original), [&] {
    // The controller's constructor needs an int that nothing else binds, so resolving it shows
    // that this callback ran for the chosen variant.
    container.Bind<int>().FromInstance(std::make_shared<int>(7));
  });
  Utils::UiPatch::ApplyUiPatch(container, Skin::Dark, patch, canvas.Get());

  const auto& controller = container.Resolve<PanelController>();
  EXPECT_EQ(controller.size, 7);
  const auto& view = dynamic_cast<const PanelView&>(controller.panel);
  EXPECT_EQ(view.object().parent(), canvas.Get());
  // The view made from the template is put under the canvas but stays inactive until something
  // shows it.
  EXPECT_FALSE(view.object().ActiveSelf());

  // Light was never added, so there is nothing to fall back on.
  EXPECT_THROW(Utils::UiPatch::ApplyUiPatch(container, Skin::Light, patch, canvas.Get()),
               types::KeyNotFoundError);
  EXPECT_THROW((patch.Add<PanelController, PanelView>(Skin::Dark, nullptr)), types::DuplicateKeyError);
}

}  // namespace
