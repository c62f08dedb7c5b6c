// How an enemy comes into the game, and what is done for it in every frame.

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/spawn_enemy_component.h"
#include "ai/behaviour_tree_factory.h"
#include "ai/body_parts_requests.h"
#include "ai/enemies/registration.h"
#include "ai/generated/body_parts_action_context.h"
#include "ai/generated/body_parts_context.h"
#include "behaviour/tree.h"
#include "core/binding/system_registry.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/loop/hooks.h"
#include "core/signals/game.h"
#include "core/systems/give_turn.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "core/utils/scene/ray_casts.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/ai_desired_position_component.h"
#include "game_model/generated/b_tree_component.h"
#include "game_model/generated/enemy_count_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/nav_mesh_agent_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/spawn_enemy_points_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "presentation/camera_holders.h"
#include "presentation/model_view.h"
#include "presentation/view_sources.h"
#include "survival/enemy_phases.h"
#include "survival/generated/attribute_context.h"
#include "world/game_entities.h"

namespace Ecs::Ai {
namespace {

using Db::Ai::IZombieSettingsBase;
using Db::Ai::ZombieSettingsVo;
using ::Game::Models::Ai::IBehaviourTreeFactory;
using ::Game::Models::Camera::IPlayerCameraHolder;
using ::Game::Services::Enemies::IModelViewService;
using ::Game::Utils::Raycast::IRayCastProvider;
using MvUtils::RandomProvider::IRandomProvider;

class SpawnEnemySystem final : public RegularModeOnly<ARequestSystem<ActionEntity>> {
 public:
  INJECT(SpawnEnemySystem(ActionContext& actions, GameContext& game, IRandomProvider& random,
                          IRayCastProvider& rayCasts))
      : Extends(actions, ActionMatcher::SpawnEnemy()), game_(game), random_(random), rayCasts_(rayCasts) {}

 private:
  // In metres.
  static constexpr float EnemyRadius = 0.5f;

  // Spawns at most one enemy for each request. The request names the location by Uid, and the
  // location holds both the points to choose from and the number of enemies it may still send.
  void CarryOut(ActionEntity& request) override {
    const Uid owner = request.spawnEnemy().OasisUid;
    GameEntity* const location = GetEntityWithUid(game_, owner);
    // EnemyCount is read without asking whether it is there, so a location that is named in a
    // request must have one. At 0 the location is used up.
    if (!location || location->enemyCount().Value == 0 || !location->hasSpawnEnemyPoints()) return;
    // A copy, because the next step strikes points out. The location keeps its full list, and a
    // point that is built over now can serve again once it is clear.
    auto points = location->spawnEnemyPoints().Value;
    // None comes inside what the player has built.
    std::erase_if(points,
                  [&](const auto& point) { return IsBuiltOver(rayCasts_, point.Position, EnemyRadius); });
    if (points.empty()) return;

    // Lowered only when a free point has been found, so a request that fails costs the location
    // nothing. With a count of 3, a spawn leaves 2 for later requests.
    location->ReplaceEnemyCount(location->enemyCount().Value - 1);
    // Relies on Range leaving out its upper end: with 3 free points the index must be 0, 1 or 2.
    // The list is not empty here, which the return above has seen to.
    const auto& point = points[static_cast<std::size_t>(random_.Range(0, static_cast<int>(points.size())))];
    // The owner ties the enemy to the location that sent it. Tree, figures and model are not given
    // here but by the systems below, which react to the new entity.
    CreateAi(game_, point.EnemyType, point.Position)->AddOwner(owner);
  }

  GameContext& game_;
  IRandomProvider& random_;
  IRayCastProvider& rayCasts_;
};

// Gives a new enemy its tree, its figures, and the two records that share its Uid.
class AiInitializeSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(AiInitializeSystem(GameContext& game, AttributeContext& attributes, ActionContext& actions,
                            BodyPartsContext& bodyParts, BodyPartsActionContext& bodyPartRequests,
                            IBehaviourTreeFactory& trees, const IZombieSettingsBase& settings))
      : AAddedSystem(game, GameMatcher::Ai()),
        attributes_(attributes),
        actions_(actions),
        bodyParts_(bodyParts),
        bodyPartRequests_(bodyPartRequests),
        trees_(trees),
        settings_(settings) {}

 private:
  // The tree is the sign that an enemy has been set up. Without this check, one that got Ai a
  // second time would be given a second pair of records under the same Uid.
  bool Filter(GameEntity* enemy) override { return AAddedSystem::Filter(enemy) && !enemy->hasBTree(); }

