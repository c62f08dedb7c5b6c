/*
 * Turns touches on buttons, toggles and sliders into state and tells subscribers of changes. A
 * toggle's own flag and its group's choice together decide whether it is on, and Join settles any
 * difference between them.
 */
#include "engine/canvas/widgets.h"

#include "engine/canvas/canvas.h"
#include "rx/reactive_value.h"

namespace engine {

bool Selectable::IsInteractable() const {
  if (!interactable_) return false;
  for (const SceneObject* at = &object(); at; at = at->parent()) {
    const CanvasGroup* group = at->Get<CanvasGroup>();
    if (group && !group->interactable()) return false;
  }
  return true;
}

void Button::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) clicked_.Next();
}

ToggleGroup::ToggleGroup() : chosen_(nullptr) {}

void ToggleGroup::Choose(Toggle& toggle) {
  // The choice changes before the former toggle joins, since its Join reads it to find that it
  // must turn off.
  Toggle* before = std::exchange(chosen_, &toggle).Get();
  hasChosen_ = true;
  if (before && before != &toggle) before->Join();
}

bool Toggle::isOn() const { return isOn_ && !(group_ && group_->hasChosen_ && !group_->chosen_.Is(this)); }

// If two toggles of a group are both loaded as on, the first to join is chosen; the second then
// finds another chosen, clears its flag and reports false.
void Toggle::Join() {
  if (!isOn_ || !group_) return;
  if (isOn()) return group_->Choose(*this);
  isOn_ = false;
  changed_.Next(false);
}

void Toggle::isOn(bool isOn) {
  Join();
  if (isOn_ == isOn) return;
  isOn_ = isOn;
  // The group comes first, so the former toggle has reported false before this one reports true.
  if (isOn && group_) group_->Choose(*this);
  changed_.Next(isOn_);
}

void Toggle::group(Handle<ToggleGroup> group) {
  Join();
  group_ = std::move(group);
  if (isOn_ && group_) group_->Choose(*this);
}

rx::Stream<bool> Toggle::States() {
  Join();
  return rx::WithPresent<bool>(changed_, [toggle = Handle<Toggle>(this)] { return toggle->isOn(); });
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (IsInteractable() && !(isOn() && group_)) isOn(!isOn());
}

void Slider::value(float value) {
  // The clamped value is compared: with a stored 5 and a maximum of 1, setting 1 reports no
  // change.
  const float before = this->value();
  value_ = types::Clamp(value, minValue_, maxValue_);
  if (value_ != before) changed_.Next(value_);
}

rx::Stream<float> Slider::Values() {
  return rx::WithPresent<float>(changed_, [slider = Handle<Slider>(this)] { return slider->value(); });
}

void Slider::Follow(const PointerEvent& event) {
  const RectTransform* rectangle = object().Get<RectTransform>();
  if (!rectangle || !IsInteractable()) return;
  const types::Rect rect = rectangle->rect();
  if (rect.width <= 0) return;
  // With a width of 200, x is -100, so a touch at local 50 gives 0.75, or 7.5 between 0 and 10.
  // Touches beyond the ends are clamped by value().
  const float part = (rectangle->FromScreen(event.position).x - rect.x) / rect.width;
  value(minValue_ + (maxValue_ - minValue_) * part);
}

}  // namespace engine
