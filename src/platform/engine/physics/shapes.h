#pragma once

#include <memory>
#include <optional>

#include "engine/physics/geometry.h"

class btCollisionShape;

// Queries against the shape of a single collider. For the physics' own sources.
namespace engine::geometry {

// A box, sphere, capsule or scaled mesh of the physics library where it stands.
struct PlacedShape {
  btCollisionShape& shape;
  const btTransform& pose;
};

struct Touch {
  // How far the ray or the cast shape went; negative, by the depth, where it overlaps from the start.
  float distance;
  btVector3 point;
  // Away from the shape.
  btVector3 normal;
};

// What a cast makes of a shape that it touches where it starts.
enum class AtStart {
  Strikes,
  // It may leave it or slide along it, but not go further in.
  BlocksInwards,
};

// Only for spheres and capsules.
Capsule AsCapsule(const PlacedShape& placed);

// Nothing when it starts inside or behind.
std::optional<Touch> CastRay(const UnitRay& ray, float length, const PlacedShape& target);
std::optional<Touch> CastCapsule(const Capsule& capsule, const btVector3& direction, float length,
                                 AtStart atStart, const PlacedShape& target);
std::optional<Touch> CastBox(const Box& box, const btVector3& direction, float length,
                             const PlacedShape& target);
// Where the capsule reaches deepest into the shape, if it touches it.
std::optional<Touch> DeepestTouch(const Capsule& capsule, const PlacedShape& target);
// A mesh is a surface with nothing inside, and two meshes never overlap.
bool Overlap(const PlacedShape& one, const PlacedShape& other);

}  // namespace engine::geometry
