/*
 * Bakes one tile of a navigation mesh from the faces around it, with Recast for the cells and
 * polygons and Detour for the finished bytes. BakeTile first tries the short way: where BareGround
 * finds a single clear plane, OneSquare makes one polygon of it. Otherwise FromCells fills a grid
 * with the faces, closes what lies in bodies, in holes or outside the volume, keeps the body's
 * radius from the rim, and traces polygons around the rest. Both ways end in Pack. Work is done on
 * the tile and a margin, so that what stands just beyond its sides is respected; a failing library
 * call throws.
 */
#include "engine/navigation/tile_baker.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <utility>

#include "types/errors.h"
#include "types/text.h"

namespace engine::navigation {
namespace {

using types::Vector3;

// The library wants so many cells around a tile besides the body's radius.
constexpr int SpareCells = 3;
// Patches of fewer cells, such as the top of a crate, are no ground.
constexpr int SmallestPatch = 8;
// In cells: how far a polygon's side may stray from the rim of the ground.
constexpr float RimTolerance = 0.8f;
// In metres: the grid in which heights within a polygon are looked at, and how far they may be off.
constexpr float HeightSpacing = 1;
constexpr float HeightTolerance = 0.08f;
// In metres, and in square metres.
constexpr float Rounding = 0.005f;

// Rounds up, but forgives a small excess from the division: 18.001 cells give 18, and 18.2 give
// 19.
int Cells(float metres, float cell) { return static_cast<int>(std::ceil(metres / cell - Rounding)); }

// The order of the corners decides which way it points; FacesUp relies on the same order.
Vector3 NormalOf(const Face& face) {
  return Cross(face.corners[1] - face.corners[0], face.corners[2] - face.corners[0]).Normalized();
}

// What is left of a triangle between the sides of a box.
class Cutout {
 public:
  // Four cuts, one for each upright side of the box. Heights are not cut.
  Cutout(const Face& face, const Extent& box) {
    std::ranges::copy(face.corners, corners_);
    Keep(&Vector3::x, box.min.x, 1);
    Keep(&Vector3::x, box.max.x, -1);
    Keep(&Vector3::z, box.min.z, 1);
    Keep(&Vector3::z, box.max.z, -1);
  }

  // Points into this object, so it must not be kept for longer than the cutout.
  std::span<const Vector3> corners() const { return {corners_, corners_ + count_}; }

  // As seen from above; negative where it faces down.
  float Area() const {
    // Adds up a fan of triangles from the first corner. For x, z of 0, 0 then 0, 2 then 2, 2 it
    // gives 2. With fewer than three corners left it is 0.
    float twice = 0;
    for (int i = 2; i < count_; ++i) {
      const Vector3 &first = corners_[0], &second = corners_[i - 1], &third = corners_[i];
      twice += (second.z - first.z) * (third.x - first.x) - (second.x - first.x) * (third.z - first.z);
    }
    return twice / 2;
  }

 private:
  // Each side adds a corner; rounding may add more to a sliver.
  static constexpr int MostCorners = 16;

  // Keeps the part on one side of a limit: above it for a sign of 1, below it for -1. A triangle
  // wholly outside leaves no corners, and further cuts then do nothing.
  void Keep(float Vector3::*axis, float limit, float sign) {
    Vector3 kept[MostCorners];
    int count = 0;
    // One corner can add two to the result, so the loop stops while there is still room for both.
    for (int i = 0; i < count_ && count + 2 <= MostCorners; ++i) {
      const Vector3 &from = corners_[i], &to = corners_[(i + 1) % count_];
      const float here = (from.*axis - limit) * sign, there = (to.*axis - limit) * sign;
      if (here >= 0) kept[count++] = from;
      // Where an edge crosses the limit, the crossing becomes a corner. From x -1 to x 3 with the
      // limit at 0, the share is -1 / (-1 - 3) = 0.25, which gives x 0. The signs differ, so the
      // divisor is not 0.
      if ((here < 0) != (there < 0)) kept[count++] = from + (to - from) * (here / (here - there));
    }
    count_ = count;
    std::copy_n(kept, count, corners_);
  }

  Vector3 corners_[MostCorners];
  int count_ = 3;
};

// A plane through a point, as a height over x and z. Its normal must not lie level, because
// HeightAt divides by the y of it.
struct Slope {
  Vector3 point;
  Vector3 normal;
  int areaSlot;

