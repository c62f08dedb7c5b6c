/*
 * Answers ray, cast, depth and overlap queries against one placed collider shape. Rays are turned
 * into the shape's own space and solved there, by formula for boxes, spheres and capsules and by
 * the library's triangle raycast for meshes. The other queries take a convex target whole and a
 * mesh as those world-space triangles that may lie near the query's path, and keep the nearest or
 * deepest touch. Capsule casts step forward by the measured gap, while box casts use the library's
 * GJK and convex sweep. What is not a box, sphere or capsule is cast to a scaled mesh unchecked,
 * so callers must pass no other kind.
 */
#include "engine/physics/shapes.h"

#include <btBulletCollisionCommon.h>

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <algorithm>
#include <cmath>
#include <limits>

namespace engine::geometry {
namespace {

constexpr float Infinity = std::numeric_limits<float>::infinity();

// --- rays against single shapes, in the shape's own space; false when it misses or starts inside

bool HitsBox(const btBoxShape& box, const UnitRay& ray, float length, float& distance, btVector3& normal) {
  // The ray is inside the box where it is between both planes of every axis: after the last entry
  // and before the first exit. With half 1, origin -5 and direction 1 on an axis, it enters at (-1
  // + 5) / 1 = 4 and leaves at 6.
  const btVector3 half = box.getHalfExtentsWithMargin();
  float enter = -Infinity;
  float leave = Infinity;
  int face = 0;
  for (int axis = 0; axis < 3; ++axis) {
    const float from = ray.origin[axis];
    const float step = ray.direction[axis];
    // A ray parallel to these two planes never crosses them, and dividing by 0 would give infinity
    // or NaN. It misses if it runs outside them; otherwise this axis sets no limit.
    if (step == 0) {
      if (std::abs(from) > half[axis]) return false;
      continue;
    }
    const float side = step > 0 ? half[axis] : -half[axis];
    const float near = (-side - from) / step;
    if (near > enter) {
      enter = near;
      face = axis;
    }
    leave = std::min(leave, (side - from) / step);
  }
  // A negative entry means that the ray starts inside or that the box is behind; an entry after
  // the exit means that it passes by.
  if (enter < 0 || enter > leave || enter > length) return false;
  distance = enter;
  normal.setZero();
  normal[face] = ray.direction[face] > 0 ? -1.0f : 1.0f;
  return true;
}

// An upright capsule; with no height between its ends, a sphere.
bool HitsCapsule(float radius, float halfHeight, const UnitRay& ray, float length, float& distance,
                 btVector3& normal) {
  // The axis is the stretch of y between the centres of the two round ends. Whatever is within the
  // radius of its nearest point is inside the capsule.
  const auto nearestOnAxis = [&](const btVector3& point) {
    return btVector3(0, std::clamp(point.y(), -halfHeight, halfHeight), 0);
  };
  if (ray.origin.distance2(nearestOnAxis(ray.origin)) < radius * radius) return false;

  // Distance to where the ray enters a circle or ball, from its closest approach to the centre.
  // With radius 1, a middle at 5, no miss and speed 1 it is 5 - 1 = 4. A miss gives -1; callers
  // look only at the sign, so an entry behind the origin counts as a miss too.
  const auto enters = [&](double distanceToMiddle, double squaredMiss, double squaredSpeed) {
    const double under = radius * double(radius) - squaredMiss;
    return under < 0 ? -1.0 : distanceToMiddle - std::sqrt(under / squaredSpeed);
  };
  const double x = ray.origin.x(), y = ray.origin.y(), z = ray.origin.z();
  const double dx = ray.direction.x(), dy = ray.direction.y(), dz = ray.direction.z();
  // First the endless cylinder around the axis, then the ball at the end that the ray passes.
  double enter = -1;
  const double across = dx * dx + dz * dz;
  // For a ray almost along the axis, the end that it meets first: the lower one when it goes up.
  double end = dy > 0 ? -halfHeight : halfHeight;
  // Below this the ray hardly moves sideways, and dividing by it would throw the middle far off.
  if (across > 1e-12) {
    const double middle = -(x * dx + z * dz) / across;
    const double missX = x + middle * dx, missZ = z + middle * dz;
    const double wall = enters(middle, missX * missX + missZ * missZ, across);
    const double height = y + wall * dy;
    // A wall struck between the ends is the answer. Struck beyond them, or not struck ahead by a
    // ray that starts beyond them, it leaves the ball on that side to try. A sphere has both ends
    // at 0, so the choice makes no difference there.
    if (wall >= 0 && std::abs(height) <= halfHeight)
      enter = wall;
    else if (wall >= 0)
      end = height > 0 ? halfHeight : -halfHeight;
    else if (std::abs(y) > halfHeight)
      end = y > 0 ? halfHeight : -halfHeight;
  }
  if (enter < 0) {
    // The same closest approach, now in three dimensions around the chosen end. The direction has
    // length 1, hence the squared speed of 1.
    const double middle = -(x * dx + (y - end) * dy + z * dz);
    const double missX = x + middle * dx, missY = y - end + middle * dy, missZ = z + middle * dz;
    enter = enters(middle, missX * missX + missY * missY + missZ * missZ, 1);
  }
  if (enter < 0 || enter > length) return false;
  distance = static_cast<float>(enter);
  const btVector3 point = ray.At(distance);
  normal = (point - nearestOnAxis(point)).safeNormalize();
  return true;
}

bool HitsMesh(btScaledBvhTriangleMeshShape& mesh, const UnitRay& ray, float length, float& distance,
              btVector3& normal) {
  struct Nearest final : btTriangleRaycastCallback {
    using btTriangleRaycastCallback::btTriangleRaycastCallback;
    // The returned fraction becomes the new limit, so a later triangle is reported only if it is
    // nearer, and the last normal kept belongs to the nearest hit.
    btScalar reportHit(const btVector3& struckNormal, btScalar fraction, int, int) override {
      normal = struckNormal;
      return fraction;
    }
    btVector3 normal;
  };
  // The child mesh is unscaled, so the ray is divided by the scale instead. Fractions of the
  // segment survive that: with scale 2 and length 10, a triangle at 3 is struck at 3 / 5 = 0.6,
  // which gives 6, its scaled place.
  const btVector3 scale = mesh.getLocalScaling();
  const btVector3 from = ray.origin / scale, to = ray.At(length) / scale;
  Nearest nearest(from, to, btTriangleRaycastCallback::kF_FilterBackfaces);
  mesh.getChildShape()->performRaycast(&nearest, from, to);
  // The fraction starts at 1 and stays there when nothing is struck.
  if (nearest.m_hitFraction >= 1) return false;
  distance = nearest.m_hitFraction * length;
  // Normals scale by the inverse, unlike points; otherwise they would tilt off the surface under
  // an uneven scale.
  normal = (nearest.normal / scale).normalized();
  return true;
}

bool Hits(btCollisionShape& shape, const UnitRay& ray, float length, float& distance, btVector3& normal) {
  switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE:
      return HitsBox(static_cast<const btBoxShape&>(shape), ray, length, distance, normal);
    // A sphere is a capsule with no height between its ends.
    case SPHERE_SHAPE_PROXYTYPE:
      return HitsCapsule(static_cast<const btSphereShape&>(shape).getRadius(), 0, ray, length, distance,
                         normal);
    case CAPSULE_SHAPE_PROXYTYPE: {
      const auto& capsule = static_cast<const btCapsuleShape&>(shape);
      return HitsCapsule(capsule.getRadius(), capsule.getHalfHeight(), ray, length, distance, normal);
    }
    default:
      return HitsMesh(static_cast<btScaledBvhTriangleMeshShape&>(shape), ray, length, distance, normal);
  }
}

// --- shapes as convex pieces

// The room that a box along the axes sweeps on its path.
struct Passage {
  // Middle and half extents are in world space, at the start of the path. A path left at zero
  // means a query that stands still.
  btVector3 middle;
  btVector3 halfExtents;
  btVector3 path{0, 0, 0};
};

Passage RoomOf(const Capsule& capsule) { return {capsule.Middle(), capsule.HalfExtents()}; }
Passage RoomOf(const Box& box) { return {box.pose.getOrigin(), box.HalfExtents()}; }

// The library keeps a box's half extents without the margin, so it is added back to get the full
// size.
Box AsBox(const PlacedShape& placed) {
  return {placed.pose, static_cast<const btBoxShape&>(placed.shape).getHalfExtentsWithMargin()};
}

bool IsBox(const PlacedShape& placed) { return placed.shape.getShapeType() == BOX_SHAPE_PROXYTYPE; }

template <class Visit>
void ForEachTriangle(const PlacedShape& placed, const Passage& passage, Visit visit) {
  // Metres. The box around a longer path holds far more triangles than lie along it.
  constexpr float ShortPath = 2;

  // Brings the unscaled triangles that the library reports into world space. It holds references
  // only, so it must not outlive the call that makes it.
  struct InWorld final : btTriangleCallback {
    InWorld(const btTransform& at, const btVector3& scaledBy, Visit& visitor)
        : pose(at), scale(scaledBy), visit(visitor) {}
    void processTriangle(btVector3* corners, int, int) override {
      Triangle triangle{
          {pose * (corners[0] * scale), pose * (corners[1] * scale), pose * (corners[2] * scale)}};
      // A scale that mirrors reverses the order of the corners, and with it the side that the
      // triangle faces; swapping two restores it. (-1, 1, 1) mirrors, while (-1, -1, 1) is only a
      // half turn.
      const bool mirrored = scale.x() * scale.y() * scale.z() < 0;
      if (mirrored) std::swap(triangle.corners[1], triangle.corners[2]);
      visit(triangle);
    }
    const btTransform& pose;
    const btVector3& scale;
    Visit& visit;
  };

  auto& mesh = static_cast<btScaledBvhTriangleMeshShape&>(placed.shape);
  const btVector3& scale = mesh.getLocalScaling();
  const btVector3 from = placed.pose.invXform(passage.middle) / scale;
  const btVector3 to = placed.pose.invXform(passage.middle + passage.path) / scale;
  // The half extents of a box along the mesh's axes that encloses the turned passage: a half size
  // of 1 on each axis becomes about 1.41 on two of them at 45 degrees. The scale is taken without
  // its sign, as extents must not turn negative.
  const btVector3 half = passage.halfExtents * placed.pose.getBasis().absolute() / scale.absolute();
  InWorld inWorld(placed.pose, scale, visit);
  if (passage.path.length2() > ShortPath * ShortPath)
    return mesh.getChildShape()->performConvexcast(&inWorld, from, to, -half, half);
  // One box around both start and end. From 0 to 1 with half 0.5 it has its middle at 0.5 and
  // reaches 1 each way, from -0.5 to 1.5.
  const btVector3 middle = (from + to) / 2, around = half + (to - from).absolute() / 2;
  mesh.getChildShape()->processAllTriangles(&inWorld, middle - around, middle + around);
}

// Of a mesh, only those that may lie in the passage.
template <class Visit>
void ForEachPiece(const PlacedShape& placed, const Passage& passage, Visit visit) {
  // The visitor has to accept a Triangle, a Box and a Capsule. A convex shape is visited even when
  // it is outside the passage, so the visitor must still test it exactly.
  if (!placed.shape.isConvex())
    ForEachTriangle(placed, passage, visit);
  else if (IsBox(placed))
    visit(AsBox(placed));
  else
    visit(AsCapsule(placed));
}

template <class Solid>
bool OverlapsAnyPiece(const Solid& solid, const PlacedShape& placed) {
  // The visit cannot be broken off, but once one piece overlaps, the rest are no longer tested.
  bool overlaps = false;
  ForEachPiece(placed, RoomOf(solid),
               [&](const auto& piece) { overlaps = overlaps || Overlap(solid, piece); });
  return overlaps;
}

// --- casts against single pieces

// The gap to a convex piece never closes faster than it does now, so the capsule can go as far as closing it
// at this rate takes, and look again. A face is reached in one round.
template <class Piece>
std::optional<Touch> Advance(const Capsule& capsule, const btVector3& direction, float length,
                             AtStart atStart, const Piece& piece) {
  constexpr float Touching = 1e-4f;
  constexpr int MostRounds = 32;
  // A move along a surface seems to lead a little into it, since normals are rounded. It passes while it
  // gains no more than this on each metre, and no more than this many metres in all.
  constexpr float Grazing = 1e-3f;

  float gone = 0;
  for (int round = 0;; ++round) {
    const Gap gap = GapBetween(capsule.Moved(direction * gone), piece);
    // Overlap at the start is reported as a negative distance, the depth. With BlocksInwards the
    // capsule goes on to the checks below, where a move outwards passes and one further in stops
    // at 0.
    if (round == 0 && atStart == AtStart::Strikes && gap.width <= 0)
      return Touch{gap.width, gap.point, gap.normal};
    // How much the gap closes on each metre, for a direction of length 1; negative when moving
    // away.
    const float rate = -gap.normal.dot(direction);
    const float gain = rate * (length - gone);
    if (gain < gap.width || (rate <= Grazing && gain <= std::max(gap.width, 0.0f) + Grazing)) return {};
    // A cast still closing in after the last round counts as a hit where it has got to.
    if (gap.width <= Touching || round == MostRounds) return Touch{gone, gap.point, gap.normal};
    // With a gap of 1 and a rate of 0.5 it goes 2 metres. Here the gap is positive and no more
    // than the gain, so the rate is positive too and the step ends within the length.
    gone += gap.width / rate;
  }
}

std::optional<Touch> Advance(const btBoxShape& box, const btTransform& from, const btVector3& path,
                             const btConvexShape& piece, const btTransform& pose) {
  btVoronoiSimplexSolver simplex;
  btGjkEpaPenetrationDepthSolver depth;
  btGjkPairDetector::ClosestPointInput input;
  input.m_transformA = from;
  input.m_transformB = pose;
  btPointCollector closest;
  // Overlap at the start is looked for first, as the sweep gives no depth. Shapes that are apart
  // yield a result as well, with a positive distance, hence the check of the sign.
  btGjkPairDetector(&box, &piece, &simplex, &depth).getClosestPoints(input, closest, nullptr);
  if (closest.m_hasResult && closest.m_distance <= 0)
    return Touch{closest.m_distance, closest.m_pointInWorld, closest.m_normalOnBInWorld};

  const btTransform to(from.getBasis(), from.getOrigin() + path);
  btCollisionWorld::ClosestConvexResultCallback nearest(from.getOrigin(), to.getOrigin());
  // The query wants an object to name in its result, but only the fraction, point and normal are
  // read.
  btCollisionObject unused;
  btCollisionWorld::objectQuerySingle(&box, from, to, &unused, &piece, pose, nearest, 0);
  if (!nearest.hasHit()) return {};
  return Touch{nearest.m_closestHitFraction * path.length(), nearest.m_hitPointWorld,
               nearest.m_hitNormalWorld};
}

// Depths are negative, so a deeper overlap beats a shallower one and any hit further on: -0.3 wins
// over -0.1 and over 2. On a tie the first stays.
void KeepNearer(std::optional<Touch>& nearest, const std::optional<Touch>& touch) {
  if (touch && (!nearest || touch->distance < nearest->distance)) nearest = touch;
}

}  // namespace

