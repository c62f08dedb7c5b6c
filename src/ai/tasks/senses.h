#pragma once

#include <optional>

#include "ai/tasks/services.h"
#include "engine/navigation/nav_mesh.h"

class GameEntity;

namespace Db::Ai {
class ZombieSettingsVo;
}
namespace engine {
class NavMeshAgent;
}

// What several tasks want to know of an enemy and its surroundings.
namespace Game::Models::Ai::Tasks {

// Null when there is none, or he is dead.
GameEntity* LivingPlayer(const GameContext& game);
// The location that spawned it; null when that is gone.
GameEntity* HomeOf(GameContext& game, const GameEntity& enemy);
const ::Db::Ai::ZombieSettingsVo& SettingsOf(const IZombieSettingsBase& settings, const GameEntity& enemy);
// Null unless it has one that is enabled and stands on a mesh.
engine::NavMeshAgent* AgentOnMesh(const GameEntity& enemy);
float SquaredDistance(const GameEntity& from, const GameEntity& to);

// Finds out whether an enemy can get at something. A reach is how far its blows go.
class Approach {
 public:
  Approach(IRayCastProvider& rays, INavMeshService& navMesh) : rays_(rays), navMesh_(navMesh) {}

  bool CanWalkTo(engine::NavMeshAgent& agent, const types::Vector3& point);
  // The place on the mesh that is nearest to the point, if it is within reach of it and the agent can walk
  // there.
  std::optional<types::Vector3> FindFooting(engine::NavMeshAgent& agent, const types::Vector3& point,
                                            float reach);
  // Whether a blow of somebody who stands there would meet the target before anything else.
  bool CanStrike(const types::Vector3& footing, const GameEntity& target, float reach);

 private:
  IRayCastProvider& rays_;
  INavMeshService& navMesh_;
  // Kept for its memory.
  engine::NavMeshPath path_;
};

}  // namespace Game::Models::Ai::Tasks
