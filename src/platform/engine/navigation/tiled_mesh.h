#pragma once

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <optional>
#include <set>
#include <span>
#include <vector>

#include "engine/navigation/islands.h"
#include "engine/navigation/mesh_place.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/navigation/tile_baker.h"

namespace engine::navigation {

// One navigation mesh: what it is made of, which of its tiles are out of date, and the library's searches on
// it. For the navigation's own sources.
class TiledMesh {
 public:
  TiledMesh(const NavMeshBuildSettings& settings, const Extent& volume);

  const NavMeshBuildSettings& settings() const { return settings_; }

  void SetSources(std::vector<NavMeshSource> sources);
  void Outdate(const Extent& changed);
  bool IsOutdated() const { return !outdated_.empty(); }
  // Gives the number of tiles. One that fails is logged and stays empty.
  int Bake(std::span<const Hole> holes);

  std::optional<MeshPlace> Nearest(const types::Vector3& point, float maxDistance, int areaMask);
  // The places given to these lie on this mesh.
  void FindPath(const MeshPlace& from, const types::Vector3& target, int areaMask, NavMeshPath& path);
  bool LeadsStraightTo(const MeshPlace& from, const types::Vector3& target, int areaMask);
  // As far towards the target as the ground goes, sliding along its rim.
  MeshPlace Slide(const MeshPlace& from, const types::Vector3& target, int areaMask);
  types::Vector3 NearestRim(const MeshPlace& from, int areaMask);

  // For measuring against the library.
  dtNavMeshQuery& query() { return query_; }

 private:
  static constexpr int LongestCorridor = 512;

  struct Piece {
    NavMeshSource source;
    Extent extent;
  };
  // Where the way from an island ends that is meant to lead to a place beyond it.
  struct Shore {
    unsigned short flags;
    int island;
    types::Vector3 beyond;
    MeshPlace place;
  };

  int SlotOf(int area);
  void Add(TileData data);
  dtQueryFilter FilterFor(int areaMask) const;
  // Of the polygons that it takes, all of which lie in the region.
  template <class Takes>
  std::optional<MeshPlace> Nearest(const types::Vector3& point, float maxDistance,
                                   const dtQueryFilter& filter, const Extent& region, Takes takes);
  const Islands& IslandsFor(const dtQueryFilter& filter);
  MeshPlace NearestOnIsland(const MeshPlace& from, const MeshPlace& goal, const dtQueryFilter& filter);
  bool LeadsStraightTo(const MeshPlace& from, const types::Vector3& target, const dtQueryFilter& filter);

  NavMeshBuildSettings settings_;
  Extent volume_;
  // Around the pieces.
  Extent filled_;
  // Sorted, so that two lists are compared in one pass, and the order of the scene does not matter.
  std::vector<Piece> pieces_;
  std::set<TileKey> outdated_;
  // The library chooses polygons by 16 flags, too few for all areas: each mesh gives them to those it has.
  std::vector<int> areaOfSlot_;
  // Found when a path needs them, and forgotten by a bake. A crowd asks for the same shore again and again.
  std::vector<Islands> islands_;
  std::optional<Shore> lastShore_;

  dtNavMesh mesh_;
  dtNavMeshQuery query_;
  dtPolyRef corridor_[LongestCorridor];
  types::Vector3 corners_[LongestCorridor];
};

}  // namespace engine::navigation