Capsule AsCapsule(const PlacedShape& placed) {
  const btVector3& middle = placed.pose.getOrigin();
  if (placed.shape.getShapeType() == SPHERE_SHAPE_PROXYTYPE)
    return {middle, middle, static_cast<const btSphereShape&>(placed.shape).getRadius()};
  const auto& capsule = static_cast<const btCapsuleShape&>(placed.shape);
  // Column 1 is the capsule's own y axis in world space. The half height leaves out the round
  // ends, so these are the centres of the end balls.
  const btVector3 half = placed.pose.getBasis().getColumn(1) * capsule.getHalfHeight();
  return {middle - half, middle + half, capsule.getRadius()};
}

std::optional<Touch> CastRay(const UnitRay& ray, float length, const PlacedShape& target) {
  const btMatrix3x3& turned = target.pose.getBasis();
  // A vector times a rotation matrix is turned by its inverse, here from world to shape space. The
  // pose does not scale, so the distance found there also holds along the world ray.
  const UnitRay local{(ray.origin - target.pose.getOrigin()) * turned, ray.direction * turned};
  float distance = 0;
  btVector3 normal;
  if (!Hits(target.shape, local, length, distance, normal)) return {};
  return Touch{distance, ray.At(distance), turned * normal};
}

std::optional<Touch> CastCapsule(const Capsule& capsule, const btVector3& direction, float length,
                                 AtStart atStart, const PlacedShape& target) {
  Passage passage = RoomOf(capsule);
  passage.path = direction * length;
  std::optional<Touch> nearest;
  ForEachPiece(target, passage, [&](const auto& piece) {
    // Later pieces are tried only as far as the nearest hit so far: after one at 3 of 10 metres,
    // the next gets 3. An overlap leaves 0, at which a deeper one can still replace it.
    const float left = nearest ? std::max(nearest->distance, 0.0f) : length;
    KeepNearer(nearest, Advance(capsule, direction, left, atStart, piece));
  });
  return nearest;
}

