#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "types/maths.h"

// Where characters can walk; see docs/navigation.md.
namespace engine {

struct NavMeshHit {
  types::Vector3 position;
  // From the point that was asked about.
  float distance = 0;
};

enum class NavMeshPathStatus {
  Complete,
  // It ends as near to the target as one can get.
  Partial,
  // It begins on no mesh, and has no corners.
  Invalid
};

// Can be filled again and again without taking new memory.
struct NavMeshPath {
  NavMeshPathStatus status = NavMeshPathStatus::Invalid;
  // From its start to its end.
  std::vector<types::Vector3> corners;
};

// Every piece of a mesh belongs to an area, and queries and agents choose areas by a mask with one bit for
// each. The engine has "Open" (0); the program adds its own when it starts, and they last as long as the
// process.
namespace NavMeshAreas {

inline constexpr int Count = 32;
inline constexpr int All = -1;

// Gives the area's index, also when it is there already. Raises InvalidOperationError when all are taken.
int Add(std::string_view name);
// -1 where there is no such area.
int Index(std::string_view name);
// Indices count modulo 32.
constexpr int Mask(int index) { return static_cast<int>(1u << (index & (Count - 1))); }

}  // namespace NavMeshAreas

// Queries on all meshes of the device. They see every bake and every obstacle's move made before.
namespace NavMesh {

// The nearest point of any mesh, if it is no farther than the distance, which may be as large as floats go.
std::optional<NavMeshHit> SamplePosition(const types::Vector3& point, float maxDistance,
                                         int areaMask = NavMeshAreas::All);
// The nearest point on the rim of the mesh that lies nearest; nothing without a mesh.
std::optional<NavMeshHit> FindClosestEdge(const types::Vector3& point, int areaMask = NavMeshAreas::All);

}  // namespace NavMesh
}  // namespace engine
