/*
 * Prepares geometry for navigation meshes and places it in the world. NavMeshData::Build takes
 * sources in world space, turns them into the space of a given pose and keeps those that touch the
 * bounds. A NavMeshDataInstance goes the other way: it moves the kept sources to its own pose,
 * adds a mesh with bounds to suit, and hands them over. Finish then bakes that mesh through
 * Navigation.
 */
#include "engine/navigation/nav_mesh_data.h"

#include "engine/navigation/navigation.h"

namespace engine {

using navigation::Extent;
using types::Quaternion;
using types::Vector3;

namespace {

// Along the world's axes.
types::Bounds Around(const types::Bounds& bounds, const Vector3& position, const Quaternion& rotation) {
  // Starts as a point at the turned centre and grows around all turned corners. A box 2 wide and 2
  // deep, turned by 45 degrees around the upright axis, becomes about 2.83 both ways.
  types::Bounds around{position + rotation * bounds.center, {}};
  for (const Vector3& corner : navigation::CornersOf(bounds))
    around.Encapsulate(position + rotation * corner);
  return around;
}

}  // namespace

std::optional<NavMeshBuildSettings> NavMeshBuildSettings::OfAgentType(int agentTypeID) {
  // Agent type 0, with the default settings, is the only one there is.
  return agentTypeID == 0 ? std::optional(NavMeshBuildSettings{}) : std::nullopt;
}

Vector3 NavMeshSource::Place(const Vector3& vertex) const {
  // The three vectors are the source's axes, and their lengths carry its scale. With origin.x 1
  // and right (2, 0, 0), the vertex (3, 0, 0) comes to x = 1 + 2 * 3 = 7.
  return {origin.x + right.x * vertex.x + up.x * vertex.y + forward.x * vertex.z,
          origin.y + right.y * vertex.x + up.y * vertex.y + forward.y * vertex.z,
          origin.z + right.z * vertex.x + up.z * vertex.y + forward.z * vertex.z};
}

NavMeshSource NavMeshSource::Moved(const Vector3& position, const Quaternion& rotation) const {
  NavMeshSource moved = *this;
  // Only the origin is shifted; the axes are directions and are just turned.
  moved.origin = position + rotation * origin;
  moved.right = rotation * right;
  moved.up = rotation * up;
  moved.forward = rotation * forward;
  return moved;
}

std::shared_ptr<NavMeshData> NavMeshData::Build(const NavMeshBuildSettings& settings,
                                                std::span<const NavMeshSource> sources,
                                                const types::Bounds& bounds, const Vector3& position,
                                                const Quaternion& rotation) {
  const Quaternion back = rotation.Inverse();
  const Extent inside{bounds.Min(), bounds.Max()};
  auto data = std::make_shared<NavMeshData>(NavMeshData{{}, settings, {}, bounds});
  for (const NavMeshSource& source : sources) {
    // Undoes the pose: back * (p - position) is the same as back * -position + back * p, which is
    // what Moved computes.
    NavMeshSource local = source.Moved(back * -position, back);
    // A source that merely reaches into the bounds is kept whole, not cut. If none does, the
    // result is null.
    if (Extent::Of(local).Meets(inside)) data->sources.push_back(std::move(local));
  }
  return data->sources.empty() ? nullptr : data;
}

NavMeshDataInstance::NavMeshDataInstance(const NavMeshBuildSettings& settings, const types::Bounds& bounds)
    : mesh_(navigation::Navigation::Current().AddMesh(settings, {bounds.Min(), bounds.Max()})) {}

NavMeshDataInstance::NavMeshDataInstance(const NavMeshData& data, const Vector3& position,
                                         const Quaternion& rotation)
    : NavMeshDataInstance(data.settings, Around(data.bounds, position, rotation)) {
  std::vector<NavMeshSource> sources;
  for (const NavMeshSource& source : data.sources) sources.push_back(source.Moved(position, rotation));
  SetSources(std::move(sources));
}

void NavMeshDataInstance::SetSources(std::vector<NavMeshSource> sources) {
  if (mesh_) mesh_->SetSources(std::move(sources));
}

// Gives 0 without a mesh.
int NavMeshDataInstance::Finish() { return mesh_ ? navigation::Navigation::Current().Bake(*mesh_) : 0; }

}  // namespace engine
