#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/physics/bounds_tree.h"
#include "engine/physics/physics.h"
#include "engine/physics/shapes.h"
#include "engine/physics/trigger_tracker.h"

// What stands behind Physics and the colliders. For the physics' own sources.
namespace engine {

// What physics keeps of a collider.
struct PhysicsBody {
  explicit PhysicsBody(Collider& owner);
  ~PhysicsBody();

  static PhysicsBody& Of(const Collider& collider) { return *collider.body_; }

  // Brings shape and pose up to date with the object. There may be no shape afterwards.
  void Follow();
  geometry::PlacedShape Placed() const { return {*shape, pose}; }
  btDbvtVolume Volume() const;

  Collider& collider;
  // Breaks ties between equally near hits, so that they do not depend on the shape of the search tree.
  int number = 0;
  // Null while the collider is disabled. Kept alive by its last collider.
  std::shared_ptr<PhysicsWorld> world;
  // Both null while queries cannot find it.
  BoundsTree* tree = nullptr;
  btDbvtNode* leaf = nullptr;
  // Its place among the bodies that the world has to catch up with.
  std::optional<std::size_t> changedAt;
  // And among those that may lag until a query looks at their layer.
  std::optional<std::size_t> laggingAt;
  // As it was when the world last caught up with it.
  int layer = 0;

  std::unique_ptr<btCollisionShape> shape;
  bool reshaped = true;
  types::Vector3 scale;
  btTransform pose;

  TriggerState triggers;
};

struct Contact : geometry::Touch {
  PhysicsBody* body;
};

struct BodyFilter {
  int layers;
  Triggers triggers;
  // Left out with all below it.
  const SceneObject* except = nullptr;
};

// The enabled colliders of a device. Changes are only noted; whoever asks something has them worked in first.
class PhysicsWorld {
 public:
  void Enter(PhysicsBody& body);
  void Leave(PhysicsBody& body);
  void Changed(PhysicsBody& body);
  // Bodies on a layer that meets none, such as the hitboxes of a walking crowd, only if it is among these.
  void CatchUp(int layers);

  void SetLayersMeet(int layer, int other, bool meet);
  int LayersThatMeet(int layer) const { return static_cast<int>(~apart_[layer]); }

  // The nearest contact. What a shape touches from the start has the distance 0.
  std::optional<Contact> CastRay(const geometry::UnitRay& ray, float length, const BodyFilter& filter);
  std::optional<Contact> CastCapsule(const geometry::Capsule& capsule, const btVector3& direction,
                                     float length, geometry::AtStart atStart, const BodyFilter& filter);
  std::optional<Contact> CastBox(const geometry::Box& box, const btVector3& direction, float length,
                                 const BodyFilter& filter);

  // One contact for each body, nearest or deepest first; valid until the next call of either.
  std::span<const Contact> CastCapsuleThroughAll(const geometry::Capsule& capsule, const btVector3& direction,
                                                 float length, const BodyFilter& filter);
  std::span<const Contact> Touching(const geometry::Capsule& capsule, const BodyFilter& filter);

  // Fills the list with the bodies that this one overlaps, where one of the two is a trigger and their layers
  // meet, in the order in which they were enabled.
  void FindTriggerOverlaps(const PhysicsBody& body, std::vector<PhysicsBody*>& found);

  TriggerTracker& tracker() { return tracker_; }

 private:
  void Settle();
  void WorkIn(PhysicsBody& body);
  void Place(PhysicsBody& body);
  float Reach(const btVector3& from, const btVector3& halfExtents, float length) const;
  template <class Visit>
  void Search(const geometry::UnitRay& ray, const btVector3& halfExtents, const float& length,
              const BodyFilter& filter, Visit visit) const;
  template <class Cast>
  std::optional<Contact> Nearest(const geometry::UnitRay& ray, const btVector3& halfExtents, float length,
                                 const BodyFilter& filter, Cast cast);

  // Apart, since most queries leave triggers out and a solid that moves asks for nothing else.
  BoundsTree solids_;
  BoundsTree triggers_;
  // Null where a body has left since.
  std::vector<PhysicsBody*> changed_;
  std::vector<PhysicsBody*> lagging_;
  int laggingLayers_ = 0;
  int lastNumber_ = 0;
  // For each layer, the mask of those that it does not meet.
  std::array<unsigned, Layers::Count> apart_{};
  std::vector<Contact> contacts_;
  TriggerTracker tracker_;
};

}  // namespace engine
