/*
 * Holds the conditions that steps wait on and the loop that asks them. Await wraps a condition in
 * a WaitCondition, whose Poll calls Satisfied once a frame until it holds or the time is up;
 * ToString and Found then make the text of the failure. For labels, toggles, sliders and rotations
 * that text is itself the test, and an empty one means satisfied. Conditions that are given a name
 * or path search again on each ask, so objects may come and go meanwhile. The view conditions
 * choose one canvas and count the components of a kind on it.
 */
#include "scenarios/harness/conditions.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/animation/clip_player.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "runner/checks.h"
#include "types/class_name.h"
#include "types/numbers.h"
#include "types/text.h"

using engine::Component;
using engine::Device;
using engine::Inactive;
using engine::SceneObject;
using types::Format;

namespace Plugins::UITest {
namespace {

// The complaint about a missing object or control, or else the one that the comparison makes. A search by
// name finds active objects only.
template <class Control>
std::string Complaint(std::string_view noun, const std::string& name, auto compare) {
  // The comparison runs only when both the object and its control were found, so the callbacks
  // need no null checks. An object that is switched off is reported as one that does not exist.
  const SceneObject* const object = TryFindObject(name);
  if (!object) return fmt::format("{} object {} does not exist", noun, name);
  const Control* const control = object->Get<Control>();
  if (!control) return fmt::format("{} object {} has no {} attached", noun, name, types::TypeName<Control>());
  return compare(*control);
}

}  // namespace

engine::Routine WaitCondition::Poll() {
  while (!condition_->Satisfied()) {
    // The condition is asked before the clock is looked at, so one that comes true late still
    // wins. The comparison is strict: with a time-out of 2 and frames of 0.5 seconds, the ask at
    // 2.0 may still fail, and the one at 2.5 throws.
    if (time_ > timeout_)
      throw runner::Failure(fmt::format("Operation timed out: {}", condition_->ToString()),
                            condition_->Found());
    time_ += Device::Current().clock().unscaledDeltaTime();
    co_await engine::NextFrame();
  }
}

engine::Routine Await(std::shared_ptr<ICondition> condition, float timeout) {
  // The wait lives in this routine's frame, which keeps it alive for as long as Poll is suspended
  // and using its members.
  WaitCondition wait(std::move(condition), timeout);
  co_await wait.Poll();
}

bool SceneLoaded::Satisfied() { return Device::Current().scenes().Active().name() == Param; }

std::string SceneLoaded::Found() const {
  return fmt::format("the active scene is '{}'", Device::Current().scenes().Active().name());
}

// The second number includes the first: one active and two hidden components give "1 of 3 shown".
std::string CensusOf(ComponentKind kind) {
  return fmt::format("{} of {} shown", FindAll(kind).size(), FindAll(kind, Inactive::Included).size());
}

bool ObjectAppeared<>::Satisfied() {
  // The result is stored even when it is null, because Found reads it later. ObjectDisappeared
  // negates this same search and so fills Obj too.
  Obj = TryFindObject(Path);
  return Obj && Obj->ActiveInHierarchy();
}

std::string ObjectAppeared<>::ToString() const { return fmt::format("ObjectAppeared({})", Path); }

std::string ObjectAppeared<>::Found() const {
  // This is the usual answer for an ObjectDisappeared that ran out of time.
  if (Obj) return "it is shown";
  // Keeps what follows the last slash: "A/B/C" gives "C". Without a slash rfind returns npos, and
  // adding 1 wraps to 0, so the whole path is kept.
  const std::string name = Path.substr(Path.rfind('/') + 1);
  for (const auto& scene : Device::Current().scenes().loaded()) {
    for (SceneObject* root : scene->roots()) {
      // Climbs from the object to the nearest one that is itself switched off, since that is what
      // hides it. For a button that is on inside a panel that is off, the panel is named. If the
      // whole chain is on, the climb ends at null and the search goes on with the next root.
      const SceneObject* hidden = root->FindByName(name);
      while (hidden && hidden->ActiveSelf()) hidden = hidden->parent();
      if (hidden) return fmt::format("\"{}\" is switched off", hidden->name());
    }
  }
  return "there is no such object";
}

std::string ObjectDisappeared<>::ToString() const { return fmt::format("ObjectDisappeared({})", Path); }

std::string Utils::Interval::ToString() const {
  return Format("{0}: {1}, {2}: {3}", "Origin", Origin, "End", End);
}

// An empty message means that the button is accessible; Satisfied tests for just that.
std::string ButtonAccessible::AccessibilityMessage() const {
  if (!button_) return fmt::format("Button {} not found", button_.ToString());
  if (button_->Get<engine::Button>()) return {};
  return fmt::format("Button {} has no Button component attached", button_->name());
}

// This text is not empty on success, unlike that of the control conditions, so it cannot serve as
// the test.
std::string ButtonAccessible::ToString() const {
  return AccessibilityMessage().empty() ? fmt::format("Button {} is accessible", button_->name())
                                        : AccessibilityMessage();
}

std::string LabelTextAppeared::ToString() const {
  return Complaint<engine::Text>("Label", ObjectName, [&](const engine::Text& label) -> std::string {
    if (label.text() == Param) return {};
    return Format("Label {0}\n text expected: {1},\n actual: {2}", ObjectName, Param, label.text());
  });
}

std::string ToggleValueAppeared::ToString() const {
  return Complaint<engine::Toggle>("Toggle", ObjectName, [&](const engine::Toggle& toggle) -> std::string {
    if (toggle.isOn() == Param) return {};
    return Format("Toggle {0}\n value expected: {1},\n actual: {2}", ObjectName, Param, toggle.isOn());
  });
}

std::string AssertSliderValue::ToString() const {
  return Complaint<engine::Slider>("Slider", ObjectName, [&](const engine::Slider& slider) -> std::string {
    if (types::Approximately(slider.value(), Param)) return {};
    return Format("Slider {0}\n value expected: {1},\n actual: {2}", ObjectName, Param, slider.value());
  });
}

std::string ObjectRotationZCondition::ToString() const {
  const SceneObject* const object = TryFindObject(ObjectName);
  if (!object) return fmt::format("Object {} does not exist", ObjectName);
  // Origin must not be greater than End, as the interval does not wrap: 350 to 10 accepts neither
  // 355 nor 5. With 0 to 90, an angle a rounding error above 90 still passes.
  const float angle = object->rotation().ToEuler().z;
  // An angle that was set to an end of the interval does not come back from the rotation exactly.
  const auto reaches = [](float low, float high) { return low <= high || types::Approximately(low, high); };
  if (reaches(Param.Origin, angle) && reaches(angle, Param.End)) return {};
  return Format("Object {0}\n z expected inside: {1},\n actual: {2}", ObjectName, Param.ToString(), angle);
}

bool ObjectAnimationPlaying::Satisfied() {
  const SceneObject* const object = TryFindObject(ObjectName);
  const auto* const player = object ? object->Get<engine::ClipPlayer>() : nullptr;
  // The error leaves Poll on that very ask, so the wait does not cover a missing object; it must
  // be there beforehand.
  if (!player)
    throw types::NullReferenceError(fmt::format("There is no object {} that plays clips", ObjectName));
  return player->IsPlaying(Param);
}

std::string BoolCondition::ToString() const {
  return fmt::format("BoolCondition({})", getter_ ? types::ClassName(getter_.target_type()) : "");
}

}  // namespace Plugins::UITest

