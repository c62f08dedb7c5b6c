/*
 * Builds the steps of a scenario as coroutines that wait for a condition and then, where there is
 * something to do, act. Most of them are a single WaitFor with the default time-out. Pressing by
 * name first waits for the object, then hands it to the other Press, which waits until the button
 * is accessible before it clicks. Arguments come by value because a coroutine can outlive the
 * expression that starts it.
 */
#include "scenarios/harness/ui_test.h"

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "scenarios/harness/pointer_events.h"
#include "types/log.h"

namespace Plugins::UITest {

using engine::Routine;

Routine UiTest::LoadScene(std::string name) {
  engine::Device::Current().scenes().Load(name, engine::LoadMode::Single);
  co_await WaitFor(SceneLoaded(name), DefaultTimeout);
}

Routine UiTest::Press(std::string buttonName) {
  // Held here and not passed through WaitFor, because Obj, the object that the wait has found, is
  // read afterwards.
  const auto appeared = std::make_shared<ObjectAppeared<>>(buttonName);
  co_await Await(appeared, DefaultTimeout);
  co_await Press(appeared->Obj);
}

Routine UiTest::Press(engine::Handle<engine::SceneObject> button) {
  co_await WaitFor(ButtonAccessible(button), DefaultTimeout);
  // Logged ahead of the click, so that the line is there even when a handler throws.
  types::Log::Info("Button pressed: " + button->ToString());
  Tests::Playable::Gameplay::Utils::GameObjectExtensions::ExecutePointerClickHandler(*button);
  co_await engine::NextFrame();
}

Routine UiTest::ObjectActive(std::string id) { co_await WaitFor(ObjectAppeared(id), DefaultTimeout); }
Routine UiTest::ObjectInactive(std::string id) { co_await WaitFor(ObjectDisappeared(id), DefaultTimeout); }
Routine UiTest::AssertObjectActive(std::string id) { return ObjectActive(std::move(id)); }
Routine UiTest::AssertObjectInactive(std::string id) { return ObjectInactive(std::move(id)); }

// Every step has a time-out of its own, so three ids may take up to three times the default. An
// empty list only passes a frame.
Routine UiTest::ForEach(Routine (*step)(std::string), std::vector<std::string> ids) {
  for (const std::string& id : ids) co_await step(id);
  co_await engine::NextFrame();
}

Routine UiTest::AssertLabel(std::string id, std::string text) {
  co_await WaitFor(LabelTextAppeared(id, text), DefaultTimeout);
}

Routine UiTest::AssertToggle(std::string id, bool value) {
  co_await WaitFor(ToggleValueAppeared(id, value), DefaultTimeout);
}

Routine UiTest::AssertSlider(std::string id, float value) {
  co_await WaitFor(AssertSliderValue(id, value), DefaultTimeout);
}

Routine UiTest::AssertObjectEulerRotationZ(std::string id, Utils::Interval value) {
  co_await WaitFor(ObjectRotationZCondition(id, value), DefaultTimeout);
}

Routine UiTest::AssertUiViewActive(ComponentKind view, bool projectScope, float timeout) {
  co_await WaitFor(::UITest::Custom::Conditions::UiViewActive(view, projectScope), timeout);
}

Routine UiTest::AssertUiViewInactive(ComponentKind view, bool projectScope, float timeout) {
  co_await WaitFor(::UITest::Custom::Conditions::UiViewInactive(view, projectScope), timeout);
}

}  // namespace Plugins::UITest
