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

void Toggle::isOn(bool isOn) {
  if (isOn_ == isOn) return;
  isOn_ = isOn;
  if (isOn && group_) {
    for (Toggle* other : group_->object().Root().GetAllInChildren<Toggle>(Inactive::Included)) {
      if (other != this && other->group_ == group_) other->isOn(false);
    }
  }
  changed_.Next(isOn_);
}

rx::Stream<bool> Toggle::States() {
  return rx::WithPresent<bool>(changed_, [toggle = Handle<Toggle>(this)] { return toggle->isOn(); });
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (IsInteractable() && !(isOn_ && group_)) isOn(!isOn_);
}

void Slider::value(float value) {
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
  const float part = (rectangle->FromScreen(event.position).x - rect.x) / rect.width;
  value(minValue_ + (maxValue_ - minValue_) * part);
}

}  // namespace engine
