/*
 * Checks two ways of reaching parts of the UI from outside: by a dotted path, and by an input
 * filter on a raycaster. The path tests use a hand-made window whose elements only record whether
 * they are highlighted, and activate it by firing the signal directly, with no windows controller.
 * The filter test stacks three images at one spot and compares which of them a ray reports as the
 * filter changes.
 */
#include "windows/elements.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/canvas/widgets.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "types/errors.h"
#include "windows/binding.h"
#include "windows/input_filter.h"

namespace {

using SimpleUi::EWindowLayer;

struct Element final : SimpleUi::UiElementView {
  std::string Name() const override { return object().name(); }
  void Highlight() override { isHighlighted = true; }
  void Reset() override { isHighlighted = false; }
  bool isHighlighted = false;
};

struct WindowWithElements final : SimpleUi::Window {
  std::string Name() const override { return "Craft"; }
  void SetState(const SimpleUi::UiWindowState&) override {}
  void Back() override {}
  std::vector<SimpleUi::IUiElement*> GetUiElements() override { return elements; }
  bool Has(const SimpleUi::IUiController&) const override { return false; }
  std::vector<SimpleUi::IUiElement*> elements;
};

TEST(Elements, AreReachedByPathWhileTheirWindowIsActive) {
  engine::Device device;
  auto& start = engine::SceneObject::Create("Start")->Add<Element>();
  auto& stop = engine::SceneObject::Create("Stop")->Add<Element>();
  WindowWithElements window;
  window.elements = {&start, &stop};

  inject::Container container;
  SimpleUi::BindUiSignals(container, EWindowLayer::Local);
  SimpleUi::UiMapperManager elements(container.signals(), EWindowLayer::Local);
  elements.Initialize();
  const SimpleUi::Path path("Craft.Stop");
  EXPECT_THROW(elements.Highlight(path), types::KeyNotFoundError);

  // Until this signal names an active window on the same layer, the manager knows no elements,
  // which is why the same path threw above.
  container.signals().Fire(SimpleUi::SignalActiveWindow{&window}, EWindowLayer::Local);
  elements.Highlight(path);
  EXPECT_TRUE(stop.isHighlighted && !start.isHighlighted);
  elements.Reset(path);
  EXPECT_FALSE(stop.isHighlighted);
  EXPECT_EQ(elements.GetElementId(path), stop.object().InstanceId());
  EXPECT_THROW(elements.Highlight(SimpleUi::Path("Chest.Stop")), types::KeyNotFoundError);

  EXPECT_THROW(SimpleUi::Path("Craft"), types::ArgumentError);
  EXPECT_THROW(SimpleUi::Path("Craft.Stop.Now"), types::ArgumentError);
  // Both elements are now called "Start", and elements are looked up by name within a window, so
  // the second one has to be refused.
  stop.object().name("Start");
  EXPECT_THROW(SimpleUi::WindowData("Craft", window.elements), types::DuplicateKeyError);
}

TEST(InputFilter, LeavesOnlyTheListedObjectsTouchable) {
  engine::Device device;
  const auto canvas = engine::SceneObject::Create("Canvas");
  canvas->Add<engine::Canvas>();
  auto& raycaster = canvas->Add<SimpleUi::CustomGraphicRaycaster>();
  std::vector<engine::Graphic*> images;
  for (const char* name : {"Front", "Middle", "Back"}) {
    engine::SceneObject& object = *engine::SceneObject::Create(name, canvas.Get());
    // Each new object goes behind the earlier ones, so images runs from front to back, the order
    // in which the raycaster reports its hits.
    object.SetAsFirstSibling();
    object.Add<engine::RectTransform>();
    images.push_back(&object.Add<engine::Image>());
  }
  const auto hits = [&] {
    std::vector<engine::Graphic*> found;
    raycaster.Raycast(device.settings().screenSize * 0.5f, found);
    return found;
  };
  EXPECT_EQ(hits(), images);
  raycaster.SetFilter(std::vector{images[0]->object().InstanceId()});
  // A second filter adds to the first instead of replacing it: the front and back images both
  // answer, and only the middle one is left out.
  raycaster.SetFilter(std::vector{images[2]->object().InstanceId()});
  EXPECT_THAT(hits(), testing::ElementsAre(images[0], images[2]));
  // Blocking outranks the filter, so even the listed images stop answering until it is lifted.
  raycaster.BlockAll(true);
  EXPECT_THAT(hits(), testing::IsEmpty());
  raycaster.BlockAll(false);
  raycaster.DropFilter();
  EXPECT_EQ(hits(), images);
}

}  // namespace
