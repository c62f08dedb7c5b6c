// The camera follows a target on the player's shoulder. It is moved first of all late systems and the target
// is turned last, so the picture is one frame behind the look.

#include "actions/generated/input_context.h"
#include "actions/generated/rotation_component.h"
#include "core/binding/system_registry.h"
#include "core/db/presentation/camera.h"
#include "core/loop/hooks.h"
#include "core/values/angles.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/follow_target_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/transform_component.h"
#include "presentation/camera_holders.h"
#include "world/player/registration.h"

namespace Ecs::Game::Systems::Player {
namespace {

using ::Db::Camera::ICameraBase;
using ::Game::Models::Camera::IPlayerCameraHolder;

class CameraBrainUpdateSystem final : public Implements<Interfaces::ILateSystem> {
 public:
  INJECT(CameraBrainUpdateSystem(GameContext& game, IPlayerCameraHolder& cameraHolder))
      : game_(game), cameraHolder_(cameraHolder) {}

  void Late() override {
    cameraHolder_.Update();

    // The rules aim by the camera's entity. In place, or its view would be told to go where it is.
    GameEntity* const camera = game_.cameraEntity();
    if (!camera || !camera->hasTransform()) return;
    const engine::SceneObject& object = *camera->transform().Value;
    camera->position().Value = object.position();
    camera->rotation().Value = object.rotation();
    camera->lookDirection().Value = object.forward();
  }

 private:
  GameContext& game_;
  IPlayerCameraHolder& cameraHolder_;
};

class CameraVerticalRotationSystem final : public Implements<Interfaces::ILateSystem> {
 public:
  INJECT(CameraVerticalRotationSystem(GameContext& game, InputContext& input, ICameraBase& cameraBase))
      : game_(game), input_(input), cameraBase_(cameraBase) {}

  void Late() override {
    const GameEntity* const player = game_.playerEntity();
    if (!player || !player->hasFollowTarget()) return;
    const auto& limits = cameraBase_.Settings();
    types::Vector3 angles = input_.rotation().Value.ToEuler();
    angles.x = ::Game::Utils::ClampAngle(angles.x, limits.MinAngle, limits.MaxAngle);
    player->followTarget().Value->rotation(types::Quaternion::FromEuler(angles));
  }

 private:
  GameContext& game_;
  InputContext& input_;
  ICameraBase& cameraBase_;
};

}  // namespace
}  // namespace Ecs::Game::Systems::Player

void Modules::World::Player::RegisterCameraSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems::Player;
  registry.Add<CameraBrainUpdateSystem, CameraVerticalRotationSystem>();
}
