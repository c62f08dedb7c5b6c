/*
 * Keeps a walkable mesh in square tiles, rebakes those that a change touches, and answers
 * nearest-place, path, ray and slide questions on it. SetSources compares the new list with the
 * last and marks tiles through Outdate; Bake then gathers faces for the marked tiles and swaps
 * them in the library's mesh. Until Bake runs, searches still answer from the old tiles. The areas
 * of a search become polygon flags through the slots that SlotOf gives out. Searches share the
 * buffer corridor_ and the library's nodes, so two must not run at once.
 */
#include "engine/navigation/tiled_mesh.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <new>
#include <tuple>

#include "types/errors.h"
#include "types/log.h"
#include "types/text.h"

namespace engine::navigation {
namespace {

using types::Vector3;

// Together they take the 22 bits that the library has for them. The tiles cover half a kilometre square.
constexpr int MostTiles = 4096;
constexpr int MostPolygonsInTile = 1024;
// A search that runs out of nodes stops short of its goal; FindPath then leads to the best place
// it reached.
constexpr int MostSearchNodes = 8192;
constexpr std::size_t AreaSlots = 16;

// A target counts as reached from so far aside, in metres: the mesh keeps its distance from walls.
constexpr float ArrivalReach = 0.75f;
// Places at less than this above each other lie on the same floor.
constexpr float SameFloor = 0.6f;
// The library finds polygons by their corners, which uneven ground between them may lie above or below.
constexpr float Unevenness = 2;
constexpr float FirstSearchRadius = 0.5f;
constexpr std::size_t UsualCorners = 32;

// Rounds down, not towards zero: with tiles of 8 m, x = -3 gives tile -1, where a bare cast would
// give 0 and merge the tiles on both sides of the origin.
int TileAt(float coordinate) { return static_cast<int>(std::floor(coordinate / TileWidth)); }

float SquaredGap(const Vector3& one, const Vector3& other) {
  const float x = one.x - other.x, y = one.y - other.y, z = one.z - other.z;
  return x * x + y * y + z * z;
}

float GapAside(const Vector3& one, const Vector3& other) {
  return std::hypot(one.x - other.x, one.z - other.z);
}

// A strict order over exact values, so a source that moved by the least amount counts as another
// one. Shapes compare by which mesh they point to, not by their triangles.
bool ComesBefore(const NavMeshSource& one, const NavMeshSource& other) {
  for (const auto vector :
       {&NavMeshSource::origin, &NavMeshSource::right, &NavMeshSource::up, &NavMeshSource::forward}) {
    const Vector3 &left = one.*vector, &right = other.*vector;
    if (left.x != right.x) return left.x < right.x;
    if (left.y != right.y) return left.y < right.y;
    if (left.z != right.z) return left.z < right.z;
  }
  return std::tie(one.area, one.shape) < std::tie(other.area, other.shape);
}

struct TileInput {
  TileKey key;
  Extent box;
  std::vector<Face> faces;
};

void HandOutFaces(const NavMeshSource& source, int areaSlot, int body, std::span<TileInput* const> tiles) {
  // A mirroring placement turns triangles inside out. With right = (-1, 0, 0) and the other axes
  // plain, the product is -1, and the corners are then taken as 2, 1, 0 so that the face stays
  // clockwise from its front.
  const bool isMirrored = Dot(Cross(source.right, source.up), source.forward) < 0;
  const Mesh& shape = *source.shape;
  for (std::size_t first = 0; first + 2 < shape.triangles.size(); first += 3) {
    Face face{.corners = {}, .areaSlot = areaSlot, .body = body};
    Extent extent;
    for (int i = 0; i < 3; ++i) {
      face.corners[i] = source.Place(shape.vertices[shape.triangles[first + (isMirrored ? 2 - i : i)]]);
      extent.Add(face.corners[i]);
    }
    for (TileInput* tile : tiles) {
      // A face across a border goes to each tile whose box it meets, since a tile is baked from
      // its own list alone.
      if (extent.Meets(tile->box)) tile->faces.push_back(face);
    }
  }
}

constexpr auto AnyPolygon = [](dtPolyRef) { return true; };

// The library hands over polygons in batches and Nearest asks again with larger boxes, so the best
// find is kept from one call to the next. Of equally near polygons the first one stays.
template <class Takes>
struct NearestPolygon final : dtPolyQuery {
  NearestPolygon(const dtNavMeshQuery& query, const Vector3& point, Takes takes)
      : query(query), point(point), takes(takes) {}

