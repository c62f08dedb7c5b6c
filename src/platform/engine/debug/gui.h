#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/debug/drawing.h"
#include "types/maths.h"

namespace engine {

class Device;

struct GuiStyle {
  types::Color textColor{1, 1, 1, 1};
  int fontSize = 12;
};

struct GuiControl {
  enum class Kind { Label, Button, Toggle, Slider };

  Kind kind = Kind::Label;
  types::Rect rect;
  std::string text;
  GuiStyle style;
  // Where a slider stands; 1 for a toggle that is on.
  float value = 0;
};

// The immediate GUI, for developers' panels: code draws its controls in every GUI pass, in pixels from the
// upper left corner, and learns from the same call what was done to them. One per device: device.Part<Gui>().
class Gui {
 public:
  explicit Gui(Device& device);

  // --- in the GUI pass
  void Label(const types::Rect& rect, std::string_view text, const GuiStyle& style = {});
  // Whether it was pressed.
  bool Button(const types::Rect& rect, std::string_view text);
  // These two give the value that the control has now.
  bool Toggle(const types::Rect& rect, bool isOn, std::string_view text);
  float HorizontalSlider(const types::Rect& rect, float value, float min, float max);

  // --- for whoever sits before the screen
  // What the last whole frame drew, in order; valid until the next one ends.
  std::span<const GuiControl> Controls() const { return drawing_.Shown(); }
  // The first with this text, or null.
  const GuiControl* Find(std::string_view text) const;
  // These act in the next GUI pass, if that draws the control at the same place again. A KeyNotFoundError
  // when no such button or toggle, or no slider with that number, is shown.
  void Press(std::string_view text);
  void Slide(float value, int slider = 0);

 private:
  struct Act {
    GuiControl::Kind kind;
    types::Rect rect;
    float value;
  };

  // Uses up what was done to the control; gives the value that came with it.
  std::optional<float> Take(GuiControl::Kind kind, const types::Rect& rect);
  void Draw(GuiControl::Kind kind, const types::Rect& rect, std::string_view text, float value = 0,
            const GuiStyle& style = {});

  Drawing<GuiControl> drawing_;
  std::vector<Act> coming_;
  std::vector<Act> acts_;
  Hook hook_;
};

}  // namespace engine
