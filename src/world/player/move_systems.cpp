/*
 * Carries the player through a physics step and keeps his entity in line with the engine. The
 * shared step picks the system whose element matches his state, turns the input into a
 * displacement and hands it to his velocity listeners. On land, a jump or gravity is added first.
 * Another system probes what lies beneath him. Rigidbody positions are copied to their entities in
 * the late fixed hook, and cleanup sets velocities back to zero.
 */
#include <array>

#include "actions/generated/input_context.h"
#include "actions/generated/move_velocity_component.h"
#include "core/binding/system_registry.h"
#include "core/utils/scene/layers.h"
#include "ecs/tell_now.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rigidbody_component.h"
#include "game_model/generated/speed_component.h"
#include "game_model/generated/velocity_component.h"
#include "game_model/generated/velocity_listener.h"
#include "survival/deed_reports.h"
#include "survival/generated/player_action_context.h"
#include "world/player/player_step_system.h"
#include "world/player/registration.h"

namespace Ecs::Game::Systems::Player {

using types::Vector3;

void APlayerStepSystem::Fixed() {
  GameEntity* const player = game_.playerEntity();
  if (!player || !player->hasLink() || player->isDestroyed()) return;
  // Land and water split the player between them: with InWater on him only the Water step gets
  // past this line, without it only the Land one. Both systems can therefore be registered without
  // moving him twice.
  if (player->hasInWater() != (element_ == Element::Water)) return;
  Step(*player, input_.moveVelocity().Value);
  // Set after a step whatever the input was, so the flag is no proof that he changed place.
  game_.isPlayerStartMove(true);
}

Vector3 APlayerStepSystem::Steer(GameEntity& player, float speed, const Vector3& input) const {
  return player.velocity().Value =
             moveService_.GetPlayerVelocity(player, speed * time_.FixedDeltaTime(), input);
}

// The displacement travels as an argument and the velocity component is left alone, so jump,
// gravity or diving reach the view without showing up as Velocity.
void APlayerStepSystem::Move(GameEntity& player, const Vector3& displacement) {
  ecs::TellNow(player.velocityListener().value,
               [&](IVelocityListener& listener) { listener.OnVelocity(&player, displacement); });
}

namespace {

class PlayerMoveFixedSystem final : public APlayerStepSystem {
 public:
  INJECT(PlayerMoveFixedSystem(GameContext& game, InputContext& input, PlayerActionContext& deeds,
                               IPlayerMoveService& moveService, ITimeProvider& time))
      : APlayerStepSystem(Element::Land, game, input, moveService, time), deeds_(deeds) {}

 private:
  void Step(GameEntity& player, const Vector3& input) override {
    Vector3 way = Steer(player, player.speed().Value, input);
    // Tested before anything vertical is added. Gravity would make the way non-zero for a player
    // who stands still, and he would report a move in each step.
    if (way != Vector3::Zero) PlayerAction::CreateMove(deeds_);

    // A jump's way up already contains its own gravity, so the fall is left out while JumpTime is
    // there; adding both would pull him down twice.
    if (player.hasJumpTime()) {
      const types::Vector2 jump = moveService_.GetPlayerJumpForce(player);
      way.y += jump.y;
      // The speed is 1 because jump.x is already the way for one step. It is scaled by the input,
      // so a jump without input goes straight up.
      way += moveService_.GetPlayerVelocity(player, 1, input * jump.x);
    } else {
      way.y += moveService_.GetPlayerGravityForce(player);
    }
    Move(player, way);
    // Has to follow Move, because it reads the collision flags which that move left behind.
    // Checked earlier, a jump from the ground could end at once on the Below flag of the step
    // before.
    moveService_.CheckJumpAction(player);
  }

  PlayerActionContext& deeds_;
};

// Whether the player is over bare ground, with no floor of a building in between; enemies go after him only
// there.
class PlayerStayOnGroundFixedSystem final : public Implements<Interfaces::IFixedSystem> {
 public:
  INJECT(PlayerStayOnGroundFixedSystem(GameContext& game)) : game_(game) {}

  void Fixed() override {
    GameEntity* const player = game_.playerEntity();
    if (!player || !player->hasLink()) return;

    // The centre starts 0.5 up and the radius is 0.4, so the lowest point of the sphere begins 0.1
    // above his position.
    const types::Ray down{player->position().Value + Vector3::Up * StartHeight, Vector3::Down};
    const int count = engine::Device::Current().physics().SphereCastAll(
        down, SphereRadius, hits_, CastDistance, ::Utils::LayerMasks::GroundAndFloor());
    bool meetsGround = false;
    bool meetsFloor = false;
    // The buffer is kept between steps, so entries past count may stem from an earlier cast and
    // must not be read.
    for (const engine::RaycastHit& hit : std::span(hits_).first(static_cast<std::size_t>(count))) {
      meetsGround |= hit.object().layer() == groundLayer_;
      meetsFloor |= hit.object().layer() == floorLayer_;
    }
    // Ground alone gives true. Ground with a floor, a floor alone, or no hit at all gives false.
    player->isOnGround(meetsGround && !meetsFloor);
  }

 private:
  static constexpr float StartHeight = 0.5f;
  static constexpr float SphereRadius = 0.4f;
  static constexpr float CastDistance = 10;

  GameContext& game_;
  const int groundLayer_ = ::Utils::Layers::GroundLayer();
  const int floorLayer_ = ::Utils::Layers::FloorLayer();
  std::array<engine::RaycastHit, 5> hits_;
};

// So a frame without a physics step shows no velocity.
class VelocityCleanupSystem final : public Implements<ecs::ICleanupSystem> {
 public:
  INJECT(VelocityCleanupSystem(GameContext& game)) : moving_(game.GetGroup(GameMatcher::Velocity())) {}

  void Cleanup() override {
    for (GameEntity* entity : moving_) entity->velocity().Value = Vector3::Zero;
  }

 private:
  ecs::Group<GameEntity>& moving_;
};

class UpdatePhysicsLateFixedSystem final : public Implements<Interfaces::ILateFixedSystem> {
 public:
  INJECT(UpdatePhysicsLateFixedSystem(GameContext& game))
      : bodies_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Link(), GameMatcher::Rigidbody())
                                  .NoneOf(GameMatcher::Destroyed()))) {}

  void LateFixed() override {
    // The copy goes one way, from body to entity. A position written to such an entity elsewhere
    // lasts only until the next late fixed step.
    for (GameEntity* entity : bodies_) entity->position().Value = entity->rigidbody().Value->position();
  }

 private:
  ecs::Group<GameEntity>& bodies_;
};

}  // namespace
}  // namespace Ecs::Game::Systems::Player

void Modules::World::Player::RegisterMoveSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems::Player;
  registry.Add<PlayerMoveFixedSystem, PlayerStayOnGroundFixedSystem, VelocityCleanupSystem,
               UpdatePhysicsLateFixedSystem>();
}
