/*
 * Builds a quad tree of squares over the ground, deals the ground's triangles out to its leaves,
 * and finds the leaves that meet a rectangle. The constructor needs its order: AddRoots lays the
 * top squares, Slice quarters them and numbers the leaves, and then LeafAt can walk down to the
 * leaf of a triangle. Chunks sit in one flat list and refer to their children by index. A search
 * leaves the tree as it is and hands the walk to a short-lived job with its own slots.
 */
#include "presentation/grass/chunk_tree.h"

#include <algorithm>
#include <array>
#include <utility>

#include "core/values/vectors.h"
#include "presentation/grass/rects.h"
#include "types/errors.h"

namespace GrassSystem {
namespace {

using types::Rect;

constexpr int None = GrassChunk::None;
constexpr int ChildCount = 4;

// The point by which a triangle belongs to one leaf, however many it covers.
types::Vector2 AnchorOf(const Triangle& triangle) {
  // The middle of two side middles weighs the first point by a half and the others by a quarter
  // each, so it lies inside the triangle. On the plane, (0, 0), (4, 0) and (0, 4) give (2, 0) and
  // (0, 2), and from these (1, 1).
  const auto middle = [](const types::Vector3& a, const types::Vector3& b) { return (a + b) * 0.5f; };
  return ::Game::Utils::To2D(
      middle(middle(triangle.Point1, triangle.Point2), middle(triangle.Point1, triangle.Point3)));
}

// Chunks wait in a few slots to be examined; one that finds no free slot is examined at once. That decides
// the order of the leaves, and with it the order in which their grass appears.
class FindIntersectionsJob {
 public:
  FindIntersectionsJob(std::span<const GrassChunk> chunks, int rootCount, const Rect& rect,
                       std::vector<int>& leaves)
      : chunks_(chunks), rect_(rect), leaves_(leaves) {
    // The roots stand first among the chunks, so their indices are simply 0 up to the root count.
    for (int slot = 0; slot < std::ssize(slots_); ++slot) slots_[slot] = slot < rootCount ? slot : None;
  }

  void Execute() {
    while (int* const slot = FirstTakenSlot()) CheckChunkIntersection(std::exchange(*slot, None));
  }

 private:
  int* FirstTakenSlot() {
    const auto found = std::ranges::find_if(slots_, [](int chunk) { return chunk != None; });
    return found == slots_.end() ? nullptr : &*found;
  }

  void CheckChunkIntersection(int index) {
    const GrassChunk& chunk = chunks_[index];
    if (!IsIntersect(chunk.Rect, rect_)) return;
    if (chunk.IsLeaf()) {
      if (std::ssize(leaves_) < ChunkTree::MaxIntersected) leaves_.push_back(index);
      return;
    }
    for (int child = chunk.DepthIndex; child < chunk.DepthIndex + ChildCount; ++child) {
      // The slot of the chunk under examination was emptied beforehand and can take a child. With
      // four roots, the children of root 0 go to slots 0, 4, 5 and 6; if the first of them is
      // quartered too, two of its children fill slots 0 and 7 and the other two are examined at
      // once.
      if (const auto free = std::ranges::find(slots_, None); free != slots_.end())
        *free = child;
      else
        CheckChunkIntersection(child);
    }
  }

  std::span<const GrassChunk> chunks_;
  Rect rect_;
  std::vector<int>& leaves_;
  std::array<int, 8> slots_{};
};

}  // namespace

ChunkTree::ChunkTree(const Ground& ground, int sliceDepth, int cacheSize) {
  if (sliceDepth < 2)
    throw types::ArgumentOutOfRangeError("sliceDepth", std::to_string(sliceDepth),
                                         "[ChunkTree] The depth must be 2 or more");
  AddRoots(ground.bounds);
  Slice(sliceDepth);
  for (int triangle = 0; triangle < std::ssize(ground.triangles); ++triangle) {
    const GrassChunk* const leaf = LeafAt(AnchorOf(ground.triangles[triangle]));
    // A triangle whose anchor lies outside the tree belongs to no leaf.
    if (!leaf) continue;
    std::vector<int>& held = leafTriangles_[leaf->DataIndex];
    if (std::ssize(held) + 1 < cacheSize) held.push_back(triangle);
  }
}

void ChunkTree::FindIntersections(const Rect& rect, std::vector<int>& leaves) const {
  leaves.clear();
  FindIntersectionsJob(chunks_, rootCount_, rect, leaves).Execute();
}

void ChunkTree::AddRoots(const types::Bounds& bounds) {
  const auto [x, y] = ::Game::Utils::To2D(bounds.Min());
  const auto [width, height] = ::Game::Utils::To2D(bounds.Size());
  const float length = std::max(width, height);
  const std::array<Rect, 4> quarters = Quarters({x, y, length, length});
  // Each root has half the longer side. Ground of 100 by 60 needs all four; 100 by 40 has a ratio
  // of 0.4 and is covered by two squares of 50 along its length.
  if (std::min(width, height) / length > 0.5f) {
    for (const Rect& quarter : quarters) chunks_.push_back({quarter});
  } else {
    chunks_.push_back({quarters[0]});
    chunks_.push_back({quarters[width > height ? 2 : 1]});
  }
  rootCount_ = static_cast<int>(chunks_.size());
}

void ChunkTree::Slice(int sliceDepth) {
  std::size_t levelStart = 0;
  for (int level = 2; level <= sliceDepth; ++level) {
    const std::size_t levelEnd = chunks_.size();
    for (std::size_t parent = levelStart; parent < levelEnd; ++parent) {
      // Noted before the children are added, so it is the index of the first. Chunks are reached
      // by index because adding to the list may move them.
      chunks_[parent].DepthIndex = static_cast<int>(chunks_.size());
      for (const Rect& quarter : Quarters(chunks_[parent].Rect)) chunks_.push_back({quarter});
    }
    levelStart = levelEnd;
  }
  // After the loop levelStart is the first leaf. Four roots and a depth of 3 make levels of 4, 16
  // and 64 chunks, so leaves 0 to 63 are the chunks 20 to 83.
  leafTriangles_.resize(chunks_.size() - levelStart);
  for (int leaf = 0; leaf < std::ssize(leafTriangles_); ++leaf) chunks_[levelStart + leaf].DataIndex = leaf;
}

const GrassChunk* ChunkTree::LeafAt(const types::Vector2& point) const {
  std::span<const GrassChunk> siblings = chunks().first(rootCount_);
  while (true) {
    // On an edge that several siblings claim, the first of them wins, so a point leads to one leaf
    // at most.
    const auto found =
        std::ranges::find_if(siblings, [&](const GrassChunk& chunk) { return chunk.Rect.Contains(point); });
    if (found == siblings.end()) return nullptr;
    if (found->IsLeaf()) return &*found;
    siblings = chunks().subspan(found->DepthIndex, ChildCount);
  }
}

}  // namespace GrassSystem
