// The noises that draw enemies: running, shots, fights, and the objects that the player switches on.

#include "core/binding/system_registry.h"
#include "core/db/player/noise.h"
#include "core/systems/interval_execute_system.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/noise_component.h"
#include "game_model/generated/noise_source_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/velocity_component.h"
#include "world/game_entities.h"
#include "world/noise_service.h"
#include "world/objects/registration.h"

namespace {

using Db::Noise::ENoiseType;
using Db::Noise::INoiseSettingsBase;
using Ecs::Game::Components::Ai::Noise::Noise;
using Game::Services::Noise::INoiseService;
using MvUtils::TimeProvider::ITimeProvider;
using types::Vector3;

// A source stays, to be switched on again. Any other entity was there for its noise alone.
void EndNoise(GameEntity& entity) {
  // This takes the entity out of the groups that match Noise. A caller that walks such a group has
  // to walk a copy, as DestroyAllNoise and NoiseCountdownSystem do.
  entity.RemoveNoise();
  if (!entity.hasNoiseSource()) entity.isDestroyed(true);
}

void MakeNoiseAtPlayer(const GameContext& game, INoiseService& noises, ENoiseType type) {
  // Without a player entity no noise is made. The position is taken at the moment of the call, so
  // the noise stays behind when the player walks on.
  if (const GameEntity* player = game.playerEntity()) noises.CreateNoise(player->position().Value, type);
}

// Keeps no list of its own: a noise is an entity with the Noise component, and the group finds it.
// Entities flagged Destroyed are not heard, even if they still carry a Noise.
class NoiseService final : public Implements<INoiseService> {
 public:
  INJECT(NoiseService(GameContext& game, INoiseSettingsBase& settings))
      : game_(game),
        settings_(settings),
        noises_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Noise()).NoneOf(GameMatcher::Destroyed()))) {}

  // Gives the noise with the largest radius among those that reach the listener, not the nearest
  // one, and null if there is none. The listener's own radius is added to that of the noise: 10
  // and 5 make a reach of 15, so a noise 14 away is heard and one 16 away is not.
  GameEntity* GetNoiseInRange(const Vector3& position, float radius) override {
    GameEntity* loudest = nullptr;
    for (GameEntity* noise : noises_) {
      // A noise that could not win is skipped before its distance is worked out. Of two equally
      // loud ones in range, the first that was met stays.
      if (loudest && RadiusOf(*noise) <= RadiusOf(*loudest)) continue;
      const float reach = RadiusOf(*noise) + radius;
      // Squared lengths are compared, 14 * 14 = 196 against 15 * 15 = 225, which spares a square
      // root.
      if ((GetPosition(*noise) - position).SquaredLength() <= reach * reach) loudest = noise;
    }
    return loudest;
  }

  void CreateNoise(const Vector3& position, ENoiseType type) override {
    const Noise noise(settings_.GetNoise(type));
    // The new entity has no NoiseSource, and by this EndNoise knows that it may destroy it.
    GameEntity* entity = game_.CreateEntity();
    entity->AddPosition(position);
    entity->AddNoise(noise);
  }

  void CreateNoiseOnSource(GameEntity& source) override {
    // Does nothing for an entity that is no source. The noise is added and not replaced, so the
    // source is expected to be silent when this is called.
    if (source.hasNoiseSource()) source.AddNoise(Noise(settings_.GetNoise(source.noiseSource().Type)));
  }

  void DestroyAllNoise() override {
    for (GameEntity* noise : ecs::Copy(noises_)) EndNoise(*noise);
  }

 private:
  static float RadiusOf(const GameEntity& noise) { return noise.noise().Value.Radius(); }

  GameContext& game_;
  const INoiseSettingsBase& settings_;
  const ecs::Group<GameEntity>& noises_;
};

class PlayerMoveNoiseSystem final : public IntervalExecuteSystem {
 public:
  INJECT(PlayerMoveNoiseSystem(GameContext& game, ITimeProvider& time, INoiseService& noises))
      : IntervalExecuteSystem(time, SecondsBetweenNoises), game_(game), noises_(noises) {}

 private:
  static constexpr float SecondsBetweenNoises = 0.6f;

