/*
 * Converts between positions in metres and the whole-numbered cells of the building grid, and
 * tells from a cell's numbers what can stand there. On the ground a tile spans six cells: its
 * middle lies on a multiple of six, its edges three cells away. Even levels are for floors and
 * walls, odd ones for furniture. ToClosestPlace chooses the rounding by section, so that a floor
 * lands on a tile's middle while a wall can reach its edges.
 */
#include "crafting/building_grid.h"

#include <cstdlib>

#include "types/errors.h"
#include "types/numbers.h"

namespace Db::Constructions {
namespace {

using types::RoundToInt;
using types::Vector3;

// In cells.
constexpr int TileSize = 6;
constexpr int HalfTile = TileSize / 2;

// A little less than a third and two thirds, so that a point on a border goes to the cell nearer the origin.
constexpr float TilesPerMetre = 0.3333f;
constexpr float HalfTilesPerMetre = 0.6666f;

bool IsTileMiddle(int coordinate) { return coordinate % TileSize == 0; }
// The remainder keeps the sign of the coordinate: -9 % 6 is -3. Without abs, edges on the negative
// side would be missed.
bool IsTileEdge(int coordinate) { return std::abs(coordinate % TileSize) == HalfTile; }

int NearestLevel(const Vector3& position) {
  return RoundToInt(ConstructionPlace::HEIGHT_MULTIPLIER * position.y);
}
// The even level next to it, towards zero.
int FloorLevelOf(int level) { return level / 2 * 2; }
// At 4 metres, 0.3333 * 4 is about 1.33 and rounds to 1, which is cell 6.
int NearestTile(float metres) { return TileSize * RoundToInt(TilesPerMetre * metres); }
// Steps of three cells, so edges are reached as well as middles: at 2 metres, 0.6666 * 2 is about
// 1.33 and rounds to 1, which is cell 3.
int NearestHalfTile(float metres) { return HalfTile * RoundToInt(HalfTilesPerMetre * metres); }
float Snap(float metres, float step) { return step * types::Round(metres / step); }

}  // namespace

// Compared with 0 and not with 1, because an odd level below the ground leaves -1.
bool IsFurniture(const ConstructionPlace& place) { return place.y % 2 != 0; }

bool IsFloor(const ConstructionPlace& place) {
  return !IsFurniture(place) && IsTileMiddle(place.x) && IsTileMiddle(place.z);
}

// A wall has one coordinate on an edge and the other on a middle: (3, 0, 6) and (6, 0, 3) are
// walls, while the corner (3, 0, 3) is none.
bool IsWall(const ConstructionPlace& place) {
  return (IsTileEdge(place.z) && IsTileMiddle(place.x) && !IsFurniture(place)) || IsWallPlaceXAxis(place);
}

bool IsWallPlaceXAxis(const ConstructionPlace& place) { return IsTileEdge(place.x) && IsTileMiddle(place.z); }

inline namespace ConstructionPlaceVectorExtensions {

// An odd level is lowered to the even one next to it, so furniture on level 3 gets the height of
// level 2. The way back from the position therefore cannot tell the two levels apart.
Vector3 ToVector3(const ConstructionPlace& place) {
  return {ConstructionPlace::WIDTH * static_cast<float>(place.x),
          ConstructionPlace::HEIGHT * static_cast<float>(FloorLevelOf(place.y)),
          ConstructionPlace::LENGTH * static_cast<float>(place.z)};
}

// Carries the cell numbers over as they are, without turning them into metres as ToVector3 does.
Vector3 AsVector3(const ConstructionPlace& place) {
  return {static_cast<float>(place.x), static_cast<float>(place.y), static_cast<float>(place.z)};
}

ConstructionPlace AsPlace(const Vector3& vector) {
  return {types::Truncate(vector.x), types::Truncate(vector.y), types::Truncate(vector.z)};
}

// Goes to the nearest grid point on all three axes, which may lie above the position as well as
// below it.
Vector3 Floor(const Vector3& position) {
  return {Snap(position.x, ConstructionPlace::WIDTH), Snap(position.y, ConstructionPlace::HEIGHT),
          Snap(position.z, ConstructionPlace::LENGTH)};
}

// One level above what Floor gives, even for a position that lies exactly on the grid.
Vector3 Ceil(const Vector3& position) { return Floor(position) + Vector3{0, ConstructionPlace::HEIGHT, 0}; }

ConstructionPlace ToClosestPlace(const Vector3& position, ESectionType sectionType) {
  switch (sectionType) {
    case ESectionType::None:
    case ESectionType::Pillar:
      return ToClosestNonePlace(position);
    case ESectionType::Floor:
      return ToClosestFloorPlace(position);
    case ESectionType::Wall:
      return ToClosestWallPlace(position);
    case ESectionType::Stairs:
      return ToClosestStairsPlace(position);
  }
  ThrowUnknownSection("constructionType", sectionType);
}

// Rounds to single cells with no regard to tiles. The added HEIGHT raises the result by one level:
// at y = 0 it gives level 1, an odd one, where furniture stands.
ConstructionPlace ToClosestNonePlace(const Vector3& position) {
  return {RoundToInt(position.x / ConstructionPlace::WIDTH),
          RoundToInt((position.y + ConstructionPlace::HEIGHT) / ConstructionPlace::HEIGHT),
          RoundToInt(position.z / ConstructionPlace::LENGTH)};
}

// The result always passes IsFloor: both ground coordinates are multiples of six and the level is
// even.
ConstructionPlace ToClosestFloorPlace(const Vector3& position) {
  return {NearestTile(position.x), FloorLevelOf(NearestLevel(position)), NearestTile(position.z)};
}

// The nearest half tile may also be a middle or a corner: the origin gives (0, 0, 0), which is a
// floor's cell. Test the result with IsWall where it matters.
ConstructionPlace ToClosestWallPlace(const Vector3& position) {
  return {NearestHalfTile(position.x), FloorLevelOf(NearestLevel(position)), NearestHalfTile(position.z)};
}

// The cell of the floor raised by one, so stairs have an odd level and count as furniture, leaving
// the floor's own cell free.
ConstructionPlace ToClosestStairsPlace(const Vector3& position) {
  return {NearestTile(position.x), FloorLevelOf(NearestLevel(position)) + 1, NearestTile(position.z)};
}

}  // namespace ConstructionPlaceVectorExtensions

// Does not return. ToClosestPlace depends on this, as it has no result to give after its switch.
void ThrowUnknownSection(const char* parameter, ESectionType sectionType) {
  const std::string value = types::EnumName(sectionType);
  throw types::ArgumentOutOfRangeError(parameter, value,
                                       std::string(parameter).append(" is no section type: ").append(value));
}

}  // namespace Db::Constructions
