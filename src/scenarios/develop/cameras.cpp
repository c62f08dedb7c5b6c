/*
 * Moves and turns developers' cameras from the keyboard, mouse, stick and touchpad. The stick's
 * callback only stores a direction, and OnUpdate joins it with the keys and calls Move, while the
 * mouse and TouchpadView both go through Rotate. CameraRotation stands apart and keeps angles of
 * its own.
 */
#include "scenarios/develop/cameras.h"

#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "engine/input/keys.h"
#include "engine/physics/physics.h"
#include "scenarios/develop/registration.h"
#include "types/numbers.h"

using engine::Device;
using engine::Key;
using types::Quaternion;
using types::Vector2;
using types::Vector3;

void FreeMoveController::OnStart() {
  const engine::Handle<FreeMoveController> self = this;
  // The handle is tested at each call, so a stick that outlives this component calls into nothing.
  // The stick's y becomes z, which is forward.
  const auto onMove = [self](Vector2 direction) {
    if (self) self->moveVelocity_ = {direction.x, 0, direction.y};
  };
  stickBehaviour->Subscribe(uiCamera, onMove, [] { return false; });
}

void FreeMoveController::OnUpdate() {
  auto& keys = Device::Current().Part<engine::Keys>();
  if (keys.WentDown(Key::Tab)) {
    mouseLock_ = !mouseLock_;
    keys.cursor() = {.isLocked = mouseLock_, .isVisible = !mouseLock_};
  }
  // Mouse y tilts and mouse x turns. The minus makes an upward move look up, since a positive x
  // tilts down.
  if (mouseLock_) Rotate({-keys.mouseAxes().y, keys.mouseAxes().x});

  // Keys add to the stick, and opposite keys cancel out.
  Vector3 direction = moveVelocity_;
  if (keys.IsHeld(Key::W)) direction.z += 1;
  if (keys.IsHeld(Key::S)) direction.z -= 1;
  if (keys.IsHeld(Key::A)) direction.x -= 1;
  if (keys.IsHeld(Key::D)) direction.x += 1;
  Move(direction);
}

void FreeMoveController::Rotate(const Vector2& amount) {
  constexpr float SteepestPitch = 89;
  // Stops short of straight up or down: 80 degrees plus 20 gives 89.
  xAxis_ = types::Clamp(xAxis_ + amount.x, -SteepestPitch, SteepestPitch);
  // The body takes only the turn, so walking stays level. The camera comes second because it is
  // built on the body's new forward.
  object().rotation(Quaternion::FromEuler(object().rotation().ToEuler() + Vector3{0, amount.y, 0}));
  camera->rotation(Quaternion::LookRotation(object().forward()) * Quaternion::FromEuler({xAxis_, 0, 0}));
}

void FreeMoveController::Move(const Vector3& direction) {
  Device& device = Device::Current();
  // Normalizing keeps W with D no faster than W alone, and lets a half-pushed stick walk at full
  // speed.
  const Vector3 walk = object().TransformDirection(direction.Normalized() * speed);
  controller->Move((walk + device.physics().gravity()) * device.clock().deltaTime());
}

void FreeMoveController::OnGui() {
  Device::Current().Part<engine::Gui>().Label({10, 90, 300, 50},
                                              "Press [TAB] for enable or disable\n mouse look control.",
                                              {.textColor = {0, 0, 0, 1}, .fontSize = 20});
}

void DefaultNamespace::TouchpadView::Turn(const Vector2& delta) {
  // At 0.65, a drag of 100 pixels to the right turns the body by 65 degrees.
  controller->Rotate(Vector2{-delta.y, delta.x} * sensitivity);
}

void Utils::Develop::CameraRotation::OnUpdate() {
  const auto& keys = Device::Current().Part<engine::Keys>();
  if (keys.IsHeld(Key::MouseRight)) {
    const Vector2 turn = keys.mouseAxes() * sensitivity_;
    angleVertical_ = types::Clamp(angleVertical_ - turn.y, minVertical_, maxVertical_);
    angleHorizontal_ += turn.x;
  }
  // Written each frame, button or not, so a rotation set from elsewhere does not last.
  object().rotation(Quaternion::FromEuler({angleVertical_, angleHorizontal_, 0}));
}

void Modules::Scenarios::Develop::RegisterCameras() {
  engine::RegisterComponent<FreeMoveController>();
  engine::RegisterComponent<DefaultNamespace::TouchpadView>();
  engine::RegisterComponent<Utils::Develop::CameraRotation>();
}
