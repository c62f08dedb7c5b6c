#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <span>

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
// moved, switched, resized and destroyed objects.
//
// The length of a direction does not matter; distances are in metres. A cast shape strikes at distance 0 what
// it touches where it starts; a ray does not see a collider that it starts in.
class Physics {
 public:
  static constexpr float Unlimited = std::numeric_limits<float>::infinity();
  static constexpr int DefaultLayers = ~(1 << Layers::IgnoreRaycast);

  explicit Physics(Device& device);
  ~Physics();
  Physics(const Physics&) = delete;
  Physics& operator=(const Physics&) = delete;

  // Which layers meet each other, in both directions; at first all do. Queries go by the mask that they are
  // given: whatever moves on a layer asks with LayersThatMeet.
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
  friend struct PhysicsBody;
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace engine
