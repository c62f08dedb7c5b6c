/*
 * Keeps the meshes and obstacles of a device in step, and answers queries about the nearest
 * ground. Obstacles that enter or move merely set flags; the frame hook, or the next query, turns
 * these into holes through NoteMoves, and Cut marks the tiles under the old and the new hole as
 * outdated. Queries go through CatchUp, which bakes outdated meshes with the holes of all
 * obstacles and raises the version. The functions at the end give the engine's components and
 * scripts their way in, and keep the list of area names.
 */
#include "engine/navigation/navigation.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "engine/device/device.h"
#include "engine/navigation/nav_mesh_obstacle.h"
#include "engine/objects/scene_object.h"

namespace engine::navigation {
namespace {

using types::Vector3;

// In metres.
constexpr float Unmoved = 0.001f;

// The outline is a polygon around the obstacle's middle, with 4 corners for a box and 8 for a
// capsule. Dividing by the cosine puts the middles of its sides, not its corners, at the half
// widths.
Hole HoleOf(const NavMeshObstacle& obstacle) {
  const SceneObject& object = obstacle.object();
  const Vector3 scale = object.LossyScale(), middle = object.TransformPoint(obstacle.center);
  // Cells go by their middles, between which a thin door would slip.
  const Vector3 right = object.right() * ((std::abs(obstacle.size.x * scale.x) + CellWidth) / 2);
  const Vector3 forward = object.forward() * ((std::abs(obstacle.size.z * scale.z) + CellWidth) / 2);

  Hole hole;
  hole.corners = obstacle.shape == ObstacleShape::Box ? 4 : 8;
  const float halfStep = std::numbers::pi_v<float> / static_cast<float>(hole.corners);
  for (int i = 0; i < hole.corners; ++i) {
    const float angle = static_cast<float>(2 * i + 1) * halfStep;
    hole.outline[i] = middle + (right * std::sin(angle) + forward * std::cos(angle)) / std::cos(halfStep);
    hole.extent.Add(hole.outline[i]);
  }
  // The outline lies at the height of the middle, so half the height is added above and below.
  hole.extent = hole.extent.Grown({0, std::abs(obstacle.size.y * scale.y) / 2, 0});
  return hole;
}

bool LieApart(const std::optional<Hole>& one, const std::optional<Hole>& other, float distance) {
  // Two empty holes do not differ, while an empty one and a real one do.
  if (!one || !other) return one || other;
  for (int i = 0; i < one->corners; ++i) {
    // Corners are compared rather than middles, so that turning on the spot counts as a move too.
    if (Distance(one->outline[i], other->outline[i]) > distance) return true;
  }
  return false;
}

}  // namespace

Navigation::Navigation(Device& device)
    : frame_(device.frame().On(Moment::Navigation, [this, &device] {
        // Rest is counted before moves are noted, so that an obstacle found to have moved here
        // starts from 0 and is not credited with this frame.
        LetRest(device.clock().deltaTime());
        NoteMoves();
      })) {}

Navigation& Navigation::Current() { return Device::Current().Part<Navigation>(); }

std::shared_ptr<TiledMesh> Navigation::AddMesh(const NavMeshBuildSettings& settings, const Extent& volume) {
  auto mesh = std::make_shared<TiledMesh>(settings, volume);
  // Held weakly: the caller's pointer alone keeps the mesh alive, and CatchUp clears out the entry
  // afterwards.
  meshes_.push_back(mesh);
  return mesh;
}

// --- obstacles

void Navigation::Enter(const NavMeshObstacle& obstacle) {
  // The address is kept, so the component has to leave before it goes away. A new entry counts as
  // possibly moved, which has NoteMoves look at it.
  obstacles_.push_back({&obstacle});
  anyMayHaveMoved_ = true;
}

void Navigation::Leave(const NavMeshObstacle& obstacle) {
  const auto found = std::ranges::find(obstacles_, &obstacle, &Obstacle::component);
  // Disabling and a request to destroy both lead here, so a second call finds nothing.
  if (found == obstacles_.end()) return;
  // Comes before the erasing, as the entry knows which tiles the hole had cut.
  Cut(*found, std::nullopt);
  obstacles_.erase(found);
}

void Navigation::Moved(const NavMeshObstacle& obstacle) {
  const auto found = std::ranges::find(obstacles_, &obstacle, &Obstacle::component);
  if (found != obstacles_.end()) found->mayHaveMoved = anyMayHaveMoved_ = true;
}

void Navigation::NoteMoves() {
  if (!std::exchange(anyMayHaveMoved_, false)) return;
  for (Obstacle& obstacle : obstacles_) {
    const NavMeshObstacle& component = *obstacle.component;
    // The flag is cleared even for an obstacle that does not carve, so switching carves on takes
    // effect at its next move or enabling.
    if (!std::exchange(obstacle.mayHaveMoved, false) || !component.carves) continue;
    const Hole present = HoleOf(component);
    // Measured from the last noted place, so that slow drift adds up: with a threshold of 0.1, a
    // first step of 0.06 is passed over and a second one, at 0.12, counts.
    if (!LieApart(obstacle.noted, present, component.moveThreshold)) continue;
    obstacle.noted = present;
    obstacle.restSeconds = 0;
    // One that carves only at rest loses its hole here, and LetRest cuts the next. As nothing is
    // noted at first, a new obstacle waits its time as well.
    Cut(obstacle, component.carvesOnlyWhenStationary ? std::nullopt : obstacle.noted);
  }
}

void Navigation::LetRest(float seconds) {
  for (Obstacle& obstacle : obstacles_) {
    const float needed = obstacle.component->timeToStationary;
    // Time beyond the need marks an obstacle as settled, so that its hole is cut once per rest.
    if (!obstacle.noted || obstacle.restSeconds > needed) continue;
    obstacle.restSeconds += seconds;
    // The hole is taken afresh, which includes small moves that stayed below the threshold. The
    // time must exceed the need: for 0.5 and frames of 0.25 seconds, the third frame cuts.
    if (obstacle.restSeconds > needed) Cut(obstacle, HoleOf(*obstacle.component));
  }
}

void Navigation::Cut(Obstacle& obstacle, const std::optional<Hole>& hole) {
  // Spares the tiles a new bake when the hole is practically where it was.
  if (!LieApart(obstacle.cut, hole, Unmoved)) return;
  for (const auto& kept : meshes_) {
    const auto mesh = kept.lock();
    if (mesh && obstacle.cut) mesh->Outdate(obstacle.cut->extent);
    if (mesh && hole) mesh->Outdate(hole->extent);
  }
  obstacle.cut = hole;
}

// --- queries

int Navigation::Bake(TiledMesh& mesh) {
  // Moves come first, since they may outdate the very tiles that are asked about next.
  NoteMoves();
  if (!mesh.IsOutdated()) return 0;
  std::vector<Hole> holes;
  for (const Obstacle& obstacle : obstacles_) {
    if (obstacle.cut) holes.push_back(*obstacle.cut);
  }
  ++version_;
  return mesh.Bake(holes);
}

std::uint64_t Navigation::CatchUp() {
  for (std::size_t i = 0; i < meshes_.size();) {
    if (const auto mesh = meshes_[i].lock()) {
      Bake(*mesh);
      ++i;
    } else {
      meshes_.erase(meshes_.begin() + static_cast<std::ptrdiff_t>(i));
      // Places on the mesh that ended no longer hold, so its end counts as a change.
      ++version_;
    }
  }
  return version_;
}

std::optional<MeshPlace> Navigation::Nearest(const Vector3& point, float maxDistance, int areaMask) {
  CatchUp();
  std::optional<MeshPlace> nearest;
  for (const auto& kept : meshes_) {
    const auto mesh = kept.lock();
    // CatchUp has just removed the meshes that ended, so the pointer is not null here.
    if (mesh->settings().agentTypeID != 0) continue;
    const std::optional<MeshPlace> place = mesh->Nearest(point, maxDistance, areaMask);
    if (place && (!nearest || Distance(place->position, point) < Distance(nearest->position, point)))
      nearest = place;
  }
  return nearest;
}

}  // namespace engine::navigation

