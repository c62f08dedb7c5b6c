#pragma once

#include <functional>
#include <utility>

#include "engine/canvas/pointer.h"

namespace Game::Ui::Input {

// What a finger does on a touch pad: a drag turns the look; a touch that has barely moved is a tap as well.
class ATouchpadGestures : public engine::PointerDownHandler,
                          public engine::DragHandler,
                          public engine::PointerUpHandler {
 public:
  // The longest way that still counts as a tap, in pixels.
  float touchThresholdDeltaPos = 0;

  // Takes the place of a tap on the screen.
  void SetTouchAction(std::function<void(types::Vector2)> action) { touchAction_ = std::move(action); }
  // Whether drags count.
  void SetActivated(bool activated) { activated_ = activated; }
  // For a drag that began on a button: it turns the look, but has no say in taps.
  void SetDragPointerEventData(const engine::PointerEvent& event) {
    if (activated_) Turn(event.delta);
  }

  // Only who takes the press hears of the release.
  void OnPointerDown(const engine::PointerEvent& /*event*/) final {}

  void OnDrag(const engine::PointerEvent& event) final {
    SetDragPointerEventData(event);
    if (activated_) dragMagnitude_ += event.delta.Length();
  }

  void OnPointerUp(const engine::PointerEvent& event) final {
    const bool isTap = std::exchange(dragMagnitude_, 0.0f) <= touchThresholdDeltaPos;
    if (isTap && touchAction_) touchAction_(event.position);
  }

 protected:
  void ForgetDrags() { dragMagnitude_ = 0; }

 private:
  // In pixels, right and up.
  virtual void Turn(const types::Vector2& delta) = 0;

  std::function<void(types::Vector2)> touchAction_;
  float dragMagnitude_ = 0;
  bool activated_ = true;
};

}  // namespace Game::Ui::Input
