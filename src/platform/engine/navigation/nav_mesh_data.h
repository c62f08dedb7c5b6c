#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/content/mesh.h"
#include "types/maths.h"

// What navigation meshes are made of.
namespace engine {

namespace navigation {
class TiledMesh;
}

// The body that a mesh leaves room for, in metres and degrees.
struct NavMeshBuildSettings {
  // Agents and queries use the meshes of type 0.
  int agentTypeID = 0;
  float radius = 0.25f;
  float height = 1.8f;
  float stepHeight = 0.4f;
  float maxSlope = 48;

  // Nothing for a type that the engine does not know.
  static std::optional<NavMeshBuildSettings> OfAgentType(int agentTypeID);
};

// A piece of ground, or something that stands in the way: a shape, and where its origin and axes lie.
struct NavMeshSource {
  std::shared_ptr<const Mesh> shape;
  types::Vector3 origin;
  types::Vector3 right;
  types::Vector3 up;
  types::Vector3 forward;
  int area = 0;
  // Its shape is convex and closed, and nobody stands within.
  bool isSolid = false;

  types::Vector3 Place(const types::Vector3& vertex) const;
  // Turned about the origin of the world, then moved.
  NavMeshSource Moved(const types::Vector3& position, const types::Quaternion& rotation) const;
};

// A mesh that can be added at any pose.
struct NavMeshData {
  std::string name;
  NavMeshBuildSettings settings;
  // Both relative to the pose.
  std::vector<NavMeshSource> sources;
  types::Bounds bounds;

  // Of sources in the world, and bounds relative to the pose. Null when no source reaches into them.
  static std::shared_ptr<NavMeshData> Build(const NavMeshBuildSettings& settings,
                                            std::span<const NavMeshSource> sources,
                                            const types::Bounds& bounds, const types::Vector3& position,
                                            const types::Quaternion& rotation);
};

// A mesh in the world, for as long as this is kept.
class NavMeshDataInstance {
 public:
  NavMeshDataInstance() = default;
  // As yet without ground. It ends at the bounds.
  NavMeshDataInstance(const NavMeshBuildSettings& settings, const types::Bounds& bounds);
  NavMeshDataInstance(const NavMeshData& data, const types::Vector3& position,
                      const types::Quaternion& rotation);

  bool IsValid() const { return mesh_ != nullptr; }
  void Remove() { mesh_ = nullptr; }

  // In place of those that it had. Only the tiles in which something differs are baked again, and not before
  // somebody needs them. An InvalidOperationError for more than 16 areas on one mesh.
  void SetSources(std::vector<NavMeshSource> sources);
  // Bakes those tiles now, and gives their number.
  int Finish();

 private:
  std::shared_ptr<navigation::TiledMesh> mesh_;
};

}  // namespace engine
