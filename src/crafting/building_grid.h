#pragma once

#include "core/db/items/constructions.h"
#include "core/values/construction_place.h"
#include "types/maths.h"

// The building grid. A floor's cell is the middle of a tile of 6 by 6 cells, and walls stand on the edges of
// tiles. Both have the even levels; furniture and stairs have the odd ones, and stand on the level below.
// Positions are in the building's own space.
namespace Db::Constructions {

constexpr int SqrMagnitude(const ConstructionPlace& place) {
  return place.x * place.x + place.y * place.y + place.z * place.z;
}

bool IsFurniture(const ConstructionPlace& place);
bool IsFloor(const ConstructionPlace& place);
bool IsWall(const ConstructionPlace& place);
// On an edge of constant x, at whatever level.
bool IsWallPlaceXAxis(const ConstructionPlace& place);

inline namespace ConstructionPlaceVectorExtensions {

// Where a piece in that cell stands.
types::Vector3 ToVector3(const ConstructionPlace& place);

// These two take the numbers as they are, unscaled.
types::Vector3 AsVector3(const ConstructionPlace& place);
ConstructionPlace AsPlace(const types::Vector3& vector);

// The nearest corner of a cell, and the one a level above it.
types::Vector3 Floor(const types::Vector3& position);
types::Vector3 Ceil(const types::Vector3& position);

// Not always a cell that is valid for the section: a wall may come to lie on a corner, or in a tile's middle.
ConstructionPlace ToClosestPlace(const types::Vector3& position, ESectionType sectionType);
ConstructionPlace ToClosestNonePlace(const types::Vector3& position);
ConstructionPlace ToClosestFloorPlace(const types::Vector3& position);
ConstructionPlace ToClosestWallPlace(const types::Vector3& position);
ConstructionPlace ToClosestStairsPlace(const types::Vector3& position);

}  // namespace ConstructionPlaceVectorExtensions

// For the end of a switch: an ArgumentOutOfRangeError that names the parameter.
[[noreturn]] void ThrowUnknownSection(const char* parameter, ESectionType sectionType);

}  // namespace Db::Constructions
