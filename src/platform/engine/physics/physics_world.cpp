/*
 * Keeps the enabled bodies in two bounds trees, one for solids and one for triggers, and answers
 * casts and overlap queries from them. Enter and Changed only note a body in a list; CatchUp later
 * brings its shape, pose and tree up to date. Casts and Touching catch up first, then search the
 * trees by bounds and test the exact shape of what they find. FindTriggerOverlaps does not catch
 * up, so it sees bodies as they were last worked in. A body in a tree has a shape, which Placed
 * relies on.
 */
#include "engine/physics/physics_world.h"

#include <BulletCollision/CollisionShapes/btCollisionShape.h>
#include <algorithm>
#include <utility>

#include "engine/objects/scene_object.h"
#include "types/log.h"

namespace engine {
namespace {

using geometry::AtStart;
using geometry::Capsule;
using geometry::PlacedShape;
using geometry::ToBullet;
using geometry::Touch;
using geometry::UnitRay;

// Flat shapes get a volume that rounding cannot miss.
constexpr float VolumeMargin = 0.001f;

bool IsNearer(const Contact& one, const Contact& other) {
  if (one.distance != other.distance) return one.distance < other.distance;
  return one.body->number < other.body->number;
}

Contact Struck(const Touch& touch, PhysicsBody& body) {
  // Bodies that the shape already reaches into thus tie at 0, and their numbers decide.
  return {{std::max(touch.distance, 0.0f), touch.point, touch.normal}, &body};
}

bool IsOn(int layers, const PhysicsBody& body) { return layers >> body.collider.object().layer() & 1; }

bool Takes(const BodyFilter& filter, const PhysicsBody& body) {
  return IsOn(filter.layers, body) && !(filter.except && body.collider.object().IsChildOf(*filter.except));
}

void Unplace(PhysicsBody& body) {
  if (body.tree) std::exchange(body.tree, nullptr)->Remove(std::exchange(body.leaf, nullptr));
}

}  // namespace

PhysicsBody::PhysicsBody(Collider& owner) : collider(owner) {}

PhysicsBody::~PhysicsBody() {
  if (world) world->Leave(*this);
}

void PhysicsBody::Follow() {
  const SceneObject& object = collider.object();
  const types::Vector3 presentScale = object.LossyScale();
  if (std::exchange(reshaped, false) || !(presentScale == scale)) {
    // Out of the tree before the shape goes, since queries dereference the shape of what they find
    // there. The scale is noted before MakeShape, so a failure is not tried again until scale or
    // reshaped changes.
    Unplace(*this);
    scale = presentScale;
    shape = nullptr;  // also where making the new one fails
    shape = collider.MakeShape(scale);
  }
  pose = btTransform(ToBullet(object.rotation()), ToBullet(object.TransformPoint(collider.Middle())));
}

btDbvtVolume PhysicsBody::Volume() const {
  btVector3 low = pose.getOrigin(), high = low;
  if (shape) shape->getAabb(pose, low, high);
  return btDbvtVolume::FromMM(low, high);
}

// --- bodies come, change and go

void PhysicsWorld::Enter(PhysicsBody& body) {
  body.number = ++lastNumber_;
  Changed(body);
}

void PhysicsWorld::Leave(PhysicsBody& body) {
  Unplace(body);
  // The slot is emptied, not erased, so that the places other bodies hold stay right.
  if (const auto place = std::exchange(body.changedAt, std::nullopt)) changed_[*place] = nullptr;
  // The last body fills the gap: when A leaves A, B, C, then C takes place 0. A body that is
  // itself the last is put onto itself, so its own place is reset only at the end.
  if (const auto place = body.laggingAt) {
    (lagging_[*place] = lagging_.back())->laggingAt = place;
    lagging_.pop_back();
    body.laggingAt.reset();
  }
  if (!body.triggers.overlaps.empty()) tracker_.Stir(body);
}

void PhysicsWorld::Changed(PhysicsBody& body) {
  if (body.changedAt) return;
  // A body may wait only in a tree and under an unchanged layer: a query for its new layer would
  // not find that layer's bit in the mask and would miss it. If the layer changes while the body
  // lags, it stands in both lists.
  if (body.tree && LayersThatMeet(body.layer) == 0 && body.layer == body.collider.object().layer()) {
    laggingLayers_ |= 1 << body.layer;
    if (body.laggingAt) return;
    body.laggingAt = lagging_.size();
    return lagging_.push_back(&body);
  }
  body.changedAt = changed_.size();
  changed_.push_back(&body);
}

void PhysicsWorld::CatchUp(int layers) {
  for (PhysicsBody* body : changed_) {
    if (!body) continue;
    body->changedAt.reset();
    tracker_.Stir(*body);
    WorkIn(*body);
  }
  changed_.clear();
  Settle();
  // One lagging layer asked for brings in all that lag, so that list and mask are emptied
  // together. The tracker is not stirred for them, as a body whose layer meets none has no trigger
  // overlaps.
  if (!(layers & laggingLayers_)) return;
  for (PhysicsBody* body : lagging_) {
    body->laggingAt.reset();
    WorkIn(*body);
  }
  lagging_.clear();
  laggingLayers_ = 0;
  Settle();
}

void PhysicsWorld::Settle() {
  solids_.Settle();
  triggers_.Settle();
}

void PhysicsWorld::WorkIn(PhysicsBody& body) {
  body.layer = body.collider.object().layer();
  try {
    // A collider whose shape cannot be made is logged and stays out of the trees, while the rest
    // are still worked in.
    Place(body);
  } catch (...) {
    types::Log::CurrentException(body.collider.object().name());
  }
}

void PhysicsWorld::Place(PhysicsBody& body) {
  body.Follow();
  if (!body.shape) return;
  btDbvtVolume volume = body.Volume();
  volume.Expand({VolumeMargin, VolumeMargin, VolumeMargin});
  BoundsTree& tree = body.collider.isTrigger() ? triggers_ : solids_;
  if (body.tree == &tree) return tree.Move(body.leaf, volume);
  // Reached by a new body, a new shape, or a collider that became a trigger or ceased to be one.
  // The tree is noted last, so a failing Insert leaves both fields null.
  Unplace(body);
  body.leaf = tree.Insert(body, volume);
  body.tree = &tree;
}

void PhysicsWorld::SetLayersMeet(int layer, int other, bool meet) {
  // Lagging bodies wait because their layer meets none, which this call may end.
  if (laggingLayers_ != 0) CatchUp(laggingLayers_);
  // Both directions are kept alike: parting 3 and 5 sets bit 5 in apart_[3] and bit 3 in
  // apart_[5].
  for (const auto& [row, column] : {std::pair(layer, other), std::pair(other, layer)}) {
    apart_[row] = meet ? apart_[row] & ~(1u << column) : apart_[row] | 1u << column;
  }
  // Overlaps can begin or end here though nothing moved. Stirring the triggers is enough, since
  // each pair has one.
  triggers_.ForAll([&](PhysicsBody& trigger) { tracker_.Stir(trigger); });
}

// --- queries

// The length, or less where nothing lies that far away.
float PhysicsWorld::Reach(const btVector3& from, const btVector3& halfExtents, float length) const {
  return std::min(length, std::max(solids_.Reach(from, halfExtents), triggers_.Reach(from, halfExtents)));
}

template <class Visit>
void PhysicsWorld::Search(const UnitRay& ray, const btVector3& halfExtents, const float& length,
                          const BodyFilter& filter, Visit visit) const {
  const auto visitTaken = [&](PhysicsBody& body) {
    if (Takes(filter, body)) visit(body);
  };
  // The length is a reference that visit may shorten, so the search among triggers begins with
  // what the solids have left of it.
  solids_.Along(ray, halfExtents, length, visitTaken);
  if (filter.triggers == Triggers::Included) triggers_.Along(ray, halfExtents, length, visitTaken);
}

template <class Cast>
std::optional<Contact> PhysicsWorld::Nearest(const UnitRay& ray, const btVector3& halfExtents, float length,
                                             const BodyFilter& filter, Cast cast) {
  CatchUp(filter.layers);
  const float reach = Reach(ray.origin, halfExtents, length);
  float left = reach;
  std::optional<Contact> nearest;
  Search(ray, halfExtents, left, filter, [&](PhysicsBody& body) {
    // Casts over the full reach, not over what is left, so a touch does not depend on the order of
    // visits. After a hit at 12, left is 12, and a later one at 30 changes nothing.
    const std::optional<Touch> touch = cast(reach, body.Placed());
    if (!touch) return;
    const Contact contact = Struck(*touch, body);
    if (!nearest || IsNearer(contact, *nearest)) nearest = contact;
    left = nearest->distance;
  });
  return nearest;
}

std::optional<Contact> PhysicsWorld::CastRay(const UnitRay& ray, float length, const BodyFilter& filter) {
  return Nearest(ray, {0, 0, 0}, length, filter,
                 [&](float reach, const PlacedShape& shape) { return geometry::CastRay(ray, reach, shape); });
}

std::optional<Contact> PhysicsWorld::CastCapsule(const Capsule& capsule, const btVector3& direction,
                                                 float length, AtStart atStart, const BodyFilter& filter) {
  return Nearest({capsule.Middle(), direction}, capsule.HalfExtents(), length, filter,
                 [&](float reach, const PlacedShape& shape) {
                   return geometry::CastCapsule(capsule, direction, reach, atStart, shape);
                 });
}

std::optional<Contact> PhysicsWorld::CastBox(const geometry::Box& box, const btVector3& direction,
                                             float length, const BodyFilter& filter) {
  return Nearest(
      {box.pose.getOrigin(), direction}, box.HalfExtents(), length, filter,
      [&](float reach, const PlacedShape& shape) { return geometry::CastBox(box, direction, reach, shape); });
}

std::span<const Contact> PhysicsWorld::CastCapsuleThroughAll(const Capsule& capsule,
                                                             const btVector3& direction, float length,
                                                             const BodyFilter& filter) {
  CatchUp(filter.layers);
  contacts_.clear();
  const float reach = Reach(capsule.Middle(), capsule.HalfExtents(), length);
  Search({capsule.Middle(), direction}, capsule.HalfExtents(), reach, filter, [&](PhysicsBody& body) {
    if (const auto touch = geometry::CastCapsule(capsule, direction, reach, AtStart::Strikes, body.Placed()))
      contacts_.push_back(Struck(*touch, body));
  });
  std::ranges::sort(contacts_, IsNearer);
  return contacts_;
}

std::span<const Contact> PhysicsWorld::Touching(const Capsule& capsule, const BodyFilter& filter) {
  CatchUp(filter.layers);
  contacts_.clear();
  // With no direction and no length the search stays in place. Distances are not raised to 0 as in
  // Struck, so the deepest overlap, the most negative, sorts first.
  Search({capsule.Middle(), {0, 0, 0}}, capsule.HalfExtents(), 0, filter, [&](PhysicsBody& body) {
    if (const auto touch = geometry::DeepestTouch(capsule, body.Placed()))
      contacts_.push_back({*touch, &body});
  });
  std::ranges::sort(contacts_, IsNearer);
  return contacts_;
}

void PhysicsWorld::FindTriggerOverlaps(const PhysicsBody& body, std::vector<PhysicsBody*>& found) {
  found.clear();
  if (!body.tree) return;
  const int layers = LayersThatMeet(body.collider.object().layer());
  if (layers == 0) return;
  const auto test = [&](PhysicsBody& other) {
    if (&other != &body && IsOn(layers, other) && geometry::Overlap(body.Placed(), other.Placed()))
      found.push_back(&other);
  };
  triggers_.Within(body.leaf->volume, test);
  // A solid looks only among triggers, so every pair found has a trigger in it.
  if (body.tree == &triggers_) solids_.Within(body.leaf->volume, test);
  std::ranges::sort(found, {}, &PhysicsBody::number);
}

}  // namespace engine
