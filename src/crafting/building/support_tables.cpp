/*
 * Works out, from fixed tables of cell offsets, which cells could hold up a piece, which cells it
 * could hold up itself, and how rotation places map to yaw angles. The support queries pick a
 * table by section, and by wall axis or stairs direction where that matters, then add its offsets
 * to the piece's own cell. The answers are candidates only: nothing here looks at what stands in a
 * cell. No state is kept between calls.
 */
#include "crafting/building/support_tables.h"

#include <string>

#include "core/values/flags.h"
#include "crafting/building_grid.h"
#include "types/errors.h"
#include "types/numbers.h"

namespace Db::Constructions::ConstructionPlaceUtils {
namespace {

using ::Core::Utils::FlagUtils::Has;
using Place = ConstructionPlace;

// --- what holds a piece, as offsets from its cell

// The walls on the four edges of the tile below, then stairs in the four tiles beside that.
constexpr Place FloorSupportPoints[] = {{0, -2, 3}, {0, -2, -3}, {3, -2, 0}, {-3, -2, 0},
                                        {0, -1, 6}, {0, -1, -6}, {6, -1, 0}, {-6, -1, 0}};
constexpr Place BackFloor{0, 0, -6}, ForwardFloor{0, 0, 6}, LeftFloor{-6, 0, 0}, RightFloor{6, 0, 0};
constexpr Place NeighbouringFloors[] = {BackFloor, ForwardFloor, LeftFloor, RightFloor};
constexpr Place WallXAxisSupport[] = {{3, 0, 0}, {-3, 0, 0}};
constexpr Place WallZAxisSupport[] = {{0, 0, 3}, {0, 0, -3}};
// By rotation place: the flight that leads up to this one.
constexpr Place StairsSupportPoints[] = {{6, -2, 0}, {0, -2, -6}, {-6, -2, 0}, {0, -2, 6}};

// --- what a piece holds

// None of these is a floor's cell, so floors hold up no floors.
constexpr Place GroundedFloor[] = {{0, 0, 2}, {0, 0, -2}, {-2, 0, 0}, {2, 0, 0}};
constexpr Place FloorEdges[] = {{0, 0, 3}, {0, 0, -3}, {3, 0, 0}, {-3, 0, 0}};
// How far from the middle of its floor furniture may stand, in cells.
constexpr int FurnitureReach = 2;

// Of these only the two that lie 3 across the wall are the cells of floors.
constexpr Place ForwardOrBackWall[] = {{0, 2, 1}, {2, 2, 1}, {-2, 2, 1}, {0, 2, -1}, {2, 2, -1}, {-2, 2, -1},
                                       {0, 2, 3}, {2, 2, 3}, {-2, 2, 3}, {0, 2, -3}, {2, 2, -3}, {-2, 2, -3}};
// ForwardOrBackWall with x and z swapped; keep the two in step.
constexpr Place RightOrLeftWall[] = {{1, 2, 0}, {1, 2, 2}, {1, 2, -2}, {-1, 2, 0}, {-1, 2, 2}, {-1, 2, -2},
                                     {3, 2, 0}, {3, 2, 2}, {3, 2, -2}, {-3, 2, 0}, {-3, 2, 2}, {-3, 2, -2}};

// At the top of the stairs: a floor, or the next flight.
constexpr Place FirstRotationStairs[] = {{-6, 1, 0}, {-6, 2, 0}};
constexpr Place SecondRotationStairs[] = {{0, 1, 6}, {0, 2, 6}};
constexpr Place ThirdRotationStairs[] = {{6, 1, 0}, {6, 2, 0}};
constexpr Place FourthRotationStairs[] = {{0, 1, -6}, {0, 2, -6}};
// In the order of StairsSupportPoints, which tells the same link from the other end, so change
// both together. With rotation place 0, stairs at {0, 1, 0} hold a floor at {-6, 2, 0} and a
// flight at {-6, 3, 0}; that flight adds {6, -2, 0} and finds the first one again.
constexpr std::span<const Place> StairsSupportedPoints[] = {FirstRotationStairs, SecondRotationStairs,
                                                            ThirdRotationStairs, FourthRotationStairs};

[[noreturn]] void ThrowNoPillars() { throw types::NotImplementedError("Not implemented exception"); }

// Guards the lookups in the two stairs tables, which have four entries each: -1 or 4 throws here
// instead of reading outside the array.
int StairsDirection(int rotationPlace) {
  if (rotationPlace >= 0 && rotationPlace <= FloorRotationPlaceMax) return rotationPlace;
  const std::string value = std::to_string(rotationPlace);
  throw types::ArgumentOutOfRangeError("rotationPlace", value,
                                       std::string("Stairs have no rotationPlace ").append(value));
}

Place FloorBelow(const Place& place) { return ToClosestFloorPlace(ToVector3(place)); }

Places SupportedByFloor(const Place& floor, ESectionType supported) {
  using enum ESectionType;
  Places points;
  if (floor.y == 0 && Has(supported, Floor)) points.AddOffsets(floor, GroundedFloor);
  // One test for three sections, so the 5 by 5 cells go in once even when all three are asked for.
  // With the 4 before and the 4 after, that makes 33, exactly the room in Places, whose Add throws
  // beyond it.
  if (Has(supported, None) || Has(supported, Pillar) || Has(supported, Stairs)) {
    for (int z = -FurnitureReach; z <= FurnitureReach; ++z) {
      // A floor at {6, 0, 0} gives x from 4 to 8 and z from -2 to 2, at level 1. Cells 3 away are
      // left out, being the edges of the tile.
      for (int x = -FurnitureReach; x <= FurnitureReach; ++x) points.Add(floor + Place{x, 1, z});
    }
  }
  if (Has(supported, Wall)) points.AddOffsets(floor, FloorEdges);
  return points;
}

// In each row of TurningOf, degreesPerPlace times lastPlace + 1 must make 360, as 30 * 12 does, or
// the wrap to 0 in GetRotationFromQuaternion would be wrong.
struct Turning {
  int degreesPerPlace;
  int lastPlace;
};

Turning TurningOf(ESectionType section) {
  switch (section) {
    case ESectionType::None:
      return {Angle30, FurnitureRotationPlaceMax};
    case ESectionType::Floor:
    case ESectionType::Stairs:
      return {Angle90, FloorRotationPlaceMax};
    case ESectionType::Wall:
      return {Angle180, WallRotationPlaceMax};
    case ESectionType::Pillar:
      ThrowNoPillars();
  }
  ThrowUnknownSection("section", section);
}

// Of the rotation place 0.
int FirstYaw(ESectionType section, const Place& place) {
  // A wall on an edge of constant x starts a quarter turn further, so its two places are 90 and
  // 270 degrees, not 0 and 180.
  return section == ESectionType::Wall && IsWallPlaceXAxis(place) ? Angle90 : 0;
}

}  // namespace

bool IsValidPlace(ESectionType sectionType, const Place& place) {
  switch (sectionType) {
    case ESectionType::None:
    case ESectionType::Stairs:
      return IsFurniture(place);
    case ESectionType::Floor:
      return IsFloor(place);
    case ESectionType::Wall:
      return IsWall(place);
    case ESectionType::Pillar:
      ThrowNoPillars();
  }
  ThrowUnknownSection("sectionType", sectionType);
}

Places GetSupportPoints(ESectionType sectionType, const Place& place, int rotationPlace) {
  Places points;
  switch (sectionType) {
    case ESectionType::None:
      points.Add(FloorBelow(place));
      return points;
    case ESectionType::Floor:
      points.AddOffsets(place, FloorSupportPoints);
      // Only at level 0 does a neighbour on the same level count as support; higher up, the eight
      // cells below are all there is.
      if (place.y == 0) points.AddOffsets(place, NeighbouringFloors);
      return points;
    case ESectionType::Wall:
      // The two floors that share the edge: a wall at {3, 0, 0} looks at {6, 0, 0} and {0, 0, 0}.
      points.AddOffsets(place, IsWallPlaceXAxis(place) ? WallXAxisSupport : WallZAxisSupport);
      return points;
    case ESectionType::Stairs:
      // Only stairs read rotationPlace; for the other sections even one out of range has no
      // effect.
      points.Add(place + StairsSupportPoints[StairsDirection(rotationPlace)]);
      points.Add(FloorBelow(place));
      return points;
    case ESectionType::Pillar:
      throw types::NotImplementedError("[ConstructionPlaceUtils] GetSupportPoints: case ESectionType.Pillar");
  }
  ThrowUnknownSection("sectionType", sectionType);
}

Places GetSupportedPointsBySection(ESectionType current, const Place& place, ESectionType supported,
                                   int rotationPlace) {
  Places points;
  switch (current) {
    case ESectionType::None:
    case ESectionType::Pillar:
      return points;
    case ESectionType::Floor:
      return SupportedByFloor(place, supported);
    case ESectionType::Wall:
      // Walls hold nothing but floors. For a wall at {3, 0, 0} the floor cells among the twelve
      // are {6, 2, 0} and {0, 2, 0}.
      if (Has(supported, ESectionType::Floor))
        points.AddOffsets(place, IsWallPlaceXAxis(place) ? RightOrLeftWall : ForwardOrBackWall);
      return points;
    case ESectionType::Stairs:
      points.AddOffsets(place, StairsSupportedPoints[StairsDirection(rotationPlace)]);
      return points;
  }
  ThrowUnknownSection("current", current);
}

Places GetSupportedPointsBySection(ESectionType current, const Place& place, ESectionType supported,
                                   const types::Quaternion& rotation) {
  // The rotation is converted first, so a pillar throws here, while the overload above answers it
  // with no cells.
  return GetSupportedPointsBySection(current, place, supported,
                                     GetRotationFromQuaternion(current, place, rotation));
}

types::Quaternion GetRotationBySection(ESectionType section, const Place& place, int rotationPlace) {
  const int yaw = TurningOf(section).degreesPerPlace * rotationPlace + FirstYaw(section, place);
  return types::Quaternion::FromEuler({0, static_cast<float>(yaw), 0});
}

int GetRotationFromQuaternion(ESectionType section, const Place& place, const types::Quaternion& rotation) {
  const Turning turning = TurningOf(section);
  // Takes off what GetRotationBySection added: 270 degrees on a wall of constant x leaves 180,
  // which is place 1.
  const float yaw = rotation.ToEuler().y - static_cast<float>(FirstYaw(section, place));
  const int rotationPlace = types::RoundToInt(yaw / static_cast<float>(turning.degreesPerPlace));
  // Furniture at 350 degrees gives about 11.67, which rounds to 12 and so means place 0 again.
  return rotationPlace > turning.lastPlace ? 0 : rotationPlace;  // just short of a full turn
}

int RotatePlace(ESectionType section, int rotationPlace, bool toRight) {
  // Furniture turned left from 0 goes to 11. A wall has two places, so it flips whichever way it
  // is turned.
  const int last = TurningOf(section).lastPlace;
  if (toRight) return rotationPlace < last ? rotationPlace + 1 : 0;
  return rotationPlace > 0 ? rotationPlace - 1 : last;
}

}  // namespace Db::Constructions::ConstructionPlaceUtils
