/*
 * Measures the gap between a capsule and another capsule, a box or a triangle, and tells whether
 * two pieces reach into each other. GapBetween finds the nearest points of the capsule's line and
 * the piece, then takes the radius off their distance; where the line runs through a box or
 * triangle, it picks a way out instead. Overlap for a capsule goes by that width, while a box
 * against a box or triangle compares shadows. The functions share no state.
 */
#include "engine/physics/geometry.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace engine::geometry {
namespace {

// Metres. Nearer points give no direction.
constexpr float Coinciding = 1e-5f;
constexpr float LeastOverlap = 0.001f;

struct NearestPoints {
  btVector3 onAxis;
  btVector3 onPiece;

  float SquaredDistance() const { return onAxis.distance2(onPiece); }
};

NearestPoints NearestToLine(const Capsule& capsule, const btVector3& from, const btVector3& to) {
  const btVector3 axis = capsule.to - capsule.from, line = to - from, apart = capsule.from - from;
  // A sphere, a line without length and parallel lines give a whole of 0; the share is then 0
  // instead of a division by zero.
  const auto share = [](float part, float whole) { return whole > 0 ? types::Clamp01(part / whole) : 0; };
  const float axisAxis = axis.length2(), lineLine = line.length2(), axisLine = axis.dot(line);
  const float axisApart = axis.dot(apart), lineApart = line.dot(apart);
  // For parallel lines any guess will do: the two steps after it find the nearest points from there.
  const float guess =
      share(axisLine * lineApart - lineLine * axisApart, axisAxis * lineLine - axisLine * axisLine);
  // Each step goes from the point found last to the nearest one on the other line, so alongAxis
  // has to come from the clamped alongLine.
  const float alongLine = share(axisLine * guess + lineApart, lineLine);
  const float alongAxis = share(axisLine * alongLine - axisApart, axisAxis);
  return {capsule.from + axis * alongAxis, from + line * alongLine};
}

// The normal runs from the piece to the capsule's line. Dividing by a tiny distance would give
// only rounding, so there the caller's normal is used.
Gap GapAt(const NearestPoints& nearest, float radius, const btVector3& whereCoinciding) {
  const btVector3 between = nearest.onAxis - nearest.onPiece;
  const float distance = between.length();
  return {distance - radius, nearest.onPiece, distance > Coinciding ? between / distance : whereCoinciding};
}

btVector3 Within(const btVector3& halfExtents, btVector3 point) {
  point.setMax(-halfExtents);
  point.setMin(halfExtents);
  return point;
}

// The point of a line that is nearest to a box around the origin. How fast the squared distance grows along
// the line never falls, and is linear between the places where the line crosses the plane of a face.
btVector3 NearestToBox(const btVector3& from, const btVector3& to, const btVector3& halfExtents) {
  const btVector3 line = to - from;
  struct Sample {
    float along;
    float growth;
  };
  const auto sample = [&](float along) {
    const btVector3 point = from + line * along;
    // Half the slope of the squared distance: negative while the point still nears the box, 0
    // inside it.
    return Sample{along, line.dot(point - Within(halfExtents, point))};
  };
  Sample low = sample(0);
  if (low.growth >= 0) return from;
  Sample high = sample(1);
  if (high.growth <= 0) return to;
  // Narrows the stretch until no face is crossed between low, which still nears the box, and high,
  // which does not. With half extents of 1 and a line from x = -3 to 3, growth runs from -12 to
  // 12; the face at -1 is crossed at 1/3 with growth 0 and becomes high, so the one at 2/3 is
  // skipped.
  for (int axis = 0; axis < 3; ++axis) {
    if (line[axis] == 0) continue;
    for (const float face : {-halfExtents[axis], halfExtents[axis]}) {
      const float along = (face - from[axis]) / line[axis];
      if (along <= low.along || along >= high.along) continue;
      const Sample between = sample(along);
      (between.growth < 0 ? low : high) = between;
    }
  }
  // Where the growth reaches 0. Low is below 0 and high is not, so the divisor cannot be 0. In the
  // example: 1/3 * -12 / (-12 - 0) = 1/3.
  return from + line * (low.along + (high.along - low.along) * low.growth / (low.growth - high.growth));
}

// For a line that runs through the box: out by the face that is nearest to leave behind.
Gap WayOut(const btVector3& from, const btVector3& to, const btVector3& halfExtents,
           const btVector3& inside) {
  Gap out{-std::numeric_limits<float>::infinity(), inside, {0, 1, 0}};
  // Up comes first and a later face has to be strictly better, so a tie with the top goes upwards.
  for (const int axis : {1, 0, 2}) {
    for (const float side : {1.0f, -1.0f}) {
      // Counts from the end that lies deepest behind the face, so that a move by this much brings
      // the whole line out. Ends at heights 0.8 and 2 with the top at 1 give -0.2.
      const float width = std::min(side * from[axis], side * to[axis]) - halfExtents[axis];
      if (width <= out.width) continue;
      out = {width, inside, {0, 0, 0}};
      out.point[axis] = side * halfExtents[axis];
      out.normal[axis] = side;
    }
  }
  return out;
}

bool Covers(const Triangle& triangle, const btVector3& front, const btVector3& point) {
  const auto& [a, b, c] = triangle.corners;
  return front.dot((b - a).cross(point - a)) >= 0 && front.dot((c - b).cross(point - b)) >= 0 &&
         front.dot((a - c).cross(point - c)) >= 0;
}

// --- pieces with flat faces are apart when their shadows on the normal of a face, or of two edges, are

struct Shadow {
  float low;
  float high;
};

Shadow ShadowOn(const btVector3& axis, const Box& box) {
  const float middle = axis.dot(box.pose.getOrigin());
  // The product gives the axis in the box's own frame, where the half extents apply. An axis
  // longer than 1 lengthens the shadow as much.
  const float half = (axis * box.pose.getBasis()).absolute().dot(box.halfExtents);
  return {middle - half, middle + half};
}

Shadow ShadowOn(const btVector3& axis, const Triangle& triangle) {
  const auto& [a, b, c] = triangle.corners;
  const auto [low, high] = std::minmax({axis.dot(a), axis.dot(b), axis.dot(c)});
  return {low, high};
}

std::array<btVector3, 3> Edges(const Box& box) {
  const btMatrix3x3& turned = box.pose.getBasis();
  return {turned.getColumn(0), turned.getColumn(1), turned.getColumn(2)};
}

std::array<btVector3, 3> Edges(const Triangle& triangle) {
  const auto& [a, b, c] = triangle.corners;
  return {b - a, c - b, a - c};
}

template <class Piece>
bool ShadowsOverlap(const Box& box, const Piece& piece) {
  const auto partedAcross = [&](const btVector3& edge, const btVector3& otherEdge) {
    const btVector3 axis = edge.cross(otherEdge);
    const float length = axis.length();
    // Parallel edges span no axis, so they cannot show that the pieces are apart.
    if (length < Coinciding) return false;
    const Shadow one = ShadowOn(axis, box), other = ShadowOn(axis, piece);
    // Shadows grow with the length of the axis, so the limit does too. At length 1, shadows from 0
    // to 2 and from 1.9995 to 4 share 0.0005 and count as apart.
    return std::min(one.high - other.low, other.high - one.low) <= LeastOverlap * length;
  };
  const auto own = Edges(box), others = Edges(piece);
  // Two neighbouring edges give the normal of a face: for a box its three directions in turn, for
  // a triangle the same one each time.
  for (int i = 0; i < 3; ++i) {
    if (partedAcross(own[i], own[(i + 1) % 3]) || partedAcross(others[i], others[(i + 1) % 3])) return false;
  }
  // Pieces that pass each other edge to edge can be apart although their shadows overlap on the
  // normal of every face.
  for (const btVector3& edge : own) {
    for (const btVector3& other : others) {
      if (partedAcross(edge, other)) return false;
    }
  }
  return true;
}

}  // namespace

