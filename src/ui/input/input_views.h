#pragma once

#include "core/loop/hooks.h"
#include "rx/subject.h"
#include "ui/input/stick_view.h"
#include "ui/input/touchpad_gestures.h"
#include "ui/move_controller.h"
#include "windows/controller.h"

class InputContext;

namespace Game::Models::Camera {
struct IUiCameraHolder;
}

// The two areas of the screen with which the player walks and looks about. The HUD and the placement window
// both show them.
namespace Game::Ui::Input {

class MoveView final : public SimpleUi::UiView {
 public:
  // The stick's last value.
  types::Vector2 Velocity;
  rx::Command<> JumpCommand;

  ::Game::Ui::Stick::StickView& Stick() const { return *stick_; }
  void InitializeStick(engine::Handle<engine::Camera> uiCamera);
  void OnJumpComplete() { stick_->OnJumpComplete(); }
  void Reset() { stick_->Reset(); }

  RECORD(MoveView, (stick_))

 private:
  // The stick will not hear the finger leave. This also stops the player.
  void OnHide() override { Reset(); }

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

class TouchpadView final : public SimpleUi::UiView, public ATouchpadGestures {
 public:
  // The movement of each drag in pixels, right and down.
  const rx::Stream<types::Vector2>& Velocity() const { return velocity_; }

  RECORD(TouchpadView, (touchThresholdDeltaPos))

 private:
  void Turn(const types::Vector2& delta) override { velocity_.Execute({delta.x, -delta.y}); }
  // It will not hear the finger leave, whose way would then count against the next tap.
  void OnHide() override { ForgetDrags(); }

  rx::Command<types::Vector2> velocity_;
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

}  // namespace Game::Ui::Input
