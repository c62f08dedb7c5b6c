// Drags on the touch pad and the wish to look at a target both become look commands; the last command of a
// frame decides.

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/input_context.h"
#include "actions/generated/input_matcher.h"
#include "actions/generated/look_to_component.h"
#include "actions/generated/move_to_component.h"
#include "actions/generated/player_look_component.h"
#include "actions/generated/rotate_velocity_component.h"
#include "actions/generated/rotation_component.h"
#include "actions/input/registration.h"
#include "core/binding/system_registry.h"
#include "core/db/presentation/camera.h"
#include "core/find_entities.h"
#include "core/loop/hooks.h"
#include "core/loop/time_provider.h"
#include "core/systems/request_system.h"
#include "core/values/angles.h"
#include "ecs/entity_lists.h"
#include "ecs/tell_now.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/rotation_listener.h"
#include "game_model/generated/speed_component.h"
#include "game_model/generated/transform_component.h"
#include "world/game_entities.h"
#include "world/in_game_settings_service.h"

namespace Ecs::Input::Systems {
namespace {

using ::Db::Camera::ICameraBase;
using ::Game::Models::Settings::IInGameSettingsService;
using Interfaces::ILateSystem;
using MvUtils::TimeProvider::ITimeProvider;
using types::Quaternion;
using types::Vector2;
using types::Vector3;

// Sums the frame's drags into one turn of the rotation held in the Input context and files it as a
// PlayerLook request. PlayerLookSystem writes the result back there, so the next drag starts from
// the look last applied.
class PlayerLookInputSystem final : public Implements<ecs::IInitializeSystem, ILateSystem> {
 public:
  INJECT(PlayerLookInputSystem(InputContext& input, ActionContext& action, IInGameSettingsService& settings,
                               ITimeProvider& time, ICameraBase& cameraBase))
      : input_(input),
        action_(action),
        settings_(settings),
        time_(time),
        cameraBase_(cameraBase),
        drags_(input.GetGroup(InputMatcher::RotateVelocity())) {}

  // Late reads the rotation without asking whether there is one, so it must exist before the first
  // drag.
  void Initialize() override { input_.ReplaceRotation(Quaternion::Identity); }

  void Late() override {
    // Without a drag nothing is filed, and a look that LookToGameTargetSystem has filed in this
    // frame stands.
    if (drags_.empty()) return;
    const Vector2 pixels = TakeDrags();
    Vector3 angles = input_.rotation().Value.ToEuler();
    // The bound is on the squared length, so about 0.003 pixels. A smaller drag keeps the angles
    // and the LookTo, but a look with the old rotation is still filed.
    if (pixels.x * pixels.x + pixels.y * pixels.y > NegligibleSquaredPixels) {
      // With a sensitivity of 6 and a frame of 0.02 s, a drag of (10, 0) adds 10 * 0.12 = 1.2 to
      // the yaw.
      const Vector2 turn = pixels * (settings_.Settings().CameraSensitivity * time_.DeltaTime());
      const auto& limits = cameraBase_.Settings();
      angles.x = ::Game::Utils::ClampAngle(angles.x + turn.y, limits.MinAngle, limits.MaxAngle);
      angles.y += turn.x;
      // If LookTo stayed, the next Execute would pull the view back to the target against the
      // player's drag.
      if (action_.hasLookTo()) action_.RemoveLookTo();
    }
    Action::CreatePlayerLook(action_, Quaternion::FromEuler(angles));
  }

 private:
  static constexpr float NegligibleSquaredPixels = 1e-5f;

  Vector2 TakeDrags() {
    Vector2 sum;
    // Destroying a drag changes the group, so the loop walks a copy.
    for (InputEntity* drag : ecs::Copy(drags_)) {
      sum = sum + drag->rotateVelocity().Value;
      drag->Destroy();
    }
    return sum;
  }

  InputContext& input_;
  ActionContext& action_;
  IInGameSettingsService& settings_;
  ITimeProvider& time_;
  ICameraBase& cameraBase_;
  ecs::Group<InputEntity>& drags_;
};

// Turns the view some of the way in each frame, until it has arrived or the player drags it elsewhere.
class LookToGameTargetSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(LookToGameTargetSystem(ActionContext& action, GameContext& game, ITimeProvider& time,
                                ICameraBase& cameraBase))
      : action_(action), game_(game), time_(time), cameraBase_(cameraBase) {}

  void Execute() override {
    if (action_.hasLookTo()) LookToTarget(action_.lookTo().TargetUid, action_.lookTo().LookOffset);
  }

 private:
  // The share of the remaining way that a second would turn.
  static constexpr float TurnRate = 5;
  static constexpr float ArrivalDegrees = 0.5f;
  // In metres from the player. He looks past his shoulder, so what is closer never comes before the camera,
  // however often he turns.
  static constexpr float TooCloseToFace = 0.6f;

