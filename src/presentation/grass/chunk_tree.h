#pragma once

#include <span>
#include <vector>

#include "presentation/grass/ground.h"

namespace GrassSystem {

// A square of the ground plane.
struct GrassChunk {
  static constexpr int None = -1;

  bool IsLeaf() const { return DepthIndex == None; }

  types::Rect Rect;
  // Where the first of its four children stands among the chunks.
  int DepthIndex = None;
  // The number of a leaf.
  int DataIndex = None;
};

// A quad tree over the ground, whose leaves know their triangles. It has four roots, or two over a ground
// that is at least twice as long as it is wide. It never changes once it is made.
class ChunkTree {
 public:
  // A search finds no more leaves than this.
  static constexpr int MaxIntersected = 64;

  // The roots are the first level; an ArgumentOutOfRangeError for a depth below 2. A leaf takes one triangle
  // less than its cache size and drops the rest.
  ChunkTree(const Ground& ground, int sliceDepth, int cacheSize);

  // Level by level, the roots first.
  std::span<const GrassChunk> chunks() const { return chunks_; }
  int RootCount() const { return rootCount_; }
  // Indices of the ground's triangles.
  std::span<const int> TrianglesOf(const GrassChunk& leaf) const { return leafTriangles_[leaf.DataIndex]; }
  // The indices of the leaves that meet the rectangle, in place of what the list holds.
  void FindIntersections(const types::Rect& rect, std::vector<int>& leaves) const;

 private:
  void AddRoots(const types::Bounds& bounds);
  void Slice(int sliceDepth);
  // Null outside the tree.
  const GrassChunk* LeafAt(const types::Vector2& point) const;

  std::vector<GrassChunk> chunks_;
  int rootCount_ = 0;
  std::vector<std::vector<int>> leafTriangles_;
};

}  // namespace GrassSystem
