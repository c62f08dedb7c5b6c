/*
 * Turns the colliders of the loaded scenes into sources for a navigation mesh and hands them to
 * the mesh instance that the surface owns. BuildNavMesh calls CollectSources, which walks each
 * scene from its roots with Collect, and SourceOf gives each collider that counts a shape and a
 * pose. Boxes and round colliders share two static prisms and differ in their axes, while mesh
 * colliders bring their own shape. Baking is left to the instance.
 */
#include "engine/navigation/nav_mesh_surface.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "engine/navigation/nav_mesh_obstacle.h"
#include "engine/objects/layers.h"
#include "engine/physics/colliders.h"

namespace engine {
namespace {

using types::Vector3;

// Upright, 1 high and 1 across from side to side, around the origin. With four sides it is a cube.
std::shared_ptr<const Mesh> Prism(int sides) {
  auto prism = std::make_shared<Mesh>();
  const double halfStep = std::numbers::pi / sides;
  // The middles of the sides, not the corners, lie 0.5 from the axis. With four sides the radius
  // is 0.707, and the corners fall at 0.5 either way in x and z.
  const double radius = 0.5 / std::cos(halfStep);
  for (int side = 0; side < sides; ++side) {
    const double angle = (2 * side + 1) * halfStep;
    const auto x = static_cast<float>(radius * std::sin(angle)),
               z = static_cast<float>(radius * std::cos(angle));
    prism->vertices.insert(prism->vertices.end(), {{x, -0.5f, z}, {x, 0.5f, z}});

    const int low = 2 * side, nextLow = 2 * ((side + 1) % sides);
    prism->triangles.insert(prism->triangles.end(), {low, nextLow, nextLow + 1, low, nextLow + 1, low + 1});
    // The two ends are fans from corners 0 and 1, so the sides that touch those corners add
    // nothing to them: a cube gets two triangles at each end.
    if (side > 0 && nextLow > 0)
      prism->triangles.insert(prism->triangles.end(), {1, low + 1, nextLow + 1, 0, nextLow, low});
  }
  return prism;
}

// Round colliders count as the pillar around them.
NavMeshSource SourceOf(const Collider& collider, int area) {
  static const auto cube = Prism(4), pillar = Prism(8);
  const SceneObject& object = collider.object();
  const Vector3 scale = object.LossyScale();
  const auto placed = [&](std::shared_ptr<const Mesh> shape, const Vector3& middle, const Vector3& size) {
    // Has to be worked out before the shape is moved from. A collider's own mesh may be open or
    // hollow, so it does not count as solid.
    const bool isSolid = shape == cube || shape == pillar;
    const NavMeshSource upright{std::move(shape), {},   {size.x, 0, 0}, {0, size.y, 0},
                                {0, 0, size.z},   area, isSolid};
    return upright.Moved(object.TransformPoint(middle), object.rotation());
  };

  if (const auto* box = dynamic_cast<const BoxCollider*>(&collider)) {
    const Vector3& size = box->size();
    return placed(cube, box->center(), {size.x * scale.x, size.y * scale.y, size.z * scale.z});
  }
  if (const auto* capsule = dynamic_cast<const CapsuleCollider*>(&collider)) {
    // A capsule is at least as high as it is wide: radius 0.5, height 1 and a scale of 1, 1, 2
    // make it 2 wide and 2 high.
    const float width = 2 * capsule->radius() * std::max(std::abs(scale.x), std::abs(scale.z));
    return placed(pillar, capsule->center(),
                  {width, std::max(std::abs(capsule->height() * scale.y), width), width});
  }
  if (const auto* sphere = dynamic_cast<const SphereCollider*>(&collider)) {
    const float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return placed(pillar, sphere->center(), Vector3::One * (2 * sphere->radius() * largest));
  }
  // The cast throws for a collider of any other type. Where the mesh is null, Collect drops the
  // source.
  return placed(dynamic_cast<const MeshCollider&>(collider).mesh(), {}, scale);
}

bool IsLeftOut(const SceneObject& object) {
  return object.GetInParents<NavMeshExclusion>() || object.GetInParents<NavMeshObstacle>() ||
         object.GetInParents<NavMeshAgent>();
}

void Collect(const SceneObject& object, int layers, int area, std::vector<NavMeshSource>& sources) {
  if (!object.ActiveInHierarchy() || object.IsDestroyed()) return;
  // The mask holds back the object's own colliders only; its children are still visited.
  if (layers >> object.layer() & 1) {
    for (const Component* component : object.components()) {
      const auto* collider = dynamic_cast<const Collider*>(component);
      if (!collider || collider->IsDestroyed() || !collider->enabled() || collider->isTrigger()) continue;
      // Asked only once a collider counts, since it searches the parents. Returning skips the
      // children as well.
      if (IsLeftOut(object)) return;
      if (NavMeshSource source = SourceOf(*collider, area); source.shape)
        sources.push_back(std::move(source));
    }
  }
  for (const SceneObject* child : object.children()) Collect(*child, layers, area, sources);
}

}  // namespace

std::vector<NavMeshSource> NavMeshSurface::CollectSources() const {
  const int mask = Layers::Mask(layers);
  std::vector<NavMeshSource> sources;
  for (const auto& scene : Device::Current().scenes().loaded()) {
    for (const SceneObject* root : scene->roots()) Collect(*root, mask, defaultArea, sources);
  }
  return sources;
}

void NavMeshSurface::BuildNavMesh() {
  if (!IsActiveAndEnabled()) return;
  // The first build fixes the box, 250 metres to each side for a size of 500. Later builds keep
  // it, even if the object has moved, until the instance is removed.
  if (!instance_.IsValid()) instance_ = NavMeshDataInstance({}, {object().position(), size / 2});
  instance_.SetSources(CollectSources());
}

}  // namespace engine
