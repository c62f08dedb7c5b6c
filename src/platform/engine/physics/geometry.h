#pragma once

#include <LinearMath/btTransform.h>

#include "types/maths.h"

// Convex pieces in world space and how they lie to each other. For the physics' own sources.
//
// All is in closed form. The library's general search for nearest points errs by millimetres on large pieces
// and is slow where they overlap; a walking body can bear neither.
namespace engine::geometry {

inline btVector3 ToBullet(const types::Vector3& v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(const types::Quaternion& q) { return {q.x, q.y, q.z, q.w}; }
inline types::Vector3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

// A ray with a direction of length 1, or 0 where it stays in place.
struct UnitRay {
  btVector3 origin;
  btVector3 direction;

  btVector3 At(float distance) const { return origin + direction * distance; }
};

// All points within the radius of a line. Where its ends are the same, a sphere.
struct Capsule {
  btVector3 from;
  btVector3 to;
  float radius = 0;

  Capsule Moved(const btVector3& by) const { return {from + by, to + by, radius}; }
  btVector3 Middle() const { return (from + to) / 2; }
  btVector3 HalfExtents() const { return (to - from).absolute() / 2 + btVector3(radius, radius, radius); }
};

struct Box {
  btTransform pose;
  btVector3 halfExtents;

  // Along the axes of the world.
  btVector3 HalfExtents() const { return pose.getBasis().absolute() * halfExtents; }
};

// Clockwise as seen from its front.
struct Triangle {
  btVector3 corners[3];
};

// Between a capsule and a piece.
struct Gap {
  // Negative where they overlap: a move of that length along the normal parts them.
  float width;
  // On the piece.
  btVector3 point;
  // Towards the capsule.
  btVector3 normal;
};

Gap GapBetween(const Capsule& capsule, const Capsule& piece);
Gap GapBetween(const Capsule& capsule, const Box& piece);
// A capsule whose line pierces the triangle belongs in front of it.
Gap GapBetween(const Capsule& capsule, const Triangle& piece);

// Whether they reach into each other by more than rounding: pieces that stand side by side do not.
bool Overlap(const Capsule& capsule, const Capsule& piece);
bool Overlap(const Capsule& capsule, const Box& piece);
bool Overlap(const Capsule& capsule, const Triangle& piece);
bool Overlap(const Box& box, const Capsule& piece);
bool Overlap(const Box& box, const Box& piece);
bool Overlap(const Box& box, const Triangle& piece);

}  // namespace engine::geometry
