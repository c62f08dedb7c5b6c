#pragma once

#include <recastnavigation/DetourNavMesh.h>

#include <vector>

#include "engine/navigation/tile_baker.h"

namespace engine::navigation {

// The parts of a mesh between which no way leads, for who keeps to the polygons with some flags. They hold
// until a tile changes. For the navigation's own sources.
class Islands {
 public:
  Islands(const dtNavMesh& mesh, unsigned short flags);

  unsigned short flags() const { return flags_; }
  // The same number for all polygons of one island.
  int Of(dtPolyRef polygon) const { return islands_[IndexOf(polygon)]; }
  // Around the corners of its polygons.
  const Extent& ExtentOf(int island) const { return extents_[island]; }

 private:
  int IndexOf(dtPolyRef polygon) const {
    return firstOfTile_[mesh_->decodePolyIdTile(polygon)] +
           static_cast<int>(mesh_->decodePolyIdPoly(polygon));
  }
  void JoinNeighbours(const dtMeshTile& tile, int first);
  int RootOf(int index);
  void NumberAndMeasure();

  const dtNavMesh* mesh_;
  unsigned short flags_;
  std::vector<int> firstOfTile_;
  // For each polygon, another one of its island while they are joined, and then the island's number.
  std::vector<int> islands_;
  std::vector<Extent> extents_;
};

}  // namespace engine::navigation
