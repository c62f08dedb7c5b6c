#pragma once

#include <cstdint>
#include <optional>

#include "engine/navigation/mesh_place.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/objects/component.h"

namespace engine {

// Walks its object to a destination on a navigation mesh, and turns it the way it goes.
//
// While it is enabled it puts the object on the nearest mesh within a few metres: at first, when somebody
// else has moved the object, and when the mesh has changed. A disabled one is on no mesh and forgets where it
// was going. Agents do not give way to each other.
class NavMeshAgent final : public Component {
 public:
  static constexpr bool OnePerObject = true;

  // In metres and degrees per second.
  float speed = 3.5f;
  float angularSpeed = 120;

  int areaMask() const { return areaMask_; }
  void areaMask(int mask);

  bool isOnNavMesh();

  // It has its path at once, a partial one where the destination cannot be reached, and looks for a new one
  // whenever the mesh changes. False, and nothing happens, while it is on no mesh.
  bool SetDestination(const types::Vector3& destination);
  // Until it has come to the end of it.
  bool hasPath();
  // Along its path; 0 without one.
  float remainingDistance();
  // Where it stands, without a path.
  types::Vector3 pathEndPosition();

  // The way that it would take; its own path stays. False, and an invalid path, while it is on no mesh.
  bool CalculatePath(const types::Vector3& target, NavMeshPath& path);

  // Puts the object there and keeps the destination. Tells whether it is on a mesh then.
  bool Warp(const types::Vector3& position);
  // Along the mesh, as far as that goes, and keeps the destination. Nothing while it is on no mesh.
  void Move(const types::Vector3& offset);

  void OnEnabled() override;
  void OnDisabled() override;

  RECORD(NavMeshAgent, (speed), (angularSpeed), (areaMask_))

 private:
  struct Enabled;

  void Snap();
  void StandAt(const navigation::MeshPlace& place);
  void Plan();
  void Arrive();
  void Advance();
  void CutCorner();

  int areaMask_ = NavMeshAreas::All;
  std::optional<navigation::MeshPlace> place_;
  // Where it left its object, and the version of the meshes that the place belongs to.
  types::Vector3 objectPosition_;
  std::uint64_t version_ = 0;
  // Kept at the end of a partial path, in case a way opens.
  std::optional<types::Vector3> destination_;
  NavMeshPath path_;
  // The corner that it heads for.
  std::size_t next_ = 0;
};

}  // namespace engine