  // His Velocity is what this frame's last physics step moved him.
  void UpdateInterval() override {
    const GameEntity* player = game_.playerEntity();
    // A player who stands still or sneaks makes no noise at this tick. The test is made when the
    // interval is up, so movement between two ticks goes unnoticed.
    if (player && !player->isStealthMode() && player->velocity().Value.SquaredLength() > 0) {
      MakeNoiseAtPlayer(game_, noises_, ENoiseType::PlayerRun);
    }
  }

  const GameContext& game_;
  INoiseService& noises_;
};

class NoiseCountdownSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(NoiseCountdownSystem(GameContext& game, ITimeProvider& time))
      : noises_(game.GetGroup(GameMatcher::Noise())), time_(time) {}

  void Execute() override {
    // Walks a copy because EndNoise changes the group within the loop.
    for (GameEntity* entity : ecs::Copy(noises_)) {
      // The time is taken off a local copy and written back through ReplaceNoise, so the change
      // goes through the entity and is not made behind its back.
      Noise noise = entity->noise().Value;
      noise.SubtractTime(time_.DeltaTime());
      // A remainder of exactly 0 ends the noise in this pass.
      if (noise.RemainedTimeS > 0) {
        entity->ReplaceNoise(noise);
      } else {
        EndNoise(*entity);
      }
    }
  }

 private:
  const ecs::Group<GameEntity>& noises_;
  const ITimeProvider& time_;
};

// A fight is heard where the player stands, whoever was struck.
class WasAttackedNoiseSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(WasAttackedNoiseSystem(GameContext& game, INoiseService& noises))
      : AAddedSystem(game, GameMatcher::Interacted()), game_(game), noises_(noises) {}

 private:
  void OnAdded(GameEntity& struck) override {
    // The player is tested first, and an entity that is neither player nor Ai makes no sound. The
    // two cases differ in the noise type alone.
    if (struck.isPlayer()) {
      MakeNoiseAtPlayer(game_, noises_, ENoiseType::PlayerWasAttacked);
    } else if (struck.isAi()) {
      MakeNoiseAtPlayer(game_, noises_, ENoiseType::ZombieWasAttacked);
    }
  }

  const GameContext& game_;
  INoiseService& noises_;
};

class ShotNoiseSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(ShotNoiseSystem(GameContext& game, INoiseService& noises))
      : AAddedSystem(game, GameMatcher::PlayerShot()), game_(game), noises_(noises) {}

 private:
  // The entity that carries PlayerShot is not used, because the place comes from the player
  // entity.
  void OnAdded(GameEntity& /*shooter*/) override { MakeNoiseAtPlayer(game_, noises_, ENoiseType::GunShot); }

  const GameContext& game_;
  INoiseService& noises_;
};

// The view of a source sounds while the flag is set.
class OnNoiseEmitsNoiseSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  // Both directions are watched: the start of a noise has to set the flag and its end has to clear
  // it.
  INJECT(OnNoiseEmitsNoiseSystem(GameContext& game))
      : AReactiveSystemWithPool(game, GameMatcher::Noise().AddedOrRemoved()) {}

 private:
  // A noise that ended after this system's turn has left an entity that is gone by now.
  bool Filter(GameEntity* entity) override { return entity->isEnabled() && !entity->isDestroyed(); }
  void Execute(const std::vector<GameEntity*>& entities) override {
    // The flag is taken from the present state and not from the event, so a noise that came and
    // went before this pass leaves it cleared.
    for (GameEntity* entity : entities) entity->isEmitsNoise(entity->hasNoise());
  }
};

}  // namespace

void Modules::World::Objects::BindNoiseService(inject::Container& container) {
  container.BindInterfaces<NoiseService>().Single();
}

void Modules::World::Objects::RegisterNoiseSystems(SystemRegistry& registry) {
  // OnNoiseEmitsNoiseSystem is listed last, behind the systems that make and end the noises it
  // reports.
  registry.Add<PlayerMoveNoiseSystem, NoiseCountdownSystem, WasAttackedNoiseSystem, ShotNoiseSystem,
               OnNoiseEmitsNoiseSystem>();
}
