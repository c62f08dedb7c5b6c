#pragma once

// The game itself does not use this.

#include <optional>
#include <vector>

#include "presentation/grass/rects.h"

namespace GrassSystem {

// A rectangle quartered so many times, with an item in each leaf. Leaves come depth first, in the order of
// Quarters. The queries that give items need FillRects first.
template <class T>
class CustomRectTree {
 public:
  struct Chunk {
    types::Rect Rect;
    T Data;
  };

  CustomRectTree(const types::Rect& rect, int depth) : rootSlice_(rect, depth) {}

  // The factory makes the item of a leaf from its number.
  template <class Factory>
  void FillRects(Factory factory) {
    Visit(rootSlice_, Anywhere, [&](Slice& leaf) {
      leaf.itemIndex = static_cast<int>(items_.size());
      items_.push_back(factory(leaf.itemIndex));
    });
  }

  std::optional<Chunk> GetItemInRectByPoint(const types::Vector2& point) const {
    std::optional<Chunk> found;
    const auto holdsPoint = [&](const types::Rect& rect) { return !found && rect.Contains(point); };
    Visit(rootSlice_, holdsPoint, [&](const Slice& leaf) { found = ChunkOf(leaf); });
    return found;
  }

  // In place of what the buffer holds.
  void GetIntersected(const types::Rect& rect, std::vector<Chunk>& buffer) const {
    buffer.clear();
    Visit(rootSlice_, Meets(rect), [&](const Slice& leaf) { buffer.push_back(ChunkOf(leaf)); });
  }

  void DrawGizmos(engine::Gizmos& gizmos) const {
    Visit(rootSlice_, Anywhere, [&](const Slice& leaf) { DrawGizmo(gizmos, leaf.rect); });
  }
  void DrawGizmosIntersection(engine::Gizmos& gizmos, const types::Rect& rect) const {
    Visit(rootSlice_, Meets(rect), [&](const Slice& leaf) { DrawGizmo(gizmos, leaf.rect); });
  }

 private:
  struct Slice {
    Slice(const types::Rect& area, int depth) : rect(area) {
      if (depth <= 0) return;
      for (const types::Rect& quarter : Quarters(area)) Slices.emplace_back(quarter, depth - 1);
    }

    types::Rect rect;
    int itemIndex = -1;
    // Four, or none in a leaf.
    std::vector<Slice> Slices;
  };

  static bool Anywhere(const types::Rect&) { return true; }
  static auto Meets(const types::Rect& other) {
    return [&other](const types::Rect& rect) { return IsIntersect(rect, other); };
  }

  // The leaves that are wanted, as all slices above them are.
  static void Visit(auto& slice, const auto& isWanted, const auto& onLeaf) {
    if (!isWanted(slice.rect)) return;
    if (slice.Slices.empty()) onLeaf(slice);
    for (auto& child : slice.Slices) Visit(child, isWanted, onLeaf);
  }

  Chunk ChunkOf(const Slice& leaf) const { return {leaf.rect, items_.at(leaf.itemIndex)}; }

  Slice rootSlice_;
  std::vector<T> items_;
};

}  // namespace GrassSystem
