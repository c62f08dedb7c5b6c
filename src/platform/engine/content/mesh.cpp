/*
 * Works out the box around a mesh and checks that its lists fit together, which happens whenever
 * OnLoaded runs.
 */
#include "engine/content/mesh.h"

#include <algorithm>

namespace engine {

types::Bounds Mesh::ComputeBounds() const {
  if (vertices.empty()) return {};
  // Starting from a real vertex keeps the origin out of the box unless the mesh reaches it.
  types::Vector3 min = vertices.front(), max = min;
  for (const types::Vector3& vertex : vertices) {
    min = {std::min(min.x, vertex.x), std::min(min.y, vertex.y), std::min(min.z, vertex.z)};
    max = {std::max(max.x, vertex.x), std::max(max.y, vertex.y), std::max(max.z, vertex.z)};
  }
  return types::Bounds::FromMinMax(min, max);
}

void Mesh::RequireWhole() const {
  // With 4 vertices, corners run from 0 to 3.
  const auto exists = [&](int corner) { return corner >= 0 && corner < std::ssize(vertices); };
  if (triangles.empty() || triangles.size() % 3 != 0 || !std::ranges::all_of(triangles, exists))
    throw types::InvalidOperationError("A mesh needs triangles of three existing vertices each");
  if (!uvs.empty() && uvs.size() != vertices.size())
    throw types::InvalidOperationError("A mesh needs as many uvs as vertices, or none");
}

}  // namespace engine