Gap GapBetween(const Capsule& capsule, const Capsule& piece) {
  Gap gap = GapAt(NearestToLine(capsule, piece.from, piece.to), capsule.radius + piece.radius, {1, 0, 0});
  gap.point += gap.normal * piece.radius;
  return gap;
}

Gap GapBetween(const Capsule& capsule, const Box& piece) {
  const btVector3 from = piece.pose.invXform(capsule.from), to = piece.pose.invXform(capsule.to);
  const btVector3 onAxis = NearestToBox(from, to, piece.halfExtents);
  const NearestPoints nearest{onAxis, Within(piece.halfExtents, onAxis)};
  const Gap local = nearest.SquaredDistance() > Coinciding * Coinciding
                        ? GapAt(nearest, 0, {0, 1, 0})
                        : WayOut(from, to, piece.halfExtents, onAxis);
  return {local.width - capsule.radius, piece.pose * local.point, piece.pose.getBasis() * local.normal};
}

Gap GapBetween(const Capsule& capsule, const Triangle& piece) {
  const auto& [a, b, c] = piece.corners;
  btVector3 front = (b - a).cross(c - a);
  // A triangle without area has no normal, so only its edges count, with up to fall back on.
  if (front.length2() > 0) {
    front.normalize();
    const float first = front.dot(capsule.from - a), second = front.dot(capsule.to - a);
    if (first * second > 0) {
      // The nearer end is enough: over the triangle the line sinks towards it, so if that end lies
      // outside, the nearest point is on an edge.
      const bool firstIsNearer = std::abs(first) <= std::abs(second);
      const float height = firstIsNearer ? first : second;
      const btVector3 below = (firstIsNearer ? capsule.from : capsule.to) - front * height;
      if (Covers(piece, front, below))
        return {std::abs(height) - capsule.radius, below, height > 0 ? front : -front};
    } else {
      // Equal heights here mean a line within the plane, where the division would be 0 / 0.
      // Heights of 1 and -0.5 are pierced at 1 / 1.5, two thirds along.
      const btVector3 pierced = capsule.from.lerp(capsule.to, first == second ? 0 : first / (first - second));
      // Goes by the end farthest behind: for heights of 1 and -0.5 and a radius of 0.3 the width
      // is -0.8, and a move of 0.8 along front lifts that end to 0.3, just touching.
      if (Covers(piece, front, pierced)) return {std::min(first, second) - capsule.radius, pierced, front};
    }
  } else {
    front = {0, 1, 0};
  }
  NearestPoints nearest = NearestToLine(capsule, a, b);
  for (const NearestPoints& other : {NearestToLine(capsule, b, c), NearestToLine(capsule, c, a)}) {
    if (other.SquaredDistance() < nearest.SquaredDistance()) nearest = other;
  }
  return GapAt(nearest, capsule.radius, front);
}

bool Overlap(const Capsule& capsule, const Capsule& piece) {
  return GapBetween(capsule, piece).width < -LeastOverlap;
}
bool Overlap(const Capsule& capsule, const Box& piece) {
  return GapBetween(capsule, piece).width < -LeastOverlap;
}
bool Overlap(const Capsule& capsule, const Triangle& piece) {
  return GapBetween(capsule, piece).width < -LeastOverlap;
}
bool Overlap(const Box& box, const Capsule& piece) { return Overlap(piece, box); }
bool Overlap(const Box& box, const Box& piece) { return ShadowsOverlap(box, piece); }
bool Overlap(const Box& box, const Triangle& piece) { return ShadowsOverlap(box, piece); }

}  // namespace engine::geometry
