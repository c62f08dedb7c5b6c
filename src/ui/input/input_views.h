#pragma once

#include "core/loop/hooks.h"
#include "rx/subject.h"
#include "ui/framework/controller.h"
#include "ui/input/move_controller.h"
#include "ui/input/stick_view.h"

class InputContext;

namespace Game::Models::Camera {
struct IUiCameraHolder;
}

// The two areas of the screen with which the player walks and looks about. The HUD and the placement window
// both show them.
namespace Game::Ui::Input {

class MoveView final : public SimpleUi::UiView {
 public:
  // The stick's last value. Hiding the view sets it to zero, and so stops the player.
  types::Vector2 Velocity;
  rx::Command<> JumpCommand;

  ::Game::Ui::Stick::StickView& Stick() const { return *stick_; }
  void InitializeStick(engine::Handle<engine::Camera> uiCamera);
  void OnJumpComplete() { stick_->OnJumpComplete(); }
  void Reset() { stick_->Reset(); }

  RECORD(MoveView, (stick_))

 private:
  void OnHide() override { Velocity = {}; }

  engine::Handle<::Game::Ui::Stick::StickView> stick_;
};

class MoveViewController final
    : public Extends<SimpleUi::UiController<MoveView>, IMoveController, inject::IInitializable,
                     inject::IDisposable, ::Ecs::Interfaces::IResetable> {
 public:
  INJECT(MoveViewController(InputContext& input, Models::Camera::IUiCameraHolder& uiCameraHolder))
      : input_(input), uiCameraHolder_(uiCameraHolder) {}

  void Initialize() override;
  void Dispose() override { jumps_.Dispose(); }
  void Reset() override { View().Reset(); }

  types::Vector2 Velocity() const override { return View().Velocity; }
  void OnJumpComplete() override { View().OnJumpComplete(); }

 private:
  InputContext& input_;
  Models::Camera::IUiCameraHolder& uiCameraHolder_;
  rx::SerialSubscription jumps_;
};

// A drag turns the camera; a touch that has barely moved is a tap as well.
class TouchpadView final : public SimpleUi::UiView,
                           public engine::PointerDownHandler,
                           public engine::DragHandler,
                           public engine::PointerUpHandler {
 public:
  // The longest way that still counts as a tap, in pixels.
  float touchThresholdDeltaPos = 0;

  // The movement of each drag in pixels, right and down.
  const rx::Stream<types::Vector2>& Velocity() const { return velocity_; }
  // Takes the place of a tap on the screen.
  void SetTouchAction(std::function<void(types::Vector2)> action) { touchAction_ = std::move(action); }
  // Whether drags count.
  void SetActivated(bool activated) { activated_ = activated; }
  // For a drag that began on a button: it turns the camera, but has no say in taps.
  void SetDragPointerEventData(const engine::PointerEvent& event);

  // Only who takes the press hears of the release.
  void OnPointerDown(const engine::PointerEvent& /*event*/) override {}
  void OnDrag(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  RECORD(TouchpadView, (touchThresholdDeltaPos))

 private:
  // It will not hear the finger leave, whose way would then count against the next tap.
  void OnHide() override { dragMagnitude_ = 0; }

  rx::Command<types::Vector2> velocity_;
  std::function<void(types::Vector2)> touchAction_;
  float dragMagnitude_ = 0;
  bool activated_ = true;
};

class TouchpadViewController final
    : public Extends<SimpleUi::UiController<TouchpadView>, inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(TouchpadViewController(InputContext& input)) : input_(input) {}

  void Initialize() override;
  void Dispose() override { drags_.Dispose(); }

  void SetDragPointerEventData(const engine::PointerEvent& event) { View().SetDragPointerEventData(event); }

 private:
  InputContext& input_;
  rx::SerialSubscription drags_;
};

// Also the sticks and the frame-rate label.
void RegisterInputViews();

}  // namespace Game::Ui::Input
