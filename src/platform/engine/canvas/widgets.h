#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/canvas/pointer.h"
#include "engine/content/assets.h"
#include "rx/subject.h"
#include "types/maths.h"

namespace engine {

// Something visible on a canvas.
class Graphic : public Component {
 public:
  const types::Color& color() const { return color_; }
  void color(const types::Color& color) { color_ = color; }
  // Whether it blocks touches, so that they go to it and not to what lies behind.
  bool raycastTarget() const { return raycastTarget_; }
  void raycastTarget(bool target) { raycastTarget_ = target; }

 protected:
  types::Color color_{1, 1, 1, 1};
  bool raycastTarget_ = true;
};

class Text final : public Graphic {
 public:
  // Tags such as <color=red> are part of it.
  const std::string& text() const { return text_; }
  // Into the room of the last one: a figure that changes allocates nothing.
  void text(std::string_view text) { text_ = text; }

  RECORD(Text, (color_), (raycastTarget_), (text_))

 private:
  std::string text_;
};

class Image final : public Graphic {
 public:
  // Null shows a plain rectangle of the colour.
  const std::shared_ptr<Sprite>& sprite() const { return sprite_; }
  void sprite(std::shared_ptr<Sprite> sprite) { sprite_ = std::move(sprite); }
  // How much of the image is shown, from 0 to 1.
  float fillAmount() const { return fillAmount_; }
  void fillAmount(float amount) { fillAmount_ = types::Clamp(amount, 0.0f, 1.0f); }

  RECORD(Image, (color_), (raycastTarget_), (sprite_), (fillAmount_))

 private:
  std::shared_ptr<Sprite> sprite_;
  float fillAmount_ = 1;
};

// An image that stands in the world.
class SpriteRenderer final : public Component {
 public:
  const std::shared_ptr<Sprite>& sprite() const { return sprite_; }
  void sprite(std::shared_ptr<Sprite> sprite) { sprite_ = std::move(sprite); }
  const types::Color& color() const { return color_; }
  void color(const types::Color& color) { color_ = color; }

  RECORD(SpriteRenderer, (sprite_), (color_))

 private:
  std::shared_ptr<Sprite> sprite_;
  types::Color color_{1, 1, 1, 1};
};

// A widget that the player uses.
class Selectable : public Component {
 public:
  bool interactable() const { return interactable_; }
  void interactable(bool interactable) { interactable_ = interactable; }
  // Interactable itself, and not locked by a canvas group above it.
  bool IsInteractable() const;

 protected:
  bool interactable_ = true;
};

class Button final : public Selectable, public PointerClickHandler {
 public:
  // Feeding it by hand clicks the button past all checks.
  rx::Subject<>& clicked() { return clicked_; }
  void OnPointerClick(const PointerEvent& event) override;

  RECORD(Button, (interactable_))

 private:
  rx::Subject<> clicked_;
};

class Toggle;

// Of the toggles that name the same group, turning one on turns the others off. A touch does not turn off the
// one that is on.
class ToggleGroup final : public Component {
 public:
  ToggleGroup();

 private:
  friend class Toggle;

  void Choose(Toggle& toggle);

  // Once a toggle has been on, only the last such one can be.
  bool hasChosen_ = false;
  types::WeakRef<Toggle> chosen_;
};

class Toggle final : public Selectable, public PointerClickHandler {
 public:
  bool isOn() const;
  void isOn(bool isOn);
  // Gives the present state on subscribing, then every change.
  rx::Stream<bool> States();
  const Handle<ToggleGroup>& group() const { return group_; }
  // One that is on turns off the others of that group.
  void group(Handle<ToggleGroup> group);

  void OnCreated() override { Join(); }
  void OnPointerClick(const PointerEvent& event) override;

  RECORD(Toggle, (interactable_), (isOn_), (group_))

 private:
  friend class ToggleGroup;

  // Brings toggle and group into agreement. Files and copies set the fields behind the group's back, so each
  // use of the toggle begins with this.
  void Join();

  bool isOn_ = false;
  Handle<ToggleGroup> group_;
  rx::Subject<bool> changed_;
};

// A value between two ends, set by touching the slider's rectangle from left to right.
class Slider final : public Selectable, public PointerDownHandler, public DragHandler {
 public:
  float value() const { return types::Clamp(value_, minValue_, maxValue_); }
  void value(float value);
  float minValue() const { return minValue_; }
  void minValue(float value) { minValue_ = value; }
  float maxValue() const { return maxValue_; }
  void maxValue(float value) { maxValue_ = value; }
  // Gives the present value on subscribing, then every change.
  rx::Stream<float> Values();

  void OnPointerDown(const PointerEvent& event) override { Follow(event); }
  void OnDrag(const PointerEvent& event) override { Follow(event); }

  RECORD(Slider, (interactable_), (minValue_), (maxValue_), (value_))

 private:
  void Follow(const PointerEvent& event);

  float minValue_ = 0;
  float maxValue_ = 1;
  float value_ = 0;
  rx::Subject<float> changed_;
};

}  // namespace engine
