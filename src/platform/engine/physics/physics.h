#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <span>

#include "engine/device/frame.h"
#include "engine/objects/layers.h"
#include "engine/physics/colliders.h"
#include "types/maths.h"

namespace engine {

class Device;

enum class Triggers { Ignored, Included };

struct RaycastHit {
  types::Vector3 point;
  // Points away from what was struck.
  types::Vector3 normal;
  // How far the ray, or the middle of the cast shape, went.
  float distance = 0;
  Handle<Collider> collider;

  // The struck collider's own object.
  SceneObject& object() const { return collider->object(); }
};

// Where colliders stand, and queries among them. A query sees every change made before it in the same frame:
// moved, switched, resized and destroyed objects. The length of a direction does not matter; distances are in
// metres. A cast shape strikes at distance 0 what it touches where it starts; a ray does not see a collider
// that it starts in. A cast box is rounded: what the last 6 cm at an edge would strike, it strikes a little
// later, and what only a corner would touch, it may miss.
class Physics {
 public:
  static constexpr float Unlimited = std::numeric_limits<float>::infinity();
  static constexpr int DefaultLayers = ~(1 << Layers::IgnoreRaycast);

  explicit Physics(Device& device);
  ~Physics();
  Physics(const Physics&) = delete;
  Physics& operator=(const Physics&) = delete;

  // In metres per second squared, for those who move things: nothing falls by itself.
  const types::Vector3& gravity() const { return gravity_; }
  void gravity(const types::Vector3& gravity) { gravity_ = gravity; }

  // Which layers meet each other, in both directions; at first all do. Triggers and character controllers go
  // by this, queries by the mask that they are given.
  void SetLayersMeet(int layer, int other, bool meet);
  int LayersThatMeet(int layer) const;

  // The nearest hit, or nothing.
  std::optional<RaycastHit> Raycast(const types::Ray& ray, float distance = Unlimited,
                                    int layers = DefaultLayers, Triggers triggers = Triggers::Included);
  std::optional<RaycastHit> SphereCast(const types::Ray& ray, float radius, float distance = Unlimited,
                                       int layers = DefaultLayers, Triggers triggers = Triggers::Included);
  std::optional<RaycastHit> BoxCast(const types::Ray& ray, const types::Vector3& halfExtents,
                                    const types::Quaternion& rotation, float distance = Unlimited,
                                    int layers = DefaultLayers, Triggers triggers = Triggers::Included);

  // Fill the caller's buffer with the nearest hits, nearest first, one for each collider, and give their
  // number.
  int SphereCastAll(const types::Ray& ray, float radius, std::span<RaycastHit> hits,
                    float distance = Unlimited, int layers = DefaultLayers,
                    Triggers triggers = Triggers::Included);
  int OverlapSphere(const types::Vector3& center, float radius, std::span<Handle<Collider>> colliders,
                    int layers = DefaultLayers, Triggers triggers = Triggers::Included);

 private:
  friend class Collider;

  std::shared_ptr<PhysicsWorld> world_;
  Hook simulation_;
  types::Vector3 gravity_{0, -9.81f, 0};
};

}  // namespace engine