  float HeightAt(float x, float z) const {
    return point.y - (normal.x * (x - point.x) + normal.z * (z - point.z)) / normal.y;
  }
  // Measured straight up, not at right angles to the plane; positive above it.
  float RiseOf(const Vector3& other) const { return other.y - HeightAt(other.x, other.z); }
};

// Bakes a single tile. It holds the faces and settings by reference, so both must outlive it.
class TileBaker {
 public:
  TileBaker(TileKey key, std::span<const Face> faces, const NavMeshBuildSettings& settings)
      : key_(key),
        faces_(faces),
        settings_(settings),
        box_(TileWithMargin(key, settings)),
        leastNormalY_(std::cos(settings.maxSlope * std::numbers::pi_v<float> / 180)) {}

  // The one walkable plane that covers the tile and its margin, with nothing upon it and no floor beneath.
  std::optional<Slope> BareGround() const {
    // Faces that look up must all lie in the plane of the first one and share its area, and their
    // cutouts must add up to the whole box. A gap makes the sum too small and overlapping faces
    // make it too large; either way the tile goes to the cells.
    std::optional<Slope> ground;
    float covered = 0;
    for (const Face& face : faces_) {
      if (!FacesUp(face)) continue;
      const Cutout cutout(face, box_);
      // Slivers at the side of the box are passed over, as their corners say little about the
      // plane.
      if (cutout.Area() < Rounding) continue;
      if (!ground) ground = Slope{face.corners[0], NormalOf(face), face.areaSlot};
      if (ground->normal.y < leastNormalY_ || face.areaSlot != ground->areaSlot) return std::nullopt;
      for (const Vector3& corner : cutout.corners()) {
        if (std::abs(ground->RiseOf(corner)) > Rounding) return std::nullopt;
      }
      covered += cutout.Area();
    }
    const float width = box_.max.x - box_.min.x;
    if (!ground || std::abs(covered - width * width) > 10 * Rounding) return std::nullopt;

    // The second pass looks at all faces, whichever way they point, since a wall or an underside
    // above the ground is in the way too.
    const auto risesAbove = [&](const Vector3& corner) { return ground->RiseOf(corner) > Rounding; };
    for (const Face& face : faces_) {
      // A cheap test first: if no corner of a triangle is above the plane, no part of it is.
      if (!risesAbove(face.corners[0]) && !risesAbove(face.corners[1]) && !risesAbove(face.corners[2]))
        continue;
      // The temporary cutout lives to the end of the whole condition, and so do the corners looked
      // at.
      if (std::ranges::any_of(Cutout(face, box_).corners(), risesAbove)) return std::nullopt;
    }
    return ground;
  }

  // Makes the tile of one polygon with four corners, without filling any cells.
  TileData OneSquare(const Slope& ground) const {
    // Clockwise, so that the sides come in the library's order of neighbouring tiles.
    constexpr int Corners[4][2] = {{0, 0}, {0, TileCells}, {TileCells, TileCells}, {TileCells, 0}};
    constexpr unsigned short ToNextTile = 0x8000;
    const float left = key_.x * TileWidth, near = key_.z * TileWidth;
    float heights[4];
    for (int i = 0; i < 4; ++i)
      heights[i] = ground.HeightAt(left + Corners[i][0] * CellWidth, near + Corners[i][1] * CellWidth);
    const auto [lowest, highest] = std::ranges::minmax(heights);

    unsigned short vertices[4][3], polygon[2][4];
    for (unsigned short i = 0; i < 4; ++i) {
      vertices[i][0] = Corners[i][0];
      // Heights are stored in whole cells above the lowest corner, which Pack gives as the tile's
      // bottom.
      vertices[i][1] = std::lround((heights[i] - lowest) / CellHeight);
      vertices[i][2] = Corners[i][1];
      polygon[0][i] = i;
      // The second half of a polygon tells what lies beyond each side. Side 0 runs along the low
      // x, side 1 along the high z, side 2 along the high x and side 3 along the low z, and each
      // one borders on the next tile there.
      polygon[1][i] = ToNextTile | i;
    }
    // Slot 2 gives flag 4 and area 3. The area is one more than the slot because 0 is the
    // library's mark for ground that cannot be walked on. The flags have 16 bits, so 15 is the
    // last slot that fits.
    const unsigned short flags = 1 << ground.areaSlot;
    const unsigned char area = ground.areaSlot + 1;

    // No detail meshes are given: the library then splits the polygon into triangles itself, which
    // is enough for a plane.
    dtNavMeshCreateParams tile{};
    tile.verts = &vertices[0][0];
    tile.vertCount = tile.nvp = 4;
    tile.polys = &polygon[0][0];
    tile.polyFlags = &flags;
    tile.polyAreas = &area;
    tile.polyCount = 1;
    return Pack(tile, lowest, highest);
  }

