// Trees, plants and boulders: placed in a new game, and grown again where the player does not see it.

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/respawn_resource_component.h"
#include "core/binding/system_registry.h"
#include "core/db/player/player.h"
#include "core/db/world/location.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/systems/request_system.h"
#include "core/utils/random/random.h"
#include "core/utils/scene/ray_casts.h"
#include "game_model/generated/initial_position_component.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/uid_component.h"
#include "world/countdown_ended_system.h"
#include "world/game_entities.h"
#include "world/location/registration.h"
#include "world/location/set_up.h"
#include "world/object_service.h"

namespace Ecs::Game::Systems {
namespace {

using Db::Location::ILocationSettingsBase;
using ::Game::Utils::Raycast::IRayCastProvider;

// Carries the Uid and not the entity, which may be gone by the time the request is carried out;
// RespawnResourceSystem then skips it.
void RequestRespawn(ActionContext& actions, const GameEntity& resource) {
  actions.CreateEntity()->AddRespawnResource(resource.uid().Value);
}

// Creates the resources and leaves their finishing to RespawnResourceSystem. Durability and
// rotation are thus rolled in the same way for a new resource as for one that grows again.
class ConfigureResourceOnLocationSystem final : public ALocationSetUpSystem {
 public:
  INJECT(ConfigureResourceOnLocationSystem(GameContext& game, ILocationViewHolder& location,
                                           ActionContext& actions, ILocationSettingsBase& settings,
                                           ::Game::Services::IObjectService& objects))
      : ALocationSetUpSystem(game, location, When::NewGame),
        actions_(actions),
        settings_(settings),
        objects_(objects) {}

 private:
  void SetUp() override {
    for (const auto& place : location_.LocationResourcePlaces()) {
      const auto& settings = settings_.GetResourceSettings(location_.LocationType(), place->ObjectType);
      GameEntity* const resource = objects_.SpawnLoot(place->ObjectType, place->Position());
      // If nothing was spawned, this place stays without a resource and the others go on.
      if (!resource) continue;
      // Kept apart from Position, as the spot to which the resource returns when it grows again.
      // The checks of focus and of buildings use it too.
      resource->AddInitialPosition(place->Position());
      resource->AddRespawnTime(settings.respawnTime);
      resource->AddOwner(location_.LocationUid());
      RequestRespawn(actions_, *resource);
    }
  }

  ActionContext& actions_;
  const ILocationSettingsBase& settings_;
  ::Game::Services::IObjectService& objects_;
};

// The end of the countdown does not bring the resource back but marks it as waiting, and
// RespawnOnPendingSystem picks the moment. Other entities can have countdowns as well, hence the
// check for resources.
class CountdownRespawnResourcesSystem final : public ACountdownEndedSystem {
 public:
  INJECT(CountdownRespawnResourcesSystem(GameContext& game)) : ACountdownEndedSystem(game) {}

 private:
  void OnEnded(GameEntity& entity) override {
    if (entity.isResource()) entity.isPendingRespawn(true);
  }
};

// In focus is what would grow in front of the player, however far away, or near him.
class PlayerResourceInFocusSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(PlayerResourceInFocusSystem(GameContext& game, Db::Player::IGameSettingsBase& settings))
      : game_(game),
        resources_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Resource(), GameMatcher::InitialPosition())
                                     .NoneOf(GameMatcher::Destroyed()))),
        settings_(settings) {}

  void Execute() override {
    const GameEntity* const player = game_.playerEntity();
    // Without a player the flags stay as they were last set.
    if (!player) return;
    const types::Vector3 from = player->position().Value;
    const types::Vector3 look = player->lookDirection().Value;
    const float near = settings_.PlayerSettings().NearbyDistance;
    for (GameEntity* resource : resources_) {
      const types::Vector3 way = resource->initialPosition().Value - from;
      // A positive dot product means the half of the world ahead of the player. The distance is
      // compared in squares, which saves a root: with a NearbyDistance of 10, a way of (6, 0, 8)
      // has the square 100 and is still near, even behind his back.
      const bool isInFocus = types::Dot(way, look) > 0 || way.SquaredLength() <= near * near;
      // Written only on a change, so that the group of RespawnOnPendingSystem, which leaves out
      // what is in focus, is not disturbed for nothing.
      if (isInFocus != resource->isInFocus()) resource->isInFocus(isInFocus);
    }
  }

 private:
  GameContext& game_;
  const ecs::Group<GameEntity>& resources_;
  Db::Player::IGameSettingsBase& settings_;
};

