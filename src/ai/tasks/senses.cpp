/*
 * These helpers answer what conditions and actions ask about an enemy: who the player is, where
 * home is, how far things are and whether they can be reached. Absence comes back as null or an
 * empty optional, which callers must test. Approach joins two questions: FindFooting picks a place
 * to stand, and CanStrike tests a blow from such a place.
 */
#include "ai/tasks/senses.h"

#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/nav_mesh_agent_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/transform_component.h"
#include "presentation/nav_mesh_service.h"
#include "world/game_entities.h"
#include "world/path_exists.h"

namespace Game::Models::Ai::Tasks {
namespace {

// In metres.
constexpr float BlowHeight = 1;
constexpr float BlowRadius = 0.3f;

}  // namespace

GameEntity* LivingPlayer(const GameContext& game) {
  GameEntity* player = game.playerEntity();
  return player && !player->isPlayerDead() ? player : nullptr;
}

GameEntity* HomeOf(GameContext& game, const GameEntity& enemy) {
  // The owner is read without a test, so the enemy must have that component.
  return GetEntityWithUid(game, enemy.owner().Uid);
}

const ::Db::Ai::ZombieSettingsVo& SettingsOf(const IZombieSettingsBase& settings, const GameEntity& enemy) {
  return settings.Get(enemy.enemyType().Value);
}

engine::NavMeshAgent* AgentOnMesh(const GameEntity& enemy) {
  engine::NavMeshAgent* agent = enemy.hasNavMeshAgent() ? enemy.navMeshAgent().Value.Get() : nullptr;
  return agent && agent->isOnNavMesh() ? agent : nullptr;
}

float SquaredDistance(const GameEntity& from, const GameEntity& to) {
  // Left squared to save a root, so compare it with a squared limit: for 3 metres, with 9.
  return (GetPosition(to) - GetPosition(from)).SquaredLength();
}

bool Approach::CanWalkTo(engine::NavMeshAgent& agent, const types::Vector3& point) {
  return PathExists(agent, point, path_);
}

std::optional<types::Vector3> Approach::FindFooting(engine::NavMeshAgent& agent, const types::Vector3& point,
                                                    float reach) {
  const auto nearest = navMesh_.SamplePosition(point, reach, engine::NavMeshAreas::All);
  // The walk is tested to the sampled point, not to the one asked for, because the latter may lie
  // off the mesh.
  if (!nearest || !CanWalkTo(agent, nearest->position)) return std::nullopt;
  return nearest->position;
}

bool Approach::CanStrike(const types::Vector3& footing, const GameEntity& target, float reach) {
  const types::Vector3 from = footing + types::Vector3::Up * BlowHeight;
  // The sphere starts one metre above the footing and stops at the first thing it meets, so a wall
  // in front of the target makes the answer false.
  const auto hit = rays_.SphereCast({from, RealTargetPosition(target) - from}, BlowRadius, reach,
                                    ::Utils::LayerMasks::Attackable(), engine::Triggers::Ignored);
  return hit && target.hasTransform() && &hit->object() == target.transform().Value.Get();
}

}  // namespace Game::Models::Ai::Tasks
