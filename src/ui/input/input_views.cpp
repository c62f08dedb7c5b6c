/*
 * Carries what the stick and the touch pad report into the game's input. The stick's value is only
 * kept in MoveView, to be read through Velocity(), while jumps, taps and drags are written to the
 * InputContext as they happen. Each controller connects its view in Initialize and drops its
 * subscription in Dispose.
 */
#include "ui/input/input_views.h"

#include "actions/generated/input_context.h"
#include "engine/canvas/widgets.h"
#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "presentation/camera_holders.h"
#include "types/text.h"
#include "ui/input/registration.h"
#include "windows/binding.h"

namespace DefaultNamespace {

class FpsCounterBehavior final : public engine::Component {
 public:
  engine::Handle<engine::Text> text;

  void OnUpdate() override {
    // The rate of the last frame alone, not an average: a deltaTime of 0.02 s gives "FPS: 50".
    text->text(types::Format("FPS: {0:F0}", 1 / engine::Device::Current().clock().deltaTime()));
  }

  RECORD(FpsCounterBehavior, (text))
};

}  // namespace DefaultNamespace

namespace Game::Ui::Input {

using types::Vector2;

void MoveView::InitializeStick(engine::Handle<engine::Camera> uiCamera) {
  stick_->Subscribe(
      std::move(uiCamera), [this](Vector2 value) { Velocity = value; },
      [this] { return JumpCommand.Execute(); });
}

void MoveViewController::Initialize() {
  View().InitializeStick(uiCameraHolder_.GetCamera());
  jumps_.Set(View().JumpCommand.Subscribe([this] { input_.isJump(true); }));
}

void TouchpadViewController::Initialize() {
  // Each tap and each drag step gets an input entity of its own, so several in one frame do not
  // overwrite each other.
  View().SetTouchAction(
      [&input = input_](Vector2 position) { input.CreateEntity()->AddTouchScreen(position); });
  drags_.Set(View().Velocity().Subscribe(
      [this](Vector2 delta) { input_.CreateEntity()->AddRotateVelocity(delta); }));
}

}  // namespace Game::Ui::Input

void Modules::Ui::Input::RegisterViews() {
  using namespace Game::Ui::Input;
  engine::RegisterComponent<Game::Ui::Stick::StickView>();
  engine::RegisterComponent<Game::Ui::Stick::StickBehaviour>();
  engine::RegisterComponent<DefaultNamespace::FpsCounterBehavior>();
  SimpleUi::RegisterView<MoveViewController, MoveView>();
  SimpleUi::RegisterView<TouchpadViewController, TouchpadView>();
}
