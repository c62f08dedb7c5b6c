#pragma once

#include <span>
#include <vector>

#include "engine/rendering/renderers.h"
#include "types/maths.h"

namespace GrassSystem {

// A piece of the ground, in the world, and where its corners lie on the detail map.
struct Triangle {
  types::Vector3 Point1;
  types::Vector3 Point2;
  types::Vector3 Point3;
  types::Vector2 UV1;
  types::Vector2 UV2;
  types::Vector2 UV3;
};

struct Ground {
  types::Bounds bounds;
  std::vector<Triangle> triangles;
};

// Of the meshes' objects only the positions count, no rotation or scale. An InvalidOperationError for a
// filter without a mesh that has texture coordinates.
Ground ReadGround(std::span<const engine::Handle<engine::MeshFilter>> meshFilters);

}  // namespace GrassSystem
