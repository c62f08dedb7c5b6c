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

ToggleGroup::ToggleGroup() : on_(nullptr) {}

Toggle* Toggle::Rival() const {
  Toggle* last = group_ ? group_->on_.Get() : nullptr;
  return last && last != this && last->isOn_ && last->group_ == group_ ? last : nullptr;
}

void Toggle::Join() {
  if (!isOn_ || !group_) return;
  if (!Rival()) {
    group_->on_ = this;
    return;
  }
  isOn_ = false;
  changed_.Next(false);
}

bool Toggle::isOn() const { return isOn_ && !Rival(); }

void Toggle::isOn(bool isOn) {
  Join();
  if (isOn_ == isOn) return;
  isOn_ = isOn;
  if (isOn && group_) {
    Toggle* rival = Rival();
    group_->on_ = this;
    if (rival) rival->Join();
  }
  changed_.Next(isOn_);
}

void Toggle::group(Handle<ToggleGroup> group) {
  group_ = std::move(group);
  Join();
}

rx::Stream<bool> Toggle::States() {
  Join();
  return rx::WithPresent<bool>(changed_, [toggle = Handle<Toggle>(this)] { return toggle->isOn(); });
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (IsInteractable() && !(isOn() && group_)) isOn(!isOn());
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
