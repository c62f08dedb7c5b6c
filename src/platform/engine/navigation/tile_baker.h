#pragma once

#include <array>
#include <compare>
#include <limits>
#include <memory>
#include <span>
#include <vector>

#include "engine/navigation/nav_mesh_data.h"

// From triangles to one square of a navigation mesh. For the navigation's own sources.
namespace engine::navigation {

// In metres. A doorway must be a few cells wide.
inline constexpr float CellWidth = 0.25f;
inline constexpr float CellHeight = 0.05f;
inline constexpr int TileCells = 32;
inline constexpr float TileWidth = TileCells * CellWidth;

// A box along the world's axes; at first around nothing.
struct Extent {
  static constexpr float Far = std::numeric_limits<float>::infinity();

  types::Vector3 min{Far, Far, Far};
  types::Vector3 max{-Far, -Far, -Far};

  static Extent Of(const NavMeshSource& source);
  void Add(const types::Vector3& point);
  bool Meets(const Extent& other) const {
    return min.x <= other.max.x && max.x >= other.min.x && min.z <= other.max.z && max.z >= other.min.z &&
           min.y <= other.max.y && max.y >= other.min.y;
  }
  // What lies in both.
  Extent Within(const Extent& other) const;
  Extent Grown(const types::Vector3& by) const { return {min - by, max + by}; }
};

std::array<types::Vector3, 8> CornersOf(const types::Bounds& bounds);

struct TileKey {
  int x = 0;
  int z = 0;

  friend auto operator<=>(const TileKey&, const TileKey&) = default;
};

struct Face {
  // Clockwise as seen from its front.
  types::Vector3 corners[3];
  // Which of the mesh's areas, from 0 to 15.
  int areaSlot = 0;
  // The same number for all faces of a solid body, which follow each other; 0 for a surface.
  int body = 0;
};

// What an obstacle cuts out: an upright prism over a convex outline.
struct Hole {
  std::array<types::Vector3, 8> outline;
  int corners = 0;
  Extent extent;
};

struct TileData {
  struct Free {
    void operator()(unsigned char* bytes) const;
  };

  // Null where nobody can stand.
  std::unique_ptr<unsigned char, Free> bytes;
  int size = 0;
};

// How far beyond its sides something can bear on a tile.
float TileMargin(const NavMeshBuildSettings& settings);
// At all heights.
Extent TileWithMargin(TileKey key, const NavMeshBuildSettings& settings);

// A polygon's flags are the bit of its area's slot. Nothing lies beyond the sides of the volume.
TileData BakeTile(TileKey key, std::span<const Face> faces, std::span<const Hole> holes, const Extent& volume,
                  const NavMeshBuildSettings& settings);

}  // namespace engine::navigation
