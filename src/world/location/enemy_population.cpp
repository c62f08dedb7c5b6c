// How many enemies a location has, and when the next one is asked for.

#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/db/world/spawn.h"
#include "core/find_entities.h"
#include "core/loop/time_provider.h"
#include "core/utils/random/random.h"
#include "game_model/generated/enemy_count_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/wait_time_component.h"
#include "inventory/container_destroy_service.h"
#include "types/log.h"
#include "types/text.h"
#include "world/location/registration.h"
#include "world/location/respawn_services.h"
#include "world/location/set_up.h"

namespace Ecs::Game::Systems {
namespace {

using Db::Oasis::IOasisSpawnEnemyBase;
using Db::Oasis::OasisSpawnEnemyVo;
using ::Game::Models::Container::IContainerDestroyService;
using ::Game::Services::IAiRespawnService;

// Dead enemies stay in this group until they are marked as destroyed, so whoever counts the living
// must also check isDead.
const ecs::Group<GameEntity>& LiveEnemies(GameContext& game) {
  return game.GetGroup(GameMatcher::Ai().NoneOf(GameMatcher::Destroyed()));
}

// Whoever spawns the enemy takes it off the location's EnemyCount.
void RequestEnemy(ActionContext& actions, const ILocationViewHolder& location) {
  actions.CreateEntity()->AddSpawnEnemy(location.LocationUid());
}

// Clears and refills the location in two separate steps. RespawnEnemies does not remove enemies
// that are still there; for that, DestroyAll has to be called first.
class AiRespawnService final : public Implements<IAiRespawnService> {
 public:
  INJECT(AiRespawnService(GameContext& game, ActionContext& actions, ILocationViewHolder& location,
                          IOasisSpawnEnemyBase& settings, IContainerDestroyService& containers))
      : game_(game),
        actions_(actions),
        location_(location),
        settings_(settings),
        containers_(containers),
        enemies_(LiveEnemies(game)) {}

  void DestroyAll() override {
    // Marking an enemy as destroyed takes it out of the group, so the loop needs a copy.
    for (GameEntity* enemy : ecs::Copy(enemies_)) {
      for (GameEntity* owned : ecs::Copy(GetEntitiesWithOwner(game_, enemy->uid().Value))) {
        // Of what the enemy owns, only drop containers go with it, through their own service;
        // other owned entities are left alone.
        if (owned->isDropContainer()) containers_.DestroyContainer(*owned);
      }
      enemy->isDestroyed(true);
    }
    // A count of 0 stops LocationSpawnEnemySystem until RespawnEnemies sets a new one.
    GetLocation(game_, location_).ReplaceEnemyCount(0);
  }

  void RespawnEnemies() override {
    // Without settings the method ends here, and the EnemyCount keeps its former value.
    const OasisSpawnEnemyVo* const settings = settings_.Get(location_.LocationType());
    if (!settings) {
      return types::Log::Error(
          types::Format("[AiRespawnService] No settings for spawn {0}", location_.LocationType()));
    }
    // The total still to come, which includes the enemies asked for at the start. With a count of
    // 10 and a start of 3, 7 remain for LocationSpawnEnemySystem once those three have been
    // spawned.
    GetLocation(game_, location_).ReplaceEnemyCount(settings->enemyCount);
    for (int i = 0; i < settings->startEnemyCount; ++i) RequestEnemy(actions_, location_);
  }

 private:
  GameContext& game_;
  ActionContext& actions_;
  const ILocationViewHolder& location_;
  const IOasisSpawnEnemyBase& settings_;
  IContainerDestroyService& containers_;
  const ecs::Group<GameEntity>& enemies_;
};

// Runs at initialization without asking whether the game is new or loaded, so the EnemyCount
// starts afresh in both cases.
class ConfigureEnemyOnLocationSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(ConfigureEnemyOnLocationSystem(IAiRespawnService& enemies)) : enemies_(enemies) {}

  void Initialize() override { enemies_.RespawnEnemies(); }

 private:
  IAiRespawnService& enemies_;
};

// The wait for the next enemy stands still while the location has as many as it may.
class LocationSpawnEnemySystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(LocationSpawnEnemySystem(GameContext& game, ActionContext& actions, ILocationViewHolder& location,
                                  IOasisSpawnEnemyBase& settings, MvUtils::TimeProvider::ITimeProvider& time,
                                  MvUtils::RandomProvider::IRandomProvider& random))
      : game_(game),
        actions_(actions),
        location_(location),
        settings_(settings),
        time_(time),
        random_(random),
        enemies_(LiveEnemies(game)) {}

  void Execute() override {
    GameEntity* const location = GetEntityWithUid(game_, location_.LocationUid());
    // Nothing is left to spawn, or the location is not ready yet; the wait is not touched either.
    if (!location || !location->hasEnemyCount() || location->enemyCount().Value == 0) return;
    const OasisSpawnEnemyVo* const settings = settings_.Get(location_.LocationType());
    if (!settings || CountAlive() >= settings->maxSpawnedEnemy) return;

    const bool wasWaiting = location->hasWaitTime();
    // Without a WaitTime nothing is left, which leads on to the first draw of a delay.
    const float left = wasWaiting ? location->waitTime().Value - time_.DeltaTime() : 0;
    if (left > 0) return location->ReplaceWaitTime(left);
    // Starts the next wait in either case. With 0.3 s left and a frame of 0.5 s, the rest is -0.2:
    // the old wait is over and a new one begins in full, without the 0.2 s taken off.
    location->ReplaceWaitTime(random_.Range(settings->minSpawnDelay, settings->maxSpawnDelay));
    // The first pass only starts the clock. After that, the end of a wait asks for one enemy,
    // however long the frame was.
    if (wasWaiting) RequestEnemy(actions_, location_);
  }

 private:
  // Not by the index of owners: the location owns all its loot and resources too.
  int CountAlive() const {
    const Uid location = location_.LocationUid();
    int alive = 0;
    for (const GameEntity* enemy : enemies_) {
      // Enemies without an owner, or with another one, do not use up this location's limit.
      if (!enemy->isDead() && enemy->hasOwner() && enemy->owner().Uid == location) ++alive;
    }
    return alive;
  }

  GameContext& game_;
  ActionContext& actions_;
  const ILocationViewHolder& location_;
  const IOasisSpawnEnemyBase& settings_;
  const MvUtils::TimeProvider::ITimeProvider& time_;
  MvUtils::RandomProvider::IRandomProvider& random_;
  const ecs::Group<GameEntity>& enemies_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

void Modules::World::Location::BindAiRespawnService(inject::Container& container) {
  container.BindInterfaces<Ecs::Game::Systems::AiRespawnService>().Single();
}

void Modules::World::Location::RegisterEnemyPopulation(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  // The first system sets the EnemyCount, without which the second does nothing.
  registry.Add<ConfigureEnemyOnLocationSystem, LocationSpawnEnemySystem>();
}
