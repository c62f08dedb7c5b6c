#pragma once

#include <string>
#include <vector>

#include "engine/navigation/nav_mesh_data.h"
#include "engine/objects/component.h"

namespace engine {

// Keeps its object, with all below it, out of navigation meshes.
class NavMeshExclusion final : public Component {};

// Makes a navigation mesh of the solid colliders in all scenes. Objects with an agent, an obstacle or an
// exclusion are left out, with all below them. The mesh ends when the surface is disabled.
class NavMeshSurface final : public Component {
 public:
  std::vector<std::string> layers{"Default"};
  // Of the box that the mesh ends at: along the world's axes, around the object at the first build. A mesh
  // has tiles for no more than this.
  types::Vector3 size{500, 500, 500};
  int defaultArea = 0;

  std::vector<NavMeshSource> CollectSources() const;
  // Of the colliders as they stand now; again whenever they have changed.
  void BuildNavMesh();
  NavMeshDataInstance& instance() { return instance_; }

  void OnDisabled() override { instance_.Remove(); }

  RECORD(NavMeshSurface, (layers), (size), (defaultArea))

 private:
  NavMeshDataInstance instance_;
};

}  // namespace engine
