#pragma once

#include "engine/objects/component.h"
#include "types/enums.h"
#include "types/maths.h"

namespace engine {

ENUM(ObstacleShape, (Capsule, 0), (Box, 1))

// Says that its object is in the way of those who walk on a navigation mesh. It is taken to stand
// upright, and its fields are read when it is enabled or moves.
class NavMeshObstacle final : public Component {
 public:
  ObstacleShape shape = ObstacleShape::Capsule;
  // In the space of its object.
  types::Vector3 center;
  types::Vector3 size{1, 1, 1};
  // Whether it cuts a hole into the mesh, so that paths lead around it.
  bool carves = false;
  bool carvesOnlyWhenStationary = true;
  // It has moved once it is so far from its hole, and is stationary again after so many seconds.
  float moveThreshold = 0.1f;
  float timeToStationary = 0.5f;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyRequested() override { OnDisabled(); }
  void OnPoseChanged() override;

  RECORD(NavMeshObstacle, (shape), (center), (size), (carves), (carvesOnlyWhenStationary), (moveThreshold),
         (timeToStationary))
};

}  // namespace engine
