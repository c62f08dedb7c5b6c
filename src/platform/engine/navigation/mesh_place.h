#pragma once

#include "types/maths.h"

namespace engine::navigation {

class TiledMesh;

// A point on a mesh. It holds only as long as no mesh changes.
struct MeshPlace {
  TiledMesh* mesh = nullptr;
  unsigned polygon = 0;
  types::Vector3 position;
};

}  // namespace engine::navigation