  TileData FromCells(std::span<const Hole> holes, const Extent& volume) {
    // Height and radius are rounded up and the step is rounded down, so that the cells do not
    // allow more than the settings do.
    const int height = Cells(settings_.height, CellHeight);
    const int step = static_cast<int>(settings_.stepHeight / CellHeight + Rounding);
    const int radius = Cells(settings_.radius, CellWidth);

    rcHeightfield solid;
    Rasterize(solid, volume);
    // Lets a low edge be stepped onto from the ground beside it. It runs before the filter for
    // headroom, since it could otherwise reopen a floor which that one had closed.
    rcFilterLowHangingWalkableObstacles(&context_, step, solid);
    rcFilterWalkableLowHeightSpans(&context_, height, solid);

    rcCompactHeightfield open;
    Require(rcBuildCompactHeightfield(&context_, height, step, solid, open));
    // All cutting comes before KeepOffTheRim, so that the radius is also kept from bodies, holes
    // and the end of the volume.
    CutOutBodies(solid, open);
    CutOut(holes, volume, open);
    KeepOffTheRim(radius, open);
    // The border has as many cells as TileMargin, so the regions begin exactly at the tile's
    // sides. The two must change together.
    Require(rcBuildLayerRegions(&context_, open, radius + SpareCells, SmallestPatch));

    rcContourSet rims;
    Require(rcBuildContours(&context_, open, RimTolerance, 0, rims));
    // No rims means no ground, which is an empty tile and not a failure.
    if (rims.nconts == 0) return {};
    rcPolyMesh polygons;
    Require(rcBuildPolyMesh(&context_, rims, DT_VERTS_PER_POLYGON, polygons));
    return polygons.npolys == 0 ? TileData{} : WithHeights(polygons, open);
  }

 private:
  // The sign of the y in NormalOf, without the cost of a root. An upright face gives false.
  static bool FacesUp(const Face& face) {
    const auto& [first, second, third] = face.corners;
    return (second.z - first.z) * (third.x - first.x) > (second.x - first.x) * (third.z - first.z);
  }

  // Throws with the tile's low corner in the message, so that the spot can be found in the world.
  void Require(bool succeeded) const {
    if (!succeeded) {
      throw types::InvalidOperationError(types::Format("The navigation mesh cannot be baked at x {0}, z {1}",
                                                       key_.x * TileWidth, key_.z * TileWidth));
    }
  }

  void Rasterize(rcHeightfield& solid, const Extent& volume) {
    Extent all;
    for (const Face& face : faces_) {
      for (const Vector3& corner : face.corners) all.Add(corner);
    }
    // Faces may reach far above or below the volume; the grid need not.
    all = all.Within(volume);
    // Round heights come to lie in the middle of a cell.
    const Vector3 low{box_.min.x, (std::floor(all.min.y / CellHeight) - 1.5f) * CellHeight, box_.min.z};
    const Vector3 high{box_.max.x, all.max.y + CellHeight, box_.max.z};
    const int cells = Cells(high.x - low.x, CellWidth);
    Require(rcCreateHeightfield(&context_, solid, cells, cells, &low.x, &high.x, CellWidth, CellHeight));
    for (const Face& face : faces_) Rasterize(solid, face);
  }

  void Rasterize(rcHeightfield& solid, const Face& face) {
    // Faces that are too steep still go in, as something that takes up room but cannot be stood
    // on.
    const unsigned char area = NormalOf(face).y >= leastNormalY_ ? face.areaSlot + 1 : RC_NULL_AREA;
    Require(rcRasterizeTriangle(&context_, &face.corners[0].x, &face.corners[1].x, &face.corners[2].x, area,
                                solid));
  }