  void OnAdded(GameEntity& enemy) override {
    // Initialize can stop halfway and leave an enemy with a tree but no records. The mark keeps it
    // out of the groups that leave out Destroyed, AiBTreeSystem's among them, while the error
    // still goes on to the caller.
    try {
      Initialize(enemy, settings_.Get(enemy.enemyType().Value));
    } catch (...) {
      enemy.isDestroyed(true);  // whoever lacks a row in a table goes
      throw;
    }
  }

  void Initialize(GameEntity& enemy, const ZombieSettingsVo& settings) {
    enemy.AddBTree(trees_.Create(enemy));
    // Must come before ReplacePhaseSettings, which goes by this count. AiWakeSystem later adds to
    // it and expects it to be there.
    enemy.AddAiWakeCount(0);
    enemy.AddLookHeight(settings.LookHeight());
    // Its own place, so that a new enemy has nowhere to go until something sends it.
    enemy.AddAiDesiredPosition(enemy.position().Value);
    enemy.AddName(settings.Name());
    enemy.isAimable(true);
    enemy.isInstantiate(true);

    const Uid uid = enemy.uid().Value;
    // The record has to exist before the phase settings are applied, for CreateAttributes gives it
    // armour and strength but no health; that comes with the phase.
    CreateAttributes(uid, settings.Armor());
    Attribute::ReplacePhaseSettings(attributes_, enemy, settings_);
    Action::RecalculateAiSpeed(actions_, uid);
    // AiRecalculateRadiusesSystem compares the record's health with its maximum, so this is asked
    // for once both have been set.
    Action::RecalculateAiRadiuses(actions_, uid);
    CreateBodyParts(uid, settings.LegsMaxHealth());
  }

  // Makes the record that is found by the enemy's Uid. Armour starts full, with the same figure as
  // its active and its permanent maximum, and an enemy has no strength.
  void CreateAttributes(Uid uid, float armor) {
    AttributeEntity& record = *attributes_.CreateEntity();
    record.AddUid(uid);
    record.isAi(true);
    record.AddArmor(armor);
    record.AddActiveMaxArmor(armor);
    record.AddPermanentMaxArmor(armor);
    record.AddStrength(0);
    record.AddActiveMaxStrength(0);
    record.AddPermanentMaxStrength(0);
  }

  void CreateBodyParts(Uid uid, float legsHealth) {
    BodyPartsEntity& body = *bodyParts_.CreateEntity();
    body.AddUid(uid);
    // The legs start whole. The maximum is kept beside the health, so that AChangeLegsHealthSystem
    // can limit a change without looking up the enemy's type.
    body.AddLegsHealth(legsHealth);
    body.AddLegsMaxHealth(legsHealth);
    // Asked for last, since AttachHitboxSystemSystem finds the body by this Uid and does nothing
    // without one.
    BodyPartsAction::AttachHitboxes(bodyPartRequests_, uid);
  }

  AttributeContext& attributes_;
  ActionContext& actions_;
  BodyPartsContext& bodyParts_;
  BodyPartsActionContext& bodyPartRequests_;
  IBehaviourTreeFactory& trees_;
  const IZombieSettingsBase& settings_;
};

class EnemyAttachModelViewSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(EnemyAttachModelViewSystem(GameContext& game, IModelViewService& models))
      : AAddedSystem(game, GameMatcher::EnemyType()), models_(models) {}

 private:
  // The trigger is EnemyType, and that alone does not make an entity an enemy that acts; without
  // Ai it gets no model here.
  bool Filter(GameEntity* enemy) override { return AAddedSystem::Filter(enemy) && enemy->isAi(); }
  void OnAdded(GameEntity& enemy) override {
    // When the service gives no model, the enemy goes without ModelView, and
    // AttachHitboxSystemSystem then leaves its body without colliders.
    if (const auto model = models_.Spawn(enemy.enemyType().Value)) enemy.AddModelView(model);
  }

  IModelViewService& models_;
};

// Enemies decide nothing before the player's first step, behind a window, or beyond the camera's sight.
class AiBTreeSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  // The group drops an enemy as soon as it is dead, lies in a fake death or is marked destroyed,
  // so Execute needs no such checks of its own.
  INJECT(AiBTreeSystem(GameContext& game, IPlayerCameraHolder& cameraHolder))
      : game_(game),
        cameraHolder_(cameraHolder),
        awake_(game.GetGroup(GameMatcher::BTree().NoneOf(GameMatcher::Dead(), GameMatcher::FakeDead(),
                                                         GameMatcher::Destroyed()))) {}

  void Execute() override {
    if (!game_.isPlayerStartMove() || game_.isGamePaused() || game_.isWindowOpened()) return;
    const engine::Camera* const camera = cameraHolder_.GetCamera();
    // Without a camera there is no distance to measure, and no enemy gets a turn.
    if (!camera) return;

    const types::Vector3 eye = camera->object().position();
    // The margin lets an enemy act just before it comes into sight. If the far plane lies at 100
    // metres, the range is 103, and the loop compares the squared distance with 10609, which
    // spares a square root for each enemy.
    const float range = camera->farClipPlane() + MetresBeyondSight;
    // A copy, because a tick may change the flags that the group is built on, and the group must
    // not change under the loop.
    for (GameEntity* enemy : ecs::Copy(awake_)) {
      if ((GetPosition(*enemy) - eye).SquaredLength() > range * range) continue;
      GiveTurn(*this, [&] { enemy->bTree().Value->Tick(); });
    }
  }

 private:
  static constexpr float MetresBeyondSight = 3;

  const GameContext& game_;
  const IPlayerCameraHolder& cameraHolder_;
  const ecs::Group<GameEntity>& awake_;
};

