/*
 * Draws controls into the frame's list and matches them with simulated input. Press and Slide look
 * a control up among those last shown and queue an act with its kind and rectangle. At LateTick
 * the queue becomes current, and the control drawn with the same kind and rectangle takes its act.
 */
#include "engine/debug/gui.h"

#include <algorithm>

#include "engine/device/device.h"
#include "types/errors.h"

namespace engine {

using Kind = GuiControl::Kind;

Gui::Gui(Device& device)
    : drawing_(device.frame()), hook_(device.frame().On(Moment::LateTick, [this] {
        // Acts that no control has taken since the last swap end up in coming_ and are cleared.
        acts_.swap(coming_);
        coming_.clear();
      })) {}

void Gui::Label(const types::Rect& rect, std::string_view text, const GuiStyle& style) {
  Draw(Kind::Label, rect, text, 0, style);
}

bool Gui::Button(const types::Rect& rect, std::string_view text) {
  Draw(Kind::Button, rect, text);
  return Take(Kind::Button, rect).has_value();
}

bool Gui::Toggle(const types::Rect& rect, bool isOn, std::string_view text) {
  // Taken before drawing, so the control already shows its new state in this pass.
  if (Take(Kind::Toggle, rect)) isOn = !isOn;
  Draw(Kind::Toggle, rect, text, isOn ? 1 : 0);
  return isOn;
}

float Gui::HorizontalSlider(const types::Rect& rect, float value, float min, float max) {
  // Only a value from Slide is clamped: with 0 to 1, a wanted 3 gives 1. The caller's own value
  // passes unchanged.
  if (const auto wanted = Take(Kind::Slider, rect)) value = types::Clamp(*wanted, min, max);
  Draw(Kind::Slider, rect, {}, value);
  return value;
}

const GuiControl* Gui::Find(std::string_view text) const {
  const auto controls = Controls();
  const auto found = std::ranges::find(controls, text, &GuiControl::text);
  return found == controls.end() ? nullptr : &*found;
}

void Gui::Press(std::string_view text) {
  for (const GuiControl& control : Controls()) {
    if (control.text == text && (control.kind == Kind::Button || control.kind == Kind::Toggle)) {
      return coming_.push_back({control.kind, control.rect, 0});
    }
  }
  throw types::KeyNotFoundError("No button or toggle \"" + std::string(text) + "\" is shown");
}

void Gui::Slide(float value, int slider) {
  int number = 0;
  for (const GuiControl& control : Controls()) {
    // Counts sliders alone, from 0, in drawing order.
    if (control.kind == Kind::Slider && number++ == slider) {
      return coming_.push_back({control.kind, control.rect, value});
    }
  }
  throw types::KeyNotFoundError("No slider " + std::to_string(slider) + " is shown");
}

std::optional<float> Gui::Take(Kind kind, const types::Rect& rect) {
  const auto act =
      std::ranges::find_if(acts_, [&](const Act& each) { return each.kind == kind && each.rect == rect; });
  if (act == acts_.end()) return std::nullopt;
  const float value = act->value;
  // One act serves one call, so a second control with the same kind and rectangle does not react
  // to it too.
  acts_.erase(act);
  return value;
}

void Gui::Draw(Kind kind, const types::Rect& rect, std::string_view text, float value,
               const GuiStyle& style) {
  GuiControl& control = drawing_.Add();
  control.kind = kind;
  control.rect = rect;
  control.text = text;
  control.style = style;
  control.value = value;
}

}  // namespace engine
