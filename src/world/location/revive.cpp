// Death is not the end: the player comes back at the nearest respawn point.

#include <limits>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/input_context.h"
#include "actions/player_state.h"
#include "actions/use_handler.h"
#include "core/binding/system_registry.h"
#include "core/require_player.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/game_mode_component.h"
#include "game_model/generated/player_respawn_points_component.h"
#include "game_model/generated/use_handle_component.h"
#include "survival/attributes.h"
#include "survival/generated/attribute_context.h"
#include "ui/generated/signal_context.h"
#include "windows/windows_controller.h"
#include "world/game_entities.h"
#include "world/location/registration.h"
#include "world/location/respawn_services.h"
#include "world/noise_service.h"

namespace Game::Services {
namespace {

// Walks the points of all locations that are not marked Destroyed on each call, and keeps no
// result between calls. A location that goes away therefore drops out of the choice by itself.
class PlayerRespawnPointService final : public Implements<IPlayerRespawnPointService> {
 public:
  INJECT(PlayerRespawnPointService(GameContext& game))
      : game_(game),
        locations_(game.GetGroup(GameMatcher::PlayerRespawnPoints().NoneOf(GameMatcher::Destroyed()))) {}

  void MovePlayerToClosestRespawnPoint() override {
    GameEntity& player = RequirePlayer(game_);
    const types::Vector3 from = GetPosition(player);
    types::Vector3 closest;
    // The largest float lets the first point at any smaller squared distance win, so no separate
    // case for "nothing found yet" is needed.
    float closestSquared = std::numeric_limits<float>::max();
    for (const GameEntity* location : locations_) {
      for (const types::Vector3& point : location->playerRespawnPoints().Value) {
        // Squared lengths sort the points just as lengths do, without a root: for points 3 and 4
        // away, 9 is compared with 16.
        const float squared = (point - from).SquaredLength();
        // The test has to be >= for the earlier of two equal points to stay: after a 9, another 9
        // is passed over and an 8 is taken.
        if (squared >= closestSquared) continue;
        closest = point;
        closestSquared = squared;
      }
    }
    player.ReplacePosition(closest);
  }

 private:
  GameContext& game_;
  const ecs::Group<GameEntity>& locations_;
};

// Oxygen and armour stay as they are, and so does what exhaustion has taken from health, thirst and hunger.
void RestoreAttributes(AttributeEntity& record) {
  using namespace Survival;
  // The figure to fill is passed as a pointer to member, so one body serves both the current value
  // and the active maximum. Either way the amount comes from the attribute's permanentMax.
  const auto fill = [&](const Attribute& attribute, Figure Attribute::*figure) {
    (attribute.*figure).Replace(record, attribute.permanentMax.Of(record));
  };
  for (const Attribute* attribute : {&Health, &Thirst, &Hunger}) fill(*attribute, &Attribute::value);
  // Stamina, and Vitality and Strength below, get their active maximum back as well as their
  // value, unlike the three above.
  fill(Stamina, &Attribute::activeMax);
  fill(Stamina, &Attribute::value);
  for (const Attribute* attribute : {&Vitality, &Strength}) {
    fill(*attribute, &Attribute::value);
    fill(*attribute, &Attribute::activeMax);
  }
}

class GameReviveService final : public Implements<IGameReviveService> {
 public:
  INJECT(GameReviveService(GameContext& game, AttributeContext& attributes, InputContext& input,
                           IPlayerRespawnPointService& respawnPoints, SimpleUi::IWindowsController& windows,
                           Noise::INoiseService& noise, IAiRespawnService& enemies))
      : game_(game),
        attributes_(attributes),
        input_(input),
        respawnPoints_(respawnPoints),
        windows_(windows),
        noise_(noise),
        enemies_(enemies),
        usables_(game.GetGroup(GameMatcher::UseHandle())) {}

  // Runs straight through in one call. The entity and its attribute record are two different
  // things here, each fetched from its own context.
  void Revive() override {
    // Walks a copy, because a Reset that took the UseHandle off its entity would change the group
    // in the middle of the loop.
    for (GameEntity* usable : ecs::Copy(usables_)) usable->useHandle().Value->Reset(*usable);
    RestoreAttributes(RequirePlayer(attributes_));
    // On the entity: the context would destroy the player along with the flag.
    RequirePlayer(game_).isPlayerDead(false);
    // Nearest is measured from the position that the player still has now, so nothing before this
    // may move him.
    respawnPoints_.MovePlayerToClosestRespawnPoint();
    noise_.DestroyAllNoise();
    // DestroyAll also stops new enemies until RespawnEnemies is called, so the two belong together
    // in this order. The other way round, the fresh enemies would go and no more would come.
    enemies_.DestroyAll();
    enemies_.RespawnEnemies();
    windows_.Reset();
    // Its window is gone with the others.
    if (input_.hasPlacementMode()) input_.RemovePlacementMode();
    // Far from what he wanted to move, he could neither fight nor gather.
    if (Ecs::Utils::IsInMode(game_, Models::GameMode::PreEditPlacement))
      game_.ReplaceGameMode(Models::GameMode::Game);
  }

 private:
  GameContext& game_;
  AttributeContext& attributes_;
  InputContext& input_;
  IPlayerRespawnPointService& respawnPoints_;
  SimpleUi::IWindowsController& windows_;
  Noise::INoiseService& noise_;
  IAiRespawnService& enemies_;
  // Unlike the group of respawn points, this one does not leave out entities marked Destroyed.
  const ecs::Group<GameEntity>& usables_;
};

class ReviveSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(ReviveSystem(ActionContext& actions, SignalContext& signals, IGameReviveService& service))
      : ARequestSystem(actions, ActionMatcher::Revive()), signals_(signals), service_(service) {}

 private:
  // The signal is created after the service has returned, so whoever reacts to it finds the player
  // already moved and restored. If Revive throws, there is no signal.
  void CarryOut(ActionEntity& /*request*/) override {
    service_.Revive();
    signals_.CreateEntity()->AddSignalRevive(/*newFull=*/true);
  }

  SignalContext& signals_;
  IGameReviveService& service_;
};

}  // namespace
}  // namespace Game::Services

// Both classes are local to this file, so the rest of the program can reach them only through the
// interfaces bound here.
void Modules::World::Location::BindReviveServices(inject::Container& container) {
  container.BindInterfaces<Game::Services::GameReviveService>().Single();
  container.BindInterfaces<Game::Services::PlayerRespawnPointService>().Single();
}

void Modules::World::Location::RegisterReviveSystem(SystemRegistry& registry) {
  registry.Add<Game::Services::ReviveSystem>();
}