// Writes in place: to announce a position would put the agent there and end its walk.
class AiUpdatePositionSystem final : public Implements<Interfaces::ILateSystem> {
 public:
  INJECT(AiUpdatePositionSystem(GameContext& game))
      : game_(game),
        walkers_(game.GetGroup(GameMatcher::AllOf(GameMatcher::NavMesh(), GameMatcher::Transform())
                                   .NoneOf(GameMatcher::Destroyed()))) {}

  // The body in the scene leads, and the model's three values follow it. A pause leaves them as
  // they were.
  void Late() override {
    if (game_.isGamePaused()) return;
    for (GameEntity* enemy : walkers_) {
      const engine::SceneObject& body = *enemy->transform().Value;
      enemy->position().Value = body.position();
      // AiUpdateRadiusesCenterSystem goes by this direction when it lays the aggressive circle
      // ahead of the enemy.
      enemy->lookDirection().Value = body.forward();
      enemy->rotation().Value = body.rotation();
    }
  }

 private:
  const GameContext& game_;
  const ecs::Group<GameEntity>& walkers_;
};

// Holds the enemies behind a window and in a pause. The pause halts this system too, so it listens for it.
class AiMeshAgentOnWindowSystem final
    : public Extends<ecs::AReactiveSystemWithPool<GameEntity>, inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(AiMeshAgentOnWindowSystem(GameContext& game, inject::SignalBus& signalBus))
      : Extends(game, GameMatcher::WindowOpened().AddedOrRemoved()),
        game_(game),
        signalBus_(signalBus),
        agents_(game.GetGroup(GameMatcher::NavMeshAgent().NoneOf(GameMatcher::Destroyed()))) {}

  // The handler holds a bare pointer to this system, so the subscription must end, through
  // Dispose, before the system does.
  void Initialize() override {
    pauses_.Set(signalBus_.Subscribe<::Game::Signals::SignalPause>(
        [this](const ::Game::Signals::SignalPause& signal) { SwitchAgents(signal.IsPaused); }));
  }
  void Dispose() override { pauses_.Dispose(); }

 private:
  // The bearer of a cleared flag is an empty entity by now, and must pass.
  bool Filter(GameEntity* bearer) override { return !bearer->isDestroyed(); }
  // Passes no pause, because this method does not run in one. Whether a window is open is read in
  // SwitchAgents itself.
  void Execute(const std::vector<GameEntity*>& /*bearers*/) override { SwitchAgents(/*isPaused=*/false); }

  void SwitchAgents(bool isPaused) {
    // Both reasons to stand still must be gone. When a pause ends behind an open window, isPaused
    // is false but the agents stay off until the window closes.
    const bool canWalk = !isPaused && !game_.isWindowOpened();
    for (GameEntity* enemy : agents_) {
      enemy->navMeshAgent().Value->enabled(canWalk);
      // An agent that was off has forgotten where it was going.
      if (canWalk && enemy->hasAiDesiredPosition()) {
        // Taken by value first, since the next line replaces the very component it is read from.
        // The destination is the same as before; what counts is that replacing it announces it
        // again.
        const types::Vector3 destination = enemy->aiDesiredPosition().Value;
        enemy->ReplaceAiDesiredPosition(destination);
      }
    }
  }

  const GameContext& game_;
  inject::SignalBus& signalBus_;
  const ecs::Group<GameEntity>& agents_;
  rx::SerialSubscription pauses_;
};

}  // namespace
}  // namespace Ecs::Ai

void Modules::Ai::Enemies::RegisterLifeSystems(SystemRegistry& registry) {
  using namespace Ecs::Ai;
  registry.Add<SpawnEnemySystem, AiInitializeSystem, EnemyAttachModelViewSystem, AiBTreeSystem,
               AiUpdatePositionSystem, AiMeshAgentOnWindowSystem>();
}