  // The library knows only the faces of a body, between which there may be room to stand.
  void CutOutBodies(const rcHeightfield& solid, rcCompactHeightfield& open) {
    // Takes the faces in runs of the same body, so those of one body must follow each other in the
    // list. Body 0 is left alone here.
    for (auto first = faces_.begin(); first != faces_.end();) {
      const auto end =
          std::find_if(first, faces_.end(), [&](const Face& face) { return face.body != first->body; });
      // The exchange gives the start of this run and moves on to the next one at the same time.
      const std::span<const Face> body(std::exchange(first, end), end);
      if (body.front().body != 0) CutOut(body, solid, open);
    }
  }

  void CutOut(std::span<const Face> body, const rcHeightfield& solid, rcCompactHeightfield& open) {
    // Fills a small grid with this body alone and closes each floor between its lowest and highest
    // surface in a column. That holds because a solid shape is convex: whatever lies between the
    // two is inside. A body lower than the agent has no room within to begin with.
    Extent extent;
    for (const Face& face : body) {
      for (const Vector3& corner : face.corners) extent.Add(corner);
    }
    const auto cellAt = [](float coordinate, float start, int count) {
      // Clamped to the grid, as a body may reach past the tile and its margin.
      return static_cast<int>(
          std::clamp((coordinate - start) / CellWidth, 0.0f, static_cast<float>(count - 1)));
    };
    // First and last cell both count: from cell 4 to cell 6 the width is 3, the least that is
    // looked into.
    const int left = cellAt(extent.min.x, solid.bmin[0], solid.width),
              near = cellAt(extent.min.z, solid.bmin[2], solid.height),
              width = cellAt(extent.max.x, solid.bmin[0], solid.width) - left + 1,
              depth = cellAt(extent.max.z, solid.bmin[2], solid.height) - near + 1;
    // A side stands in every cell of a thin one.
    if (extent.max.y - extent.min.y < settings_.height || std::min(width, depth) < 3) return;

    rcHeightfield hull;
    // Starts on a cell of the large grid and at the same bottom, so that columns and heights of
    // the two can be compared directly.
    const Vector3 low{solid.bmin[0] + left * CellWidth, solid.bmin[1], solid.bmin[2] + near * CellWidth};
    const Vector3 high{low.x + width * CellWidth, solid.bmax[1], low.z + depth * CellWidth};
    Require(rcCreateHeightfield(&context_, hull, width, depth, &low.x, &high.x, CellWidth, CellHeight));
    for (const Face& face : body) Rasterize(hull, face);
    for (int cell = 0; cell < width * depth; ++cell) {
      const rcSpan* const lowest = hull.spans[cell];
      if (!lowest) continue;
      const rcSpan* highest = lowest;
      while (highest->next) highest = highest->next;
      // With a width of 3, cell 7 is column 1 of row 2, and the corner of the body's part is added
      // to that.
      const rcCompactCell& column = open.cells[left + cell % width + (near + cell / width) * open.width];
      for (int span = column.index, end = span + column.count; span < end; ++span) {
        const unsigned floor = open.spans[span].y;
        // For a body from 2 to 10, floors at 2 to 9 are closed. A floor at 10 is the body's own
        // top and stays open.
        if (floor >= lowest->smin && floor < highest->smax) open.areas[span] = RC_NULL_AREA;
      }
    }
  }

  void CutOut(std::span<const Hole> holes, const Extent& volume, rcCompactHeightfield& open) {
    for (const Hole& hole : holes) {
      // Begins one body height below the hole, since nobody fits beneath an obstacle that hangs
      // low: one from 1 to 2 metres also closes a floor at 0 for a height of 1.8.
      rcMarkConvexPolyArea(&context_, &hole.outline[0].x, hole.corners, hole.extent.min.y - settings_.height,
                           hole.extent.max.y, RC_NULL_AREA, open);
    }
    const Extent whole{{box_.min.x, open.bmin[1], box_.min.z}, {box_.max.x, open.bmax[1] + 1, box_.max.z}};
    // For each axis, one slab before the volume and one beyond it. Where the box runs from 0 to 10
    // and the volume starts at 4, the slab from 0 to 4 is closed; where it starts at -5, the slab
    // is turned inside out and skipped.
    for (const auto axis : {&Vector3::x, &Vector3::z}) {
      Extent before = whole, beyond = whole;
      before.max.*axis = volume.min.*axis;
      beyond.min.*axis = volume.max.*axis;
      for (const Extent& outside : {before, beyond}) {
        if (outside.min.*axis < outside.max.*axis)
          rcMarkBoxArea(&context_, &outside.min.x, &outside.max.x, RC_NULL_AREA, open);
      }
    }
  }

