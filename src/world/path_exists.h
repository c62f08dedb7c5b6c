#pragma once

#include "engine/navigation/nav_mesh_agent.h"

inline namespace GameExtensions {

// Whether the agent can walk all the way there. The path is filled either way.
inline bool PathExists(engine::NavMeshAgent& agent, const types::Vector3& target, engine::NavMeshPath& path) {
  return agent.CalculatePath(target, path) && path.status == engine::NavMeshPathStatus::Complete;
}

}  // namespace GameExtensions
