/*
 * Works out how far the player goes in one physics step: the heading from input and look, the
 * height from a jump or a fall. Jump and fall each keep a running time on the entity, and asking
 * for their way advances it, so a step may ask only once. After the move, the collision flags
 * decide whether the jump is over.
 */
#include "world/player/player_move_service.h"

#include "core/binding/resource_substitute.h"
#include "core/db/player/player.h"
#include "core/loop/time_provider.h"
#include "engine/device/device.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/physics.h"
#include "game_model/generated/collision_flags_component.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/gravity_force_component.h"
#include "game_model/generated/gravity_time_component.h"
#include "game_model/generated/jump_time_component.h"
#include "game_model/generated/look_direction_component.h"
#include "ui/move_controller.h"
#include "world/player/registration.h"

namespace Game::Models::Player {
namespace {

using Db::Player::IPlayerParameters;
using engine::CollisionFlags;
using MvUtils::TimeProvider::ITimeProvider;
using types::Vector3;
using Ui::Input::IMoveController;

// The clocks of jump and fall are written in place: to listeners, a new JumpTime is a new jump.
class PlayerMoveService final : public Implements<IPlayerMoveService> {
 public:
  INJECT(PlayerMoveService(IPlayerParameters& parameters, IMoveController& moveController,
                           ITimeProvider& time))
      : parameters_(parameters), moveController_(moveController), time_(time) {}

  Vector3 GetPlayerVelocity(const GameEntity& player, float speed, const Vector3& velocity) const override {
    // The angle from forward to the input is laid onto the look direction: an input of {1, 0, 0}
    // turns it by a quarter. Length is kept apart, so an input of length 0.5 goes half as far, and
    // a zero input gives zero whatever the angle.
    const float angle = types::SignedAngle(Vector3::Forward, velocity, Vector3::Up);
    const Vector3 direction = types::Quaternion::FromEuler({0, angle, 0}) * player.lookDirection().Value;
    return direction * (velocity.Length() * speed);
  }

  types::Vector2 GetPlayerJumpForce(GameEntity& player) override {
    // The clock runs in seconds times JumpSpeed: a delta of 0.02 and a JumpSpeed of 3 add 0.06 per
    // call. It advances before use, so even a clock at 0 gives a push.
    const float time = player.jumpTime().Value += time_.FixedDeltaTime() * parameters_.JumpSpeed();
    const float push = time * parameters_.JumpForce();
    // The push grows with time but gravity with its square, so the way up turns into a way down.
    // With JumpForce 0.5, gravity -10 and a divider of 10, time 0.25 gives about 0.058 and time
    // 0.5 about -0.009.
    return {push * SinJump, push * CosJump + GetGravity(time)};
  }

  float GetPlayerGravityForce(GameEntity& player) override {
    const bool stands = Touches(player, CollisionFlags::Below);
    float& time = player.gravityTime().Value;
    float& fallen = player.gravityForce().Value;
    // Must be read before fallen is overwritten, as that is a reference into the component. In the
    // air the result is the difference of two heights. With gravity -10, divider 1 and delta 0.02,
    // a step on the ground gives -0.004 - 1 = -1.004, and the next one in the air -0.016 + 0.004 =
    // -0.012.
    const float previous = stands ? GroundPush : fallen;
    time = (stands ? 0 : time) + time_.FixedDeltaTime();
    fallen = GetGravity(time);
    return fallen - previous;
  }

  void CheckJumpAction(GameEntity& player) override {
    if (!player.hasJumpTime()) return;
    // Touching something at the sides does not count, so brushing along a wall leaves the jump
    // running.
    if (Touches(player, CollisionFlags::Above) || Touches(player, CollisionFlags::Below))
      CompleteJump(player);
  }

 private:
  // A jump leans 15 degrees towards the input.
  static constexpr float SinJump = 0.258819f;
  static constexpr float CosJump = 0.965926f;
  // How far down each step on the ground reaches.
  static constexpr float GroundPush = 1;

  static bool Touches(const GameEntity& player, CollisionFlags side) {
    return engine::Has(player.collisionFlags().Value, side);
  }

  // The height after a fall of so many seconds from 0.
  float GetGravity(float time) const {
    return engine::Device::Current().physics().gravity().y * time * time / parameters_.GravityDivider();
  }

  void CompleteJump(GameEntity& player) {
    // The time is removed first, so whatever the controller does in response already finds a
    // player who is not jumping.
    player.RemoveJumpTime();
    moveController_.OnJumpComplete();
  }

  IPlayerParameters& parameters_;
  IMoveController& moveController_;
  ITimeProvider& time_;
};

}  // namespace
}  // namespace Game::Models::Player

void Modules::World::Player::BindMoveService(inject::Container& container) {
  using namespace ::Game::Models::Player;
  using DiUtil::Test::Extensions::ResourceSubstitute;
  ResourceSubstitute::BindFromSubstitute<IPlayerMoveService, PlayerMoveService>(container).Single();
}