  // The library takes away the cells beside an obstacle but not the one across its corner, which a way around
  // the corner would then touch.
  void KeepOffTheRim(int radius, rcCompactHeightfield& open) {
    // A copy, because the erosion overwrites the areas, and both states are needed to tell which
    // cells it took.
    const std::vector<unsigned char> areas(open.areas, open.areas + open.spanCount);
    const unsigned char* const before = areas.data();
    Require(rcErodeWalkableArea(&context_, radius, open));

    for (int cell = 0, cells = open.width * open.height; cell < cells; ++cell) {
      for (int span = open.cells[cell].index, end = span + open.cells[cell].count; span < end; ++span) {
        // Only cells that the erosion has just closed are of interest.
        if (open.areas[span] == before[span]) continue;
        int neighbours[4];
        for (int side = 0; side < 4; ++side) {
          const int layer = rcGetCon(open.spans[span], side);
          // The library's second direction is the world's z, so one step along it is a whole row
          // of cells.
          const int next = cell + rcGetDirOffsetX(side) + rcGetDirOffsetY(side) * open.width;
          neighbours[side] = layer == RC_NOT_CONNECTED ? -1 : open.cells[next].index + layer;
        }
        for (int side = 0; side < 4; ++side) {
          // Goes on only for a side at which there was no ground before. The two neighbours at
          // right angles to that side are closed too; past the end of an obstacle, one of them is
          // the cell across its corner.
          if (neighbours[side] >= 0 && before[neighbours[side]] != RC_NULL_AREA) continue;
          for (const int aside : {neighbours[(side + 1) % 4], neighbours[(side + 3) % 4]}) {
            if (aside >= 0) open.areas[aside] = RC_NULL_AREA;
          }
        }
      }
    }
  }

  TileData WithHeights(rcPolyMesh& polygons, const rcCompactHeightfield& open) {
    // The pointer frees the heights even when a later step throws.
    const std::unique_ptr<rcPolyMeshDetail, void (*)(rcPolyMeshDetail*)> heights(rcAllocPolyMeshDetail(),
                                                                                 rcFreePolyMeshDetail);
    Require(heights &&
            rcBuildPolyMeshDetail(&context_, polygons, open, HeightSpacing, HeightTolerance, *heights));

    // The library takes the ground to be the top of its cell, and lifts the heights by yet another cell.
    const float lowest = polygons.bmin[1] - CellHeight / 2;
    // Both heights belong to the first corner of the first polygon, so their difference is the
    // lift itself, whatever the library adds.
    const float lift = heights->verts[1] - (lowest + polygons.verts[3 * polygons.polys[0] + 1] * CellHeight);
    for (int i = 0; i < heights->nverts; ++i) heights->verts[3 * i + 1] -= lift;
    // Turns the area back into its slot: area 3 gives flag 4, just as in OneSquare.
    for (int i = 0; i < polygons.npolys; ++i) polygons.flags[i] = 1 << (polygons.areas[i] - 1);

    dtNavMeshCreateParams tile{};
    tile.verts = polygons.verts;
    tile.vertCount = polygons.nverts;
    tile.polys = polygons.polys;
    tile.polyFlags = polygons.flags;
    tile.polyAreas = polygons.areas;
    tile.polyCount = polygons.npolys;
    tile.nvp = polygons.nvp;
    tile.detailMeshes = heights->meshes;
    tile.detailVerts = heights->verts;
    tile.detailVertsCount = heights->nverts;
    tile.detailTris = heights->tris;
    tile.detailTriCount = heights->ntris;
    return Pack(tile, lowest, polygons.bmax[1]);
  }