// Also waits for whatever has been built in the meantime where it would grow.
class RespawnOnPendingSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(RespawnOnPendingSystem(GameContext& game, ActionContext& actions, IRayCastProvider& rayCasts))
      : unseen_(game.GetGroup(GameMatcher::PendingRespawn().NoneOf(
            GameMatcher::ResourceDestroying(), GameMatcher::InFocus(), GameMatcher::Destroyed()))),
        actions_(actions),
        rayCasts_(rayCasts) {}

  void Execute() override {
    // Clearing PendingRespawn below removes the resource from this group, so the loop goes over a
    // copy.
    for (GameEntity* resource : ecs::Copy(unseen_)) {
      // The resource remains pending and is tried again at the next Execute, until the spot is
      // free.
      if (IsBuiltOver(rayCasts_, resource->initialPosition().Value, BoulderRadius)) continue;
      // Cleared together with the request; otherwise the next pass would ask for the same resource
      // again.
      resource->isPendingRespawn(false);
      RequestRespawn(actions_, *resource);
    }
  }

 private:
  // In metres, of the widest.
  static constexpr float BoulderRadius = 1;

  const ecs::Group<GameEntity>& unseen_;
  ActionContext& actions_;
  IRayCastProvider& rayCasts_;
};

// The last step for both new and returning resources. It uses Replace throughout, as a returning
// one already has these components from its earlier life.
class RespawnResourceSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(RespawnResourceSystem(ActionContext& actions, GameContext& game, ILocationViewHolder& location,
                               ILocationSettingsBase& settings,
                               MvUtils::RandomProvider::IRandomProvider& random))
      : ARequestSystem(actions, ActionMatcher::RespawnResource()),
        game_(game),
        location_(location),
        settings_(settings),
        random_(random) {}

 private:
  void CarryOut(ActionEntity& request) override {
    GameEntity* const resource = GetEntityWithUid(game_, request.respawnResource().Uid);
    if (!resource) return;
    const auto& settings =
        settings_.GetResourceSettings(location_.LocationType(), resource->objectType().Value);
    // The + 1 makes the maximum reachable, since the upper end is exclusive: 3 and 5 give 3, 4 or
    // 5. The roll is a whole number, though durability is stored as a float.
    resource->ReplaceDurability(
        static_cast<float>(random_.Range(settings.minDurability, settings.maxDurability + 1)));
    // Back to where it first stood, in case its Position has changed since.
    resource->ReplacePosition(resource->initialPosition().Value);
    resource->ReplaceRotation(RandomYaw(random_));
    resource->isCanBeInteracted(true);
    resource->isInvisible(false);
  }

  GameContext& game_;
  const ILocationViewHolder& location_;
  const ILocationSettingsBase& settings_;
  MvUtils::RandomProvider::IRandomProvider& random_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

void Modules::World::Location::RegisterResourceSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  // The list follows the course of a resource: placed, countdown over, checked for focus,
  // released, restored. The focus comes before RespawnOnPendingSystem, which relies on it, and the
  // system that carries out the requests comes after both that make them.
  registry.Add<ConfigureResourceOnLocationSystem, CountdownRespawnResourcesSystem,
               PlayerResourceInFocusSystem, RespawnOnPendingSystem, RespawnResourceSystem>();
}