namespace UITest::Custom::Conditions {

SceneObject* AUiViewCondition::GetCanvas() const {
  for (const engine::Canvas* canvas : Device::Current().scenes().FindAll<engine::Canvas>()) {
    // The first canvas whose name does or does not contain "Project", as the scope asks, is taken.
    // The match is case-sensitive.
    const bool isProjects = canvas->object().name().find("Project") != std::string::npos;
    if (isProjects == projectScope_) return &canvas->object();
  }
  return nullptr;
}

std::vector<Component*> AUiViewCondition::ViewsOn(const SceneObject& canvas, Inactive inactive) const {
  // The kind is known only at run time, so all components are gathered first and then filtered.
  std::vector<Component*> views = canvas.GetAllInChildren<Component>(inactive);
  std::erase_if(views, [&](Component* component) { return !kind_.includes(*component); });
  return views;
}

std::string AUiViewCondition::Found() const {
  const SceneObject* const canvas = GetCanvas();
  if (!canvas) return "there is no such canvas";
  std::vector<std::string_view> shown;
  // Only the canvas's direct children are listed, while the counts cover views at any depth.
  for (const SceneObject* child : canvas->children()) {
    if (child->ActiveSelf()) shown.push_back(child->name());
  }
  return fmt::format("{} of {} shown on {}, which shows [{}]", ViewsOn(*canvas, Inactive::Skipped).size(),
                     ViewsOn(*canvas, Inactive::Included).size(), canvas->name(), fmt::join(shown, ", "));
}

bool UiViewActive::Satisfied() {
  const SceneObject* const canvas = GetCanvas();
  // A missing canvas just means not yet, and two shown views keep the wait going as well.
  return canvas && ViewsOn(*canvas, Inactive::Skipped).size() == 1;
}

std::string UiViewActive::ToString() const { return fmt::format("Active view({})", kind_.type.Name()); }

bool UiViewInactive::Satisfied() {
  const SceneObject* const canvas = GetCanvas();
  if (!canvas) return false;
  const std::vector<Component*> views = ViewsOn(*canvas, Inactive::Included);
  // Templates can name the concrete classes of views, and no others.
  const bool isConcrete = engine::ComponentClasses::Find(kind_.type) != nullptr;
  // For a concrete class, none or two views mean that the wait goes on, so only an abstract class
  // can reach the error below.
  if (isConcrete && views.size() != 1) return false;
  if (views.empty())
    throw types::ArgumentOutOfRangeError(
        "index", "0", fmt::format("There is no {} on {}", kind_.type.Name(), canvas->name()));
  // Only the view's own switch counts: a view that is on below a parent that is off is not
  // inactive here.
  return !views.front()->object().ActiveSelf();
}

std::string UiViewInactive::ToString() const { return fmt::format("Inactive view({})", kind_.type.Name()); }

}  // namespace UITest::Custom::Conditions
