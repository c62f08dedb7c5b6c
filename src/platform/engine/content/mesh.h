#pragma once

#include <memory>
#include <vector>

#include "engine/content/assets.h"
#include "types/maths.h"

namespace engine {

struct MeshTree;

// A surface of triangles. It must not change once a collider uses it.
class Mesh final : public DataAsset {
 public:
  std::vector<types::Vector3> vertices;
  // Three indices of vertices for each triangle, clockwise as seen from its front.
  std::vector<int> triangles;
  // Where each vertex lies on a texture, from (0, 0) at its lower left to (1, 1); or none at all.
  std::vector<types::Vector2> uvs;

  // Around all vertices; worked out at each call.
  types::Bounds ComputeBounds() const;
  // An InvalidOperationError unless the lists fit together.
  void RequireWhole() const;

  void OnLoaded() override { RequireWhole(); }

  RECORD(Mesh, (vertices), (triangles), (uvs))

 private:
  friend class MeshCollider;
  mutable std::shared_ptr<const MeshTree> tree_;
};

}  // namespace engine