  void process(const dtMeshTile*, dtPoly**, dtPolyRef* polygons, int count) override {
    for (int i = 0; i < count; ++i) {
      if (!takes(polygons[i])) continue;
      Vector3 closest;
      query.closestPointOnPoly(polygons[i], &point.x, &closest.x, nullptr);
      const float gap = SquaredGap(closest, point);
      if (gap >= squaredGap) continue;
      squaredGap = gap;
      polygon = polygons[i];
      position = closest;
    }
  }

  const dtNavMeshQuery& query;
  Vector3 point;
  Takes takes;
  float squaredGap = Extent::Far;
  dtPolyRef polygon = 0;
  Vector3 position;
};

}  // namespace

TiledMesh::TiledMesh(const NavMeshBuildSettings& settings, const Extent& volume)
    : settings_(settings), volume_(volume) {
  // The grid starts at the world's origin, so that the library's tile coordinates are the same
  // numbers as those of TileAt and TileKey.
  const dtNavMeshParams grid{{0, 0, 0}, TileWidth, TileWidth, MostTiles, MostPolygonsInTile};
  if (dtStatusFailed(mesh_.init(&grid)) || dtStatusFailed(query_.init(&mesh_, MostSearchNodes)))
    throw std::bad_alloc();
}

// --- baking

void TiledMesh::SetSources(std::vector<NavMeshSource> sources) {
  std::vector<Piece> pieces;
  Extent filled;
  for (NavMeshSource& source : sources) {
    const Extent extent = Extent::Of(source);
    if (!extent.Meets(volume_)) continue;
    // Called for its effect: it claims a slot for the area, and one area too many throws here,
    // before the pieces or the outdated tiles have changed.
    SlotOf(source.area);
    filled.Add(extent.min);
    filled.Add(extent.max);
    pieces.push_back({std::move(source), extent});
  }
  const auto byPlace = [](const Piece& one, const Piece& other) {
    return ComesBefore(one.source, other.source);
  };
  std::sort(pieces.begin(), pieces.end(), byPlace);

  std::vector<Piece> changed;
  // Gives what stands in just one of the lists. From A, B to B, C it is A and C, and the tiles
  // that only B touches stay as they are. A source that moved appears twice, so both its old and
  // its new place are baked again.
  std::set_symmetric_difference(pieces_.begin(), pieces_.end(), pieces.begin(), pieces.end(),
                                std::back_inserter(changed), byPlace);
  for (const Piece& piece : changed) Outdate(piece.extent);
  pieces_ = std::move(pieces);
  filled_ = filled.Within(volume_);
}

int TiledMesh::SlotOf(int area) {
  // The mask keeps the index within the number of areas. Slots are not given back, because tiles
  // that are not rebaked still carry the flags of the slots they were baked with.
  const int index = area & (NavMeshAreas::Count - 1);
  const auto slot = std::ranges::find(areaOfSlot_, index) - areaOfSlot_.begin();
  if (slot == AreaSlots)
    throw types::InvalidOperationError(types::Format("A navigation mesh can have {0} areas", int{AreaSlots}));
  if (slot == std::ssize(areaOfSlot_)) areaOfSlot_.push_back(index);
  return static_cast<int>(slot);
}

void TiledMesh::Outdate(const Extent& changed) {
  const float margin = TileMargin(settings_);
  // Something beside a tile can still bear on it, so neighbours within the margin are marked too.
  // Cutting to the volume then keeps the loops below finite, however large the change.
  const Extent reach = changed.Grown({margin, settings_.height, margin});
  if (!reach.Meets(volume_)) return;
  const Extent inside = reach.Within(volume_);
  for (int x = TileAt(inside.min.x), lastX = TileAt(inside.max.x); x <= lastX; ++x) {
    for (int z = TileAt(inside.min.z), lastZ = TileAt(inside.max.z); z <= lastZ; ++z)
      outdated_.insert({x, z});
  }
}

int TiledMesh::Bake(std::span<const Hole> holes) {
  // Both hold polygon references, which go stale when their tile is replaced.
  islands_.clear();
  lastShore_.reset();
  std::vector<TileInput> tiles;
  // The set yields its keys by x, then z; the search by halves below relies on that order. Taking
  // the set out also leaves nothing marked.
  for (const TileKey key : std::exchange(outdated_, {}))
    tiles.push_back({key, TileWithMargin(key, settings_), {}});

  std::vector<TileInput*> touched;
  for (const Piece& piece : pieces_) {
    touched.clear();
    // The tiles come by x.
    auto tile = std::partition_point(tiles.begin(), tiles.end(), [&](const TileInput& input) {
      return input.box.max.x < piece.extent.min.x;
    });
    // All boxes are equally wide, so their sides rise with x and the loop can stop at the first
    // tile beyond the piece. Only Meets looks at z.
    for (; tile != tiles.end() && tile->box.min.x <= piece.extent.max.x; ++tile) {
      if (piece.extent.Meets(tile->box)) touched.push_back(&*tile);
    }
    // The place in the list plus one, as 0 stands for a surface. This needs the piece by
    // reference, not a copy. Pieces are handed out one after another, which keeps the faces of a
    // body together in every tile.
    const int body = piece.source.isSolid ? static_cast<int>(&piece - pieces_.data()) + 1 : 0;
    if (!touched.empty()) HandOutFaces(piece.source, SlotOf(piece.source.area), body, touched);
  }

  std::vector<Hole> tileHoles;
  for (const TileInput& tile : tiles) {
    // The tile's box spans all heights; cut to the surroundings of the volume, it leaves out holes
    // far above or below.
    const Extent box = tile.box.Within(volume_.Grown({TileWidth, settings_.height, TileWidth}));
    tileHoles.clear();
    for (const Hole& hole : holes) {
      if (hole.extent.Meets(box)) tileHoles.push_back(hole);
    }
    // The library takes no second tile at the same place, so the old one goes first, even if
    // baking its successor fails.
    if (const dtTileRef old = mesh_.getTileRefAt(tile.key.x, tile.key.z, 0))
      mesh_.removeTile(old, nullptr, nullptr);
    try {
      Add(BakeTile(tile.key, tile.faces, tileHoles, volume_, settings_));
    } catch (const types::InvalidOperationError&) {
      types::Log::CurrentException();
    }
  }
  return static_cast<int>(tiles.size());
}

void TiledMesh::Add(TileData data) {
  if (!data.bytes) return;
  const auto* header = reinterpret_cast<const dtMeshHeader*>(data.bytes.get());
  // A polygon's number has ten bits in a reference, so more than 1024 cannot be told apart.
  if (header->polyCount > MostPolygonsInTile ||
      dtStatusFailed(mesh_.addTile(data.bytes.get(), data.size, DT_TILE_FREE_DATA, 0, nullptr))) {
    throw types::InvalidOperationError(types::Format(
        "The navigation mesh has no room for the ground at x {0}, z {1}", header->bmin[0], header->bmin[2]));
  }
  // Only after success does the mesh own the bytes and free them with the tile; until then a throw
  // frees them here.
  static_cast<void>(data.bytes.release());
}

// --- searching

dtQueryFilter TiledMesh::FilterFor(int areaMask) const {
  dtQueryFilter filter;
  // A filter as the library makes it lets all flags pass.
  if (areaMask == NavMeshAreas::All) return filter;
  unsigned short flags = 0;
  for (std::size_t slot = 0; slot < areaOfSlot_.size(); ++slot) {
    // If slots 0 and 1 hold areas 0 and 3, a mask of area 3 alone gives flags 2. Areas without a
    // slot add nothing, and flags of 0 match no polygon.
    if (areaMask & NavMeshAreas::Mask(areaOfSlot_[slot])) flags |= 1 << slot;
  }
  filter.setIncludeFlags(flags);
  return filter;
}

// In ever larger boxes, until one holds all that could be nearer than what it has.
template <class Takes>
std::optional<MeshPlace> TiledMesh::Nearest(const Vector3& point, float maxDistance,
                                            const dtQueryFilter& filter, const Extent& region, Takes takes) {
  // Written this way round, the test also turns away a distance that is not a number. One infinite
  // or undefined coordinate spoils the sum, so a single check covers all three.
  if (pieces_.empty() || !(maxDistance >= 0) || !std::isfinite(point.x + point.y + point.z))
    return std::nullopt;
  NearestPolygon nearest(query_, point, takes);
  // With a distance of 10 the radii are 0.5, 2, 8 and 10. An infinite distance ends as well, once
  // the radius overflows to infinity.
  for (float radius = std::min(FirstSearchRadius, maxDistance);; radius = std::min(4 * radius, maxDistance)) {
    const Extent box{{point.x - radius, point.y - radius - Unevenness, point.z - radius},
                     {point.x + radius, point.y + radius + Unevenness, point.z + radius}};
    if (box.Meets(region)) {
      // A small box costs nothing where it reaches beyond the mesh.
      const Extent searched = radius < TileWidth ? box : box.Within(region.Grown(Vector3::One));
      // Cutting large boxes to the region keeps these finite; the middle of an infinite box would
      // not be a number.
      const Vector3 middle = (searched.min + searched.max) / 2, half = searched.max - middle;
      query_.queryPolygons(&middle.x, &half.x, &filter, &nearest);
    }
    // Beyond the box everything is farther than the radius, but its corners reach farther still:
    // at radius 0.5, a find 0.65 away may be beaten by one at 0.55 just outside. The polygon is
    // tested too, because at an infinite radius the starting gap would pass.
    if (nearest.polygon && nearest.squaredGap <= radius * radius)
      return MeshPlace{this, nearest.polygon, nearest.position};
    if (radius == maxDistance) return std::nullopt;
  }
}

std::optional<MeshPlace> TiledMesh::Nearest(const Vector3& point, float maxDistance, int areaMask) {
  return Nearest(point, maxDistance, FilterFor(areaMask), filled_, AnyPolygon);
}

const Islands& TiledMesh::IslandsFor(const dtQueryFilter& filter) {
  const auto found = std::ranges::find(islands_, filter.getIncludeFlags(), &Islands::flags);
  // The reference holds until islands for other flags are added, which may move the list, or until
  // the next bake.
  return found != islands_.end() ? *found : islands_.emplace_back(mesh_, filter.getIncludeFlags());
}

// A search for a goal on another island would go through all of this one before it gave up.
MeshPlace TiledMesh::NearestOnIsland(const MeshPlace& from, const MeshPlace& goal,
                                     const dtQueryFilter& filter) {
  const Islands& islands = IslandsFor(filter);
  const int island = islands.Of(from.polygon);
  if (islands.Of(goal.polygon) == island) return goal;
  // The start is not compared, only its island, so a whole crowd on one island shares the answer
  // for a goal.
  if (!lastShore_ || lastShore_->flags != islands.flags() || lastShore_->island != island ||
      lastShore_->beyond != goal.position) {
    const auto isOnIsland = [&](dtPolyRef polygon) { return islands.Of(polygon) == island; };
    lastShore_ = Shore{
        islands.flags(), island, goal.position,
        Nearest(goal.position, Extent::Far, filter, islands.ExtentOf(island), isOnIsland).value_or(from)};
  }
  return lastShore_->place;
}

// Brings the target onto the mesh, then onto the island of the start, and tries a straight line
// before a full search. The path always gets at least one corner.
void TiledMesh::FindPath(const MeshPlace& from, const Vector3& target, int areaMask, NavMeshPath& path) {
  const dtQueryFilter filter = FilterFor(areaMask);
  MeshPlace end =
      NearestOnIsland(from, Nearest(target, Extent::Far, filter, filled_, AnyPolygon).value_or(from), filter);
  path.corners.reserve(UsualCorners);

  // The search goes by the middles of polygons' sides, and would bend a way across open ground.
  if (LeadsStraightTo(from, end.position, filter)) {
    path.corners.assign({from.position, end.position});
  } else {
    int length = 0, corners = 0;
    query_.findPath(from.polygon, end.polygon, &from.position.x, &end.position.x, &filter, corridor_, &length,
                    LongestCorridor);
    // The corridor holds 512 polygons and the nodes are limited, so the search may end elsewhere.
    // Its closed list still tells what it reached; the nearest of that to the goal becomes the
    // end. No other path search may come between, as it would overwrite the nodes.
    if (length == 0 || corridor_[length - 1] != end.polygon) {
      // The way is too long for one search.
      const auto isReached = [&](dtPolyRef polygon) { return query_.isInClosedList(polygon); };
      const std::optional<MeshPlace> reached = Nearest(end.position, Extent::Far, filter, filled_, isReached);
      if (reached) query_.getPathFromDijkstraSearch(reached->polygon, corridor_, &length, LongestCorridor);
      end = reached.value_or(from);
    }
    query_.findStraightPath(&from.position.x, &end.position.x, corridor_, length, &corners_[0].x, nullptr,
                            nullptr, &corners, LongestCorridor);
    path.corners.assign(corners_, corners_ + corners);
    // Keeps the path from being empty, which the call of back() below relies on.
    if (corners == 0) path.corners.push_back(from.position);
  }

  const Vector3& last = path.corners.back();
  // Measured against the target as asked for, not the end that was put on the mesh. A last corner
  // 0.6 m aside can be complete, one 1 m aside is partial.
  path.status = GapAside(last, target) <= ArrivalReach && std::abs(last.y - target.y) <= settings_.height
                    ? NavMeshPathStatus::Complete
                    : NavMeshPathStatus::Partial;
}

bool TiledMesh::LeadsStraightTo(const MeshPlace& from, const Vector3& target, int areaMask) {
  return LeadsStraightTo(from, target, FilterFor(areaMask));
}

bool TiledMesh::LeadsStraightTo(const MeshPlace& from, const Vector3& target, const dtQueryFilter& filter) {
  float share = 0;
  Vector3 normal, arrival;
  int length = 0;
  query_.raycast(from.polygon, &from.position.x, &target.x, &filter, &share, &normal.x, corridor_, &length,
                 LongestCorridor);
  // The library gives a share below 1 where a wall stops the ray, and a huge one when it gets
  // through. The starting 0 makes a failed call count as blocked.
  if (share < 1 || length == 0) return false;
  // The ray knows no heights.
  query_.closestPointOnPoly(corridor_[length - 1], &target.x, &arrival.x, nullptr);
  // Under a bridge 3 m above the target, the squared gap would be 9 against a limit of 0.36: the
  // ray came through, but on another floor.
  return SquaredGap(arrival, target) < SameFloor * SameFloor;
}

MeshPlace TiledMesh::Slide(const MeshPlace& from, const Vector3& target, int areaMask) {
  const dtQueryFilter filter = FilterFor(areaMask);
  Vector3 end;
  int length = 0;
  query_.moveAlongSurface(from.polygon, &from.position.x, &target.x, &filter, &end.x, corridor_, &length,
                          LongestCorridor);
  if (length == 0) return from;
  MeshPlace place{this, corridor_[length - 1], {}};
  // The library moves the point without fitting its height to the ground, so it is set onto the
  // last polygon visited.
  query_.closestPointOnPoly(place.polygon, &end.x, &place.position.x, nullptr);
  return place;
}

Vector3 TiledMesh::NearestRim(const MeshPlace& from, int areaMask) {
  const dtQueryFilter filter = FilterFor(areaMask);
  float distance = 0;
  Vector3 rim = from.position, normal;
  // The diagonal of the filled box is as far as two places in it can lie apart, so it serves as
  // the radius. If no rim is found, the start itself is returned.
  query_.findDistanceToWall(from.polygon, &from.position.x, Distance(filled_.min, filled_.max), &filter,
                            &distance, &rim.x, &normal.x);
  return rim;
}

}  // namespace engine::navigation
