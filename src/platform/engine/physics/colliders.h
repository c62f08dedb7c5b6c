#pragma once

#include <memory>
#include <vector>

#include "engine/content/mesh.h"
#include "engine/objects/component.h"
#include "types/maths.h"

class btCollisionShape;

namespace engine {

class PhysicsWorld;
struct PhysicsBody;

// Gives its object a shape that physics queries find, on the layer of the object. The shape follows the
// object's pose and scale.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  // A trigger blocks nothing; queries can leave triggers out. It tells what it overlaps: see triggers.h.
  bool isTrigger() const { return isTrigger_; }
  void isTrigger(bool isTrigger);
  // The box around it along the axes of the world, also while it is disabled.
  types::Bounds bounds() const;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyRequested() override { OnDisabled(); }
  void OnPoseChanged() override;

 protected:
  // To be called whenever what MakeShape reads has changed.
  void ShapeChanged();

  bool isTrigger_ = false;

 private:
  friend struct PhysicsBody;

  virtual std::unique_ptr<btCollisionShape> MakeShape(const types::Vector3& scale) const = 0;
  // Where the middle of the shape lies on the object.
  virtual types::Vector3 Middle() const { return {}; }

  std::unique_ptr<PhysicsBody> body_;
};

class BoxCollider final : public Collider {
 public:
  const types::Vector3& center() const { return center_; }
  void center(const types::Vector3& center);
  const types::Vector3& size() const { return size_; }
  void size(const types::Vector3& size);

  RECORD(BoxCollider, (isTrigger_), (center_), (size_))

 private:
  std::unique_ptr<btCollisionShape> MakeShape(const types::Vector3& scale) const override;
  types::Vector3 Middle() const override { return center_; }

  types::Vector3 center_;
  types::Vector3 size_{1, 1, 1};
};

class SphereCollider final : public Collider {
 public:
  const types::Vector3& center() const { return center_; }
  void center(const types::Vector3& center);
  float radius() const { return radius_; }
  void radius(float radius);

  RECORD(SphereCollider, (isTrigger_), (center_), (radius_))

 private:
  std::unique_ptr<btCollisionShape> MakeShape(const types::Vector3& scale) const override;
  types::Vector3 Middle() const override { return center_; }

  types::Vector3 center_;
  float radius_ = 0.5f;
};

// Stands upright on its object.
class CapsuleCollider : public Collider {
 public:
  const types::Vector3& center() const { return center_; }
  void center(const types::Vector3& center);
  float radius() const { return radius_; }
  void radius(float radius);
  // From end to end, the round caps included.
  float height() const { return height_; }
  void height(float height);

  RECORD(CapsuleCollider, (isTrigger_), (center_), (radius_), (height_))

 protected:
  types::Vector3 center_;
  float radius_ = 0.5f;
  float height_ = 2;

 private:
  std::unique_ptr<btCollisionShape> MakeShape(const types::Vector3& scale) const override;
  types::Vector3 Middle() const override { return center_; }
};

// Rays meet its triangles only from the front.
class MeshCollider final : public Collider {
 public:
  const std::shared_ptr<Mesh>& mesh() const { return mesh_; }
  void mesh(std::shared_ptr<Mesh> mesh);

  RECORD(MeshCollider, (isTrigger_), (mesh_))

 private:
  std::unique_ptr<btCollisionShape> MakeShape(const types::Vector3& scale) const override;

  std::shared_ptr<Mesh> mesh_;
};

}  // namespace engine