  void LookToTarget(Uid targetUid, Vector3 offset) {
    const GameEntity* const player = game_.playerEntity();
    const GameEntity* const camera = game_.cameraEntity();
    const GameEntity* const target = GetEntityWithUid(game_, targetUid);
    // When one of the three has gone, the wish is dropped and not kept until it comes back.
    if (!player || !camera || !target) return action_.RemoveLookTo();

    const Vector3 point = GetPosition(*target) + offset;
    const Vector3 forward = camera->transform().Value->forward();
    Vector3 angles = Quaternion::LookRotation(point - camera->position().Value).ToEuler();
    const auto& limits = cameraBase_.Settings();
    // PlayerLookSystem sets no limits of its own, so the pitch is clamped here. Arrival is then
    // measured against the clamped direction, and a target beyond the limits still ends the wish.
    angles.x = ::Game::Utils::ClampAngle(angles.x, limits.MinAngle, limits.MaxAngle);
    const Vector3 way = point - player->position().Value;
    // Height is left out: a way of (0.3, 2, 0.4) has a level length of 0.5, so the view keeps its
    // yaw and only the pitch follows the target.
    if (Vector3{way.x, 0, way.z}.Length() < TooCloseToFace)
      angles.y = Quaternion::LookRotation(forward).ToEuler().y;

    const Vector3 wanted = Quaternion::FromEuler(angles) * Vector3::Forward;
    // A frame of 0.02 s covers 0.02 * 5 = 0.1 of what remains, so the steps shrink as the view
    // comes closer; ArrivalDegrees puts an end to that.
    const Vector3 next = types::Lerp(forward, wanted, time_.DeltaTime() * TurnRate);
    if (types::Angle(wanted, next) < ArrivalDegrees) action_.RemoveLookTo();
    // Filed on arrival too, so that the last step is still taken.
    Action::CreatePlayerLook(action_, Quaternion::LookRotation(next));
  }

  ActionContext& action_;
  GameContext& game_;
  ITimeProvider& time_;
  const ICameraBase& cameraBase_;
};

// The camera takes the whole rotation, the player's body only its yaw.
class PlayerLookSystem final : public Implements<ILateSystem> {
 public:
  INJECT(PlayerLookSystem(ActionContext& action, GameContext& game, InputContext& input))
      : game_(game), input_(input), looks_(action.GetGroup(ActionMatcher::PlayerLook())) {}

  void Late() override {
    for (ActionEntity* look : ecs::Copy(looks_)) {
      // Marked even if the look is then ignored, so that none is kept for later.
      look->isDestroyed(true);
      PlayerLookRotation(look->playerLook().Rotation);
    }
  }

 private:
  void PlayerLookRotation(const Quaternion& rotation) {
    GameEntity* const player = game_.playerEntity();
    // For a dead or absent player the Input rotation stays as it is too, so drags do not add up
    // unseen.
    if (!player || !game_.cameraEntity() || player->isPlayerDead()) return;
    input_.ReplaceRotation(rotation);

    Vector3 angles = player->rotation().Value.ToEuler();
    // The body keeps its own pitch and roll: (0, 10, 0) under a look of (30, 90, 0) becomes (0,
    // 90, 0).
    angles.y = rotation.ToEuler().y;
    const Quaternion body = Quaternion::FromEuler(angles);
    // The events of this frame are through, and the view must turn before the next physics step.
    player->rotation().Value = body;
    // The value was written straight into the component, so the listeners are told by hand.
    if (!player->hasRotationListener()) return;
    ecs::TellNow(player->rotationListener().value,
                 [&](IRotationListener& listener) { listener.OnRotation(player, body); });
  }

  GameContext& game_;
  InputContext& input_;
  ecs::Group<ActionEntity>& looks_;
};

// Moves an entity that has a view by one frame's way.
class MoveToSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(MoveToSystem(ActionContext& action, GameContext& game, ITimeProvider& time))
      : ARequestSystem(action, ActionMatcher::MoveTo()), game_(game), time_(time) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto move = request.moveTo();
    GameEntity* const entity = GetEntityWithUid(game_, move.Uid);
    if (!entity || !entity->hasPosition() || !entity->hasLink() || entity->isDestroyed()) return;
    // Velocity is the way of this one frame: a speed of 4 in 0.02 s gives 0.08 times Direction,
    // which is not normalized here. Speed is read unchecked, so the entity needs one.
    entity->ReplaceVelocity(move.Direction * (entity->speed().Value * time_.DeltaTime()));
  }

  GameContext& game_;
  ITimeProvider& time_;
};

}  // namespace
}  // namespace Ecs::Input::Systems

void Modules::Actions::Input::RegisterLookSystems(SystemRegistry& registry) {
  using namespace Ecs::Input::Systems;
  // PlayerLookInputSystem stands before PlayerLookSystem, so that a drag is applied in the same
  // Late pass.
  registry.Add<PlayerLookInputSystem, LookToGameTargetSystem, PlayerLookSystem, MoveToSystem>();
}