  TileData Pack(dtNavMeshCreateParams& tile, float lowest, float highest) const {
    // The tile's own square without the margin, as the corners are counted in cells from here.
    const Vector3 low{key_.x * TileWidth, lowest, key_.z * TileWidth};
    const Vector3 high{low.x + TileWidth, highest, low.z + TileWidth};
    rcVcopy(tile.bmin, &low.x);
    rcVcopy(tile.bmax, &high.x);
    tile.tileX = key_.x;
    // The library calls the second axis of the ground y.
    tile.tileY = key_.z;
    tile.walkableHeight = settings_.height;
    tile.walkableRadius = settings_.radius;
    tile.walkableClimb = settings_.stepHeight;
    tile.cs = CellWidth;
    tile.ch = CellHeight;

    unsigned char* bytes = nullptr;
    TileData data;
    Require(dtCreateNavMeshData(&tile, &bytes, &data.size));
    // The library allocated the bytes, and from here on the data owns them and frees them through
    // dtFree.
    data.bytes.reset(bytes);
    return data;
  }

  TileKey key_;
  std::span<const Face> faces_;
  const NavMeshBuildSettings& settings_;
  Extent box_;
  // The least y of a walkable face's normal, as the cosine of the steepest slope: 48 degrees give
  // about 0.669.
  float leastNormalY_;
  // False turns off the library's logging and timing.
  rcContext context_{false};
};

}  // namespace

Extent Extent::Of(const NavMeshSource& source) {
  Extent extent;
  for (const Vector3& vertex : source.shape->vertices) extent.Add(source.Place(vertex));
  return extent;
}

// Both ends are tested on their own, since a single point may have to move the two of them.
void Extent::Add(const Vector3& point) {
  if (point.x < min.x) min.x = point.x;
  if (point.y < min.y) min.y = point.y;
  if (point.z < min.z) min.z = point.z;
  if (point.x > max.x) max.x = point.x;
  if (point.y > max.y) max.y = point.y;
  if (point.z > max.z) max.z = point.z;
}

// Where the two do not meet, the least exceeds the greatest: 0 to 2 within 5 to 6 gives 5 to 2.
Extent Extent::Within(const Extent& other) const {
  return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y), std::max(min.z, other.min.z)},
          {std::min(max.x, other.max.x), std::min(max.y, other.max.y), std::min(max.z, other.max.z)}};
}

std::array<Vector3, 8> CornersOf(const types::Bounds& bounds) {
  const Vector3 low = bounds.Min(), high = bounds.Max();
  std::array<Vector3, 8> corners;
  // The bits of the index choose the ends: 1 for x, 2 for y and 4 for z, so corner 5 is high in x
  // and z and low in y.
  for (int i = 0; i < 8; ++i)
    corners[i] = {i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z};
  return corners;
}

void TileData::Free::operator()(unsigned char* bytes) const { dtFree(bytes); }

float TileMargin(const NavMeshBuildSettings& settings) {
  // A radius of 5 cells makes a margin of 8. Whole cells keep the grid in line with the tile's
  // sides.
  return static_cast<float>(Cells(settings.radius, CellWidth) + SpareCells) * CellWidth;
}

Extent TileWithMargin(TileKey key, const NavMeshBuildSettings& settings) {
  const float margin = TileMargin(settings);
  // Unlimited in height, so that faces are chosen by x and z alone.
  return {{key.x * TileWidth - margin, -Extent::Far, key.z * TileWidth - margin},
          {(key.x + 1) * TileWidth + margin, Extent::Far, (key.z + 1) * TileWidth + margin}};
}

TileData BakeTile(TileKey key, std::span<const Face> faces, std::span<const Hole> holes, const Extent& volume,
                  const NavMeshBuildSettings& settings) {
  // Without faces the tile is empty, and the grid would have no heights to span.
  if (faces.empty()) return {};
  TileBaker baker(key, faces, settings);
  // Most of a landscape is bare, and needs no cells.
  const Extent box = TileWithMargin(key, settings);
  // If the volume ends within the tile or its margin, the ground has to be cut there, which only
  // the cells can do.
  const bool liesInside = volume.min.x <= box.min.x && box.max.x <= volume.max.x &&
                          volume.min.z <= box.min.z && box.max.z <= volume.max.z;
  if (liesInside && holes.empty()) {
    if (const std::optional<Slope> ground = baker.BareGround()) return baker.OneSquare(*ground);
  }
  return baker.FromCells(holes, volume);
}

}  // namespace engine::navigation