std::optional<Touch> CastBox(const Box& box, const btVector3& direction, float length,
                             const PlacedShape& target) {
  const btBoxShape shape(box.halfExtents);
  Passage passage = RoomOf(box);
  passage.path = direction * length;
  if (target.shape.isConvex())
    return Advance(shape, box.pose, passage.path, static_cast<const btConvexShape&>(target.shape),
                   target.pose);
  std::optional<Touch> nearest;
  // The triangles are in world space already, hence the identity pose. Their margin is set to 0
  // because the library's default would thicken them and stop the box early.
  ForEachTriangle(target, passage, [&](const Triangle& triangle) {
    btTriangleShape piece(triangle.corners[0], triangle.corners[1], triangle.corners[2]);
    piece.setMargin(0);
    KeepNearer(nearest, Advance(shape, box.pose, passage.path, piece, btTransform::getIdentity()));
  });
  return nearest;
}

std::optional<Touch> DeepestTouch(const Capsule& capsule, const PlacedShape& target) {
  std::optional<Touch> deepest;
  // No path is set, so only triangles around the capsule where it stands are visited. A gap of
  // exactly 0 counts as touching.
  ForEachPiece(target, RoomOf(capsule), [&](const auto& piece) {
    const Gap gap = GapBetween(capsule, piece);
    if (gap.width <= 0) KeepNearer(deepest, Touch{gap.width, gap.point, gap.normal});
  });
  return deepest;
}

bool Overlap(const PlacedShape& one, const PlacedShape& other) {
  // Puts the convex shape first, since only that one can be made into a single solid. The swap
  // happens at most once, and two meshes end here with false.
  if (!one.shape.isConvex()) return other.shape.isConvex() && Overlap(other, one);
  return IsBox(one) ? OverlapsAnyPiece(AsBox(one), other) : OverlapsAnyPiece(AsCapsule(one), other);
}

}  // namespace engine::geometry
