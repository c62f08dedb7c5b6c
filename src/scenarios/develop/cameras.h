#pragma once

#include "engine/objects/scene_object.h"
#include "engine/physics/character_controller.h"
#include "engine/rendering/camera.h"
#include "ui/input/stick_view.h"
#include "ui/input/touchpad_gestures.h"

// With these a developer walks and looks about a scene that has no player.

// Stands on a body that W, A, S, D and the stick move. Tab lets the mouse turn it.
class FreeMoveController final : public engine::Component {
 public:
  engine::Handle<engine::Camera> uiCamera;
  engine::Handle<Game::Ui::Stick::StickBehaviour> stickBehaviour;
  // The one that is looked through.
  engine::Handle<engine::SceneObject> camera;
  engine::Handle<engine::CharacterController> controller;
  // Metres a second.
  float speed = 0;
  // Has no effect.
  float rotationSpeed = 0;

  // In degrees: x tilts the camera down, y turns the body to the right.
  void Rotate(const types::Vector2& amount);
  // One frame's step towards a direction of any length in the body's own space, and one frame's fall.
  void Move(const types::Vector3& direction);

  void OnStart() override;
  void OnUpdate() override;
  void OnGui() override;

  RECORD(FreeMoveController, (uiCamera), (stickBehaviour), (camera), (controller), (speed), (rotationSpeed))

 private:
  // The camera's pitch in degrees.
  float xAxis_ = 0;
  bool mouseLock_ = false;
  // The stick's last direction.
  types::Vector3 moveVelocity_;
};

namespace DefaultNamespace {

// Turns a FreeMoveController.
class TouchpadView final : public engine::Component, public Game::Ui::Input::ATouchpadGestures {
 public:
  engine::Handle<FreeMoveController> controller;
  // Degrees a pixel.
  float sensitivity = 0.65f;

  RECORD(TouchpadView, (controller), (sensitivity), (touchThresholdDeltaPos))

 private:
  void Turn(const types::Vector2& delta) override;
};

}  // namespace DefaultNamespace

namespace Utils::Develop {

// Turns its object with the mouse while the right button is held. It begins level and facing along z, however
// the scene has turned it.
class CameraRotation final : public engine::Component {
 public:
  void OnUpdate() override;

  RECORD(CameraRotation, (sensitivity_), (maxVertical_), (minVertical_))

 private:
  float sensitivity_ = 1;
  // All in degrees.
  float maxVertical_ = 85;
  float minVertical_ = -85;
  float angleVertical_ = 0;
  float angleHorizontal_ = 0;
};

}  // namespace Utils::Develop
