#pragma once

#include <recastnavigation/DetourNavMesh.h>

#include <vector>

namespace engine::navigation {

// The parts of a mesh between which no way leads, for who keeps to the polygons with some flags. They hold
// until a tile changes. For the navigation's own sources.
class Islands {
 public:
  Islands(const dtNavMesh& mesh, unsigned short flags);

  unsigned short flags() const { return flags_; }
  // The same number for all polygons of one island.
  int Of(dtPolyRef polygon) const { return islands_[IndexOf(polygon)]; }

 private:
  int IndexOf(dtPolyRef polygon) const {
    return firstOfTile_[mesh_->decodePolyIdTile(polygon)] +
           static_cast<int>(mesh_->decodePolyIdPoly(polygon));
  }
  void JoinNeighbours(const dtMeshTile& tile, int first);
  int RootOf(int index);

  const dtNavMesh* mesh_;
  unsigned short flags_;
  std::vector<int> firstOfTile_;
  // For each polygon, another one of its island; in the end the same one for all of them.
  std::vector<int> islands_;
};

}  // namespace engine::navigation
