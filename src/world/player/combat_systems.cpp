// What follows from blows and shots: wounds and death of the player, his kills, and the tracers of bullets.

#include <cmath>

#include "core/binding/system_registry.h"
#include "core/loop/time_provider.h"
#include "core/signals/game.h"
#include "core/systems/request_system.h"
#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "game_model/generated/death_time_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/speed_component.h"
#include "survival/deed_reports.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/attribute_matcher.h"
#include "survival/generated/health_component.h"
#include "survival/generated/permanent_max_health_component.h"
#include "survival/generated/player_action_context.h"
#include "ui/damage_overlay.h"
#include "windows/window_signals.h"
#include "world/player/registration.h"

namespace Ecs::Game::Systems::Player {
namespace {

using MvUtils::TimeProvider::ITimeProvider;

// Healing shows as well.
class PlayerTakeDamageSystem final : public AAddedSystem<AttributeEntity> {
 public:
  INJECT(PlayerTakeDamageSystem(AttributeContext& attributes, IDamageOverlay& overlay))
      : AAddedSystem(attributes, AttributeMatcher::Health()), overlay_(overlay) {}

 private:
  bool Filter(AttributeEntity* record) override {
    // The maximum has to be present because OnAdded divides by it. Records that are not the
    // player's do not reach the overlay.
    return AAddedSystem::Filter(record) && record->isPlayer() && record->hasPermanentMaxHealth();
  }

  void OnAdded(AttributeEntity& record) override {
    // The overlay gets a share and not points: 30 of 120 gives 0.25.
    overlay_.SetHealth(record.health().Value / record.permanentMaxHealth().Value);
  }

  IDamageOverlay& overlay_;
};

// Watches the player's health record in the attribute context and marks the death on the player's
// entity in the game context.
class PlayerDeathSystem final : public AAddedSystem<AttributeEntity> {
 public:
  INJECT(PlayerDeathSystem(AttributeContext& attributes, GameContext& game, inject::SignalBus& signalBus))
      : AAddedSystem(attributes, AttributeMatcher::Health()), game_(game), signalBus_(signalBus) {}

 private:
  // Health is never lowered past 0, but sums of floats may miss it.
  static constexpr float NoHealth = 0.01f;

  bool Filter(AttributeEntity* record) override {
    // OnAdded uses playerEntity() without a check and relies on this one. The test for PlayerDead
    // makes a death count once: later health changes are ignored as long as the flag is set. A
    // health of 0.004 counts as dead, one of 0.02 does not.
    return AAddedSystem::Filter(record) && record->isPlayer() && game_.playerEntity() &&
           !game_.isPlayerDead() && std::abs(record->health().Value) < NoHealth;
  }

  void OnAdded(AttributeEntity&) override {
    // The flag comes before the signal, so a receiver that asks whether the player is dead already
    // finds it set.
    game_.playerEntity()->isPlayerDead(true);
    signalBus_.Fire(::Game::Signals::SignalPlayerDead{});
    SimpleUi::OpenWindow(signalBus_, "GameEnded", SimpleUi::EWindowLayer::Local);
  }

  GameContext& game_;
  inject::SignalBus& signalBus_;
};

class EnemyKillPlayerActionSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(EnemyKillPlayerActionSystem(GameContext& game, PlayerActionContext& deeds))
      : AAddedSystem(game, GameMatcher::Dead()), deeds_(deeds) {}

 private:
  bool Filter(GameEntity* enemy) override {
    // An enemy flagged FakeDead is not counted as a kill, although it carries Dead.
    return AAddedSystem::Filter(enemy) && enemy->isAi() && !enemy->isFakeDead();
  }

  void OnAdded(GameEntity& enemy) override {
    // The last argument is true for an enemy that had no target when it died. The enemy type is
    // read without a check, so an Ai entity that becomes Dead must have one.
    PlayerAction::CreateEnemyKill(deeds_, enemy.enemyType().Value, !enemy.hasTarget());
  }

  PlayerActionContext& deeds_;
};

// Tracers fly in game time.
class ProjectileMoveSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(ProjectileMoveSystem(GameContext& game, ITimeProvider& time))
      : time_(time), tracers_(game.GetGroup(GameMatcher::Projectile())) {}

  void Execute() override {
    for (GameEntity* tracer : tracers_) {
      // Turning the unit vector Forward by the rotation gives a direction of length 1, so Speed is
      // in units per second.
      const types::Vector3 forward = tracer->rotation().Value * types::Vector3::Forward;
      // At a speed of 50 and a frame of 0.02 s the tracer moves 1 unit. The position is replaced
      // and not changed in place, so those who react to Position learn of it. A Projectile needs
      // Position, Rotation and Speed, which are read unchecked.
      tracer->ReplacePosition(tracer->position().Value + forward * time_.DeltaTime() * tracer->speed().Value);
    }
  }

 private:
  ITimeProvider& time_;
  ecs::Group<GameEntity>& tracers_;
};

// But they end in real time.
class DeathTimeDestroySystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(DeathTimeDestroySystem(GameContext& game)) : mortals_(game.GetGroup(GameMatcher::DeathTime())) {}

  void Execute() override {
    // Read once, so the whole group is measured against the same moment. DeathTime has to be
    // written on this same clock: a value in game time would end the entity at the wrong moment.
    const double now = engine::Device::Current().clock().realtimeSinceStartup();
    // The group takes in whatever has a DeathTime, not just projectiles. If game time stands
    // still, a tracer hangs in place but still ends when its time is up.
    for (GameEntity* entity : mortals_) {
      // An entity whose time is exactly now waits for the next pass, unlike in DestroyAfterSystem,
      // where equality is enough.
      if (entity->deathTime().Value < now) entity->isDestroyed(true);
    }
  }

 private:
  ecs::Group<GameEntity>& mortals_;
};

}  // namespace
}  // namespace Ecs::Game::Systems::Player

void Modules::World::Player::RegisterDamageSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems::Player;
  registry.Add<PlayerTakeDamageSystem, PlayerDeathSystem, EnemyKillPlayerActionSystem>();
}

void Modules::World::Player::RegisterTracerSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems::Player;
  // The two work on the same tracers but share no state: one moves them and the other flags them
  // Destroyed.
  registry.Add<ProjectileMoveSystem, DeathTimeDestroySystem>();
}
