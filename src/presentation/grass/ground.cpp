/*
 * Gathers the meshes of a location's ground into one list of world-space triangles and one box
 * around them all. Each mesh is checked before anything of it is added, and a bad one throws, so a
 * caller gets the whole ground or none.
 */
#include "presentation/grass/ground.h"

#include "engine/content/mesh.h"
#include "engine/objects/scene_object.h"
#include "types/errors.h"

namespace GrassSystem {
namespace {

void AddTriangles(const engine::Mesh& mesh, const types::Vector3& origin, std::vector<Triangle>& triangles) {
  // An incomplete last group is left out: of 7 indices, 0 to 5 make two triangles and the seventh
  // is ignored.
  for (std::size_t first = 0; first + 2 < mesh.triangles.size(); first += 3) {
    const int a = mesh.triangles[first];
    const int b = mesh.triangles[first + 1];
    const int c = mesh.triangles[first + 2];
    triangles.push_back({origin + mesh.vertices[a], origin + mesh.vertices[b], origin + mesh.vertices[c],
                         mesh.uvs[a], mesh.uvs[b], mesh.uvs[c]});
  }
}

}  // namespace

Ground ReadGround(std::span<const engine::Handle<engine::MeshFilter>> meshFilters) {
  Ground ground;
  for (const auto& filter : meshFilters) {
    const engine::Mesh* const mesh = filter->mesh().get();
    // AddTriangles uses one index for both lists, so their lengths must match.
    if (!mesh || mesh->uvs.size() != mesh->vertices.size()) {
      throw types::InvalidOperationError("[GrassEngine] " + filter->object().name() +
                                         " has no mesh with texture coordinates");
    }
    const types::Vector3 origin = filter->object().position();
    types::Bounds bounds = mesh->ComputeBounds();
    bounds.center += origin;
    // A diagonal under 0.001 counts as no box yet; merging instead would stretch the result to
    // that empty box.
    if (ground.bounds.Size().SquaredLength() < 1e-6f)
      ground.bounds = bounds;
    else
      ground.bounds.Encapsulate(bounds);
    AddTriangles(*mesh, origin, ground.triangles);
  }
  return ground;
}

}  // namespace GrassSystem