namespace engine {
namespace {

using navigation::Navigation;

std::vector<std::string>& AreaNames() {
  static std::vector<std::string> names{"Open"};
  return names;
}

}  // namespace

int NavMeshAreas::Add(std::string_view name) {
  // A known name gives its index even when no area is left, so adding it twice does no harm.
  if (const int index = Index(name); index >= 0) return index;
  if (AreaNames().size() == Count)
    throw types::InvalidOperationError("No navigation area is left for " + std::string(name));
  AreaNames().emplace_back(name);
  return Index(name);
}

int NavMeshAreas::Index(std::string_view name) {
  const auto found = std::ranges::find(AreaNames(), name);
  return found == AreaNames().end() ? -1 : static_cast<int>(found - AreaNames().begin());
}

std::optional<NavMeshHit> NavMesh::SamplePosition(const types::Vector3& point, float maxDistance,
                                                  int areaMask) {
  const auto place = Navigation::Current().Nearest(point, maxDistance, areaMask);
  if (!place) return std::nullopt;
  return NavMeshHit{place->position, Distance(place->position, point)};
}

std::optional<NavMeshHit> NavMesh::FindClosestEdge(const types::Vector3& point, int areaMask) {
  const auto place = Navigation::Current().Nearest(point, navigation::Extent::Far, areaMask);
  if (!place) return std::nullopt;
  // The rim is sought from the nearest place on the mesh, however far off, but the distance is
  // measured from the point that was asked about.
  const types::Vector3 rim = place->mesh->NearestRim(*place, areaMask);
  return NavMeshHit{rim, Distance(rim, point)};
}

void NavMeshObstacle::OnEnabled() { Navigation::Current().Enter(*this); }

void NavMeshObstacle::OnDisabled() { Navigation::Current().Leave(*this); }

void NavMeshObstacle::OnPoseChanged() { Navigation::Current().Moved(*this); }

}  // namespace engine
