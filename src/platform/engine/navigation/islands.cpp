/*
 * Finds out which polygons of a navigation mesh can be reached from each other, by joining linked
 * polygons in a union-find forest. The constructor gives every polygon a running index and lets it
 * start as its own root, JoinNeighbours merges the trees, and NumberAndMeasure replaces the roots
 * by island numbers and gathers each island's extent. Joining must be finished before the
 * numbering, since both use islands_ with different meanings.
 */
#include "engine/navigation/islands.h"

#include <numeric>
#include <span>

namespace engine::navigation {

Islands::Islands(const dtNavMesh& mesh, unsigned short flags)
    : mesh_(&mesh), flags_(flags), firstOfTile_(mesh.getMaxTiles()) {
  int polygons = 0;
  for (int tile = 0; tile < mesh.getMaxTiles(); ++tile) {
    // Tiles with 3, 0 and 2 polygons begin at 0, 3 and 3, and make 5 polygons in all. A slot
    // without a header holds no tile and adds nothing.
    firstOfTile_[tile] = polygons;
    if (const dtMeshHeader* header = mesh.getTile(tile)->header) polygons += header->polyCount;
  }
  islands_.resize(polygons);
  std::iota(islands_.begin(), islands_.end(), 0);
  for (int tile = 0; tile < mesh.getMaxTiles(); ++tile) {
    if (mesh.getTile(tile)->header) JoinNeighbours(*mesh.getTile(tile), firstOfTile_[tile]);
  }
  NumberAndMeasure();
}

void Islands::NumberAndMeasure() {
  std::vector<int> numbers(islands_.size(), -1);
  for (int tileIndex = 0; tileIndex < mesh_->getMaxTiles(); ++tileIndex) {
    const dtMeshTile& tile = *mesh_->getTile(tileIndex);
    for (int index = 0; tile.header && index < tile.header->polyCount; ++index) {
      const int polygon = firstOfTile_[tileIndex] + index;
      // The root's entry holds the number for its whole tree, whichever member comes first. If the
      // root's own turn comes later, it finds its number already there.
      int& island = numbers[RootOf(polygon)];
      if (island < 0) {
        island = static_cast<int>(extents_.size());
        extents_.emplace_back();
      }
      numbers[polygon] = island;
      for (const int corner : std::span(tile.polys[index].verts, tile.polys[index].vertCount))
        extents_[island].Add(
            {tile.verts[3 * corner], tile.verts[3 * corner + 1], tile.verts[3 * corner + 2]});
    }
  }
  // From here on the entries are island numbers, not parents, so RootOf must not be called any
  // more.
  islands_ = std::move(numbers);
}

void Islands::JoinNeighbours(const dtMeshTile& tile, int first) {
  for (int index = 0; index < tile.header->polyCount; ++index) {
    const dtPoly& polygon = tile.polys[index];
    // A polygon without any of the flags joins nobody and remains an island of its own.
    if (!(polygon.flags & flags_)) continue;
    for (unsigned link = polygon.firstLink; link != DT_NULL_LINK; link = tile.links[link].next) {
      const dtPolyRef reference = tile.links[link].ref;
      const dtMeshTile* neighbourTile = nullptr;
      const dtPoly* neighbour = nullptr;
      mesh_->getTileAndPolyByRefUnsafe(reference, &neighbourTile, &neighbour);
      if (!(neighbour->flags & flags_)) continue;
      const int root = RootOf(IndexOf(reference));
      // Root is hung on root, so that everything joined earlier comes along. For two polygons of
      // the same tree this changes nothing.
      islands_[RootOf(first + index)] = root;
    }
  }
}

// Halves the chain on the way.
int Islands::RootOf(int index) {
  while (islands_[index] != index) index = islands_[index] = islands_[islands_[index]];
  return index;
}

}  // namespace engine::navigation
