#pragma once

#include <memory>
#include <vector>

#include "engine/navigation/nav_mesh_surface.h"

namespace Game::Services::NavMesh::Behaviours {

// For whoever lays out a scene: bakes one mesh from what several surfaces collect.
class NavMeshBaker final : public engine::Component {
 public:
  std::vector<engine::Handle<engine::NavMeshSurface>> surfaces;
  int agentTypeID = 0;
  // Of the box that the mesh ends at, relative to the object.
  types::Vector3 size{10, 10, 10};
  types::Vector3 center{0, 2, 0};
  std::shared_ptr<engine::NavMeshData> navMeshData;

  // At the object's pose. Where there is nothing to bake, the last mesh stays.
  void BuildNavMesh();
  // At the object's pose, unless the mesh is there already.
  void AddData();
  void RemoveData() { instance_.Remove(); }
  // Logs how many milliseconds the bake takes.
  void EditorBakeAll();

  // At the last AddData.
  const types::Vector3& LastPosition() const { return lastPosition_; }
  const types::Quaternion& LastRotation() const { return lastRotation_; }

  void OnDestroyed() override { RemoveData(); }

  RECORD(NavMeshBaker, (surfaces), (agentTypeID), (size), (center))

 private:
  engine::NavMeshBuildSettings BuildSettings() const;

  engine::NavMeshDataInstance instance_;
  types::Vector3 lastPosition_;
  types::Quaternion lastRotation_;
};

}  // namespace Game::Services::NavMesh::Behaviours
