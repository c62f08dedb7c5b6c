/*
 * Turns the settings of colliders into Bullet shapes and keeps each collider's body in step with
 * the physics world. Enabling enters the body into the current device's world, and disabling takes
 * it out. Setters store their value and mark the body as reshaped, then tell the world if there is
 * one. MakeShape builds a new shape from the present values and the scale it is given; mesh
 * colliders share one triangle tree kept on their mesh.
 */
#include "engine/physics/colliders.h"

#include <btBulletCollisionCommon.h>

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <algorithm>
#include <cmath>
#include <string>

#include "engine/device/device.h"
#include "engine/physics/physics_world.h"

namespace engine {

// The search tree over a mesh's triangles, shared by all colliders of that mesh.
struct MeshTree {
  explicit MeshTree(const Mesh& mesh)
      : vertices(mesh.vertices),
        corners(mesh.triangles),
        triangles(static_cast<int>(corners.size()) / 3, corners.data(), 3 * sizeof(int),
                  static_cast<int>(vertices.size()), &vertices.front().x, sizeof(types::Vector3)),
        shape(&triangles, true) {
    shape.setMargin(0);
  }

  // The library keeps pointers into these two arrays instead of copying them, so they are declared
  // before what reads them and must not change afterwards.
  std::vector<types::Vector3> vertices;
  std::vector<int> corners;
  btTriangleIndexVertexArray triangles;
  // The library takes it as writable but leaves it alone.
  mutable btBvhTriangleMeshShape shape;
};

namespace {

class MeshShape final : public btScaledBvhTriangleMeshShape {
 public:
  MeshShape(std::shared_ptr<const MeshTree> tree, const btVector3& scale)
      : btScaledBvhTriangleMeshShape(&tree->shape, scale), tree_(std::move(tree)) {
    setMargin(0);
  }

 private:
  // Keeps the tree alive as long as the shape, which itself only points to it.
  std::shared_ptr<const MeshTree> tree_;
};

}  // namespace

Collider::Collider() : body_(std::make_unique<PhysicsBody>(*this)) {}
Collider::~Collider() = default;

void Collider::isTrigger(bool isTrigger) {
  isTrigger_ = isTrigger;
  OnPoseChanged();
}

types::Bounds Collider::bounds() const {
  if (body_->world)
    body_->world->CatchUp(1 << body_->layer);
  else
    body_->Follow();
  // Extents are half sizes: a box from 1 to 5 has its middle at 3 and an extent of 2.
  const btDbvtVolume volume = body_->Volume();
  return {geometry::FromBullet(volume.Center()), geometry::FromBullet(volume.Extents())};
}

void Collider::OnEnabled() {
  body_->world = Device::Current().physics().world_;
  body_->world->Enter(*body_);
}

void Collider::OnDisabled() {
  // The world is cleared first, so a second call, as when destruction is requested before
  // disabling, does nothing.
  if (const auto world = std::exchange(body_->world, nullptr)) world->Leave(*body_);
}

void Collider::OnPoseChanged() {
  if (body_->world) body_->world->Changed(*body_);
}

void Collider::ShapeChanged() {
  // Set even without a world, since a disabled collider can still be asked for its bounds.
  body_->reshaped = true;
  OnPoseChanged();
}

void BoxCollider::center(const types::Vector3& center) {
  center_ = center;
  ShapeChanged();
}

void BoxCollider::size(const types::Vector3& size) {
  size_ = size;
  ShapeChanged();
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(const types::Vector3& scale) const {
  return std::make_unique<btBoxShape>(
      btVector3(std::abs(size_.x * scale.x), std::abs(size_.y * scale.y), std::abs(size_.z * scale.z)) / 2);
}

void SphereCollider::center(const types::Vector3& center) {
  center_ = center;
  ShapeChanged();
}

void SphereCollider::radius(float radius) {
  radius_ = radius;
  ShapeChanged();
}

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(const types::Vector3& scale) const {
  // A sphere cannot be stretched, so the largest axis counts: a scale of (1, 3, 2) triples the
  // radius.
  const float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
  return std::make_unique<btSphereShape>(std::abs(radius_) * largest);
}

void CapsuleCollider::center(const types::Vector3& center) {
  center_ = center;
  ShapeChanged();
}

void CapsuleCollider::radius(float radius) {
  radius_ = radius;
  ShapeChanged();
}

void CapsuleCollider::height(float height) {
  height_ = height;
  ShapeChanged();
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape(const types::Vector3& scale) const {
  const float radius = std::abs(radius_) * std::max(std::abs(scale.x), std::abs(scale.z));
  // Bullet wants the distance between the cap centres: height 2 and radius 0.5 leave 1. A height
  // below twice the radius gives a sphere.
  const float between = std::abs(height_ * scale.y) - 2 * radius;
  return std::make_unique<btCapsuleShape>(radius, std::max(between, 0.0f));
}

void MeshCollider::mesh(std::shared_ptr<Mesh> mesh) {
  mesh_ = std::move(mesh);
  ShapeChanged();
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(const types::Vector3& scale) const {
  // Without a mesh, or flattened along an axis, there is no shape.
  if (!mesh_ || scale.x * scale.y * scale.z == 0) return nullptr;
  if (!mesh_->tree_) {
    mesh_->RequireWhole();
    mesh_->tree_ = std::make_shared<const MeshTree>(*mesh_);
  }
  return std::make_unique<MeshShape>(mesh_->tree_, btVector3(scale.x, scale.y, scale.z));
}

}  // namespace engine
