#pragma once

#include <optional>

#include "engine/navigation/nav_mesh.h"

class GameEntity;

namespace Game::Services::NavMesh {

struct INavMeshService {
  virtual ~INavMeshService() = default;
  // A baker without a position, for an area of its own. Null, with an error in the log, once the 25 areas are
  // used up.
  virtual GameEntity* CreateNavMeshBaker() = 0;
  // The nearest point of a mesh within the distance; engine::NavMeshAreas::All is the mask of all areas.
  virtual std::optional<engine::NavMeshHit> SamplePosition(const types::Vector3& source, float maxDistance,
                                                           int areaMask) = 0;
};

}  // namespace Game::Services::NavMesh
