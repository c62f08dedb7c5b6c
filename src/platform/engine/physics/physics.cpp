#include "engine/physics/physics.h"

#include <btBulletCollisionCommon.h>

#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <algorithm>
#include <array>
#include <bitset>
#include <cmath>
#include <vector>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "types/log.h"

namespace engine {

// What physics keeps of a collider.
struct PhysicsBody {
  explicit PhysicsBody(Collider& owner) : collider(owner) {}

  Collider& collider;
  // Breaks ties between equally near hits, so that they do not depend on the shape of the search tree.
  int number = 0;
  // Null while the collider is disabled. Kept alive by its last collider.
  std::shared_ptr<Physics::State> world;
  btDbvtNode* leaf = nullptr;
  std::unique_ptr<btCollisionShape> shape;
  types::Vector3 scale;
  btTransform pose;
  bool changed = false;
  bool reshaped = true;
};

namespace {

constexpr float Infinity = std::numeric_limits<float>::infinity();
// Flat shapes get a volume that rounding cannot miss.
constexpr float VolumeMargin = 0.001f;

btVector3 ToBullet(const types::Vector3& v) { return {v.x, v.y, v.z}; }
btQuaternion ToBullet(const types::Quaternion& q) { return {q.x, q.y, q.z, q.w}; }
types::Vector3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

struct Contact {
  float distance = Infinity;
  btVector3 point;
  btVector3 normal;
  PhysicsBody* body = nullptr;

  bool operator<(const Contact& other) const {
    if (distance != other.distance) return distance < other.distance;
    return body && (!other.body || body->number < other.body->number);
  }
};

struct Filter {
  int layers;
  Triggers triggers;

  bool Takes(const Collider& collider) const {
    const SceneObject& object = collider.object();
    return (layers >> object.layer() & 1) && (triggers == Triggers::Included || !collider.isTrigger());
  }
};

RaycastHit ToHit(const Contact& contact) {
  return {FromBullet(contact.point), FromBullet(contact.normal), contact.distance, &contact.body->collider};
}

// A ray with a direction of length 1.
struct UnitRay {
  btVector3 origin;
  btVector3 direction;

  btVector3 At(float distance) const { return origin + direction * distance; }
};

btVector3 Direction(const types::Ray& ray) { return ToBullet(ray.direction.Normalized()); }

btTransform At(const types::Vector3& position) {
  return btTransform(btQuaternion::getIdentity(), ToBullet(position));
}

bool MayMeet(const btDbvtVolume& volume, const UnitRay& ray, const btVector3& halfExtents, float length) {
  float enter = 0;
  float leave = length;
  for (int axis = 0; axis < 3; ++axis) {
    const float low = volume.Mins()[axis] - halfExtents[axis] - ray.origin[axis];
    const float high = volume.Maxs()[axis] + halfExtents[axis] - ray.origin[axis];
    if (ray.direction[axis] == 0) {
      if (low > 0 || high < 0) return false;
      continue;
    }
    const float first = low / ray.direction[axis];
    const float last = high / ray.direction[axis];
    enter = std::max(enter, std::min(first, last));
    leave = std::min(leave, std::max(first, last));
  }
  return enter <= leave;
}

// --- rays against single shapes, in the shape's own space; false when it misses or starts inside

bool HitsBox(const btBoxShape& box, const UnitRay& ray, float length, float& distance, btVector3& normal) {
  const btVector3 half = box.getHalfExtentsWithMargin();
  float enter = -Infinity;
  float leave = Infinity;
  int face = 0;
  for (int axis = 0; axis < 3; ++axis) {
    const float from = ray.origin[axis];
    const float step = ray.direction[axis];
    if (step == 0) {
      if (std::abs(from) > half[axis]) return false;
      continue;
    }
    const float side = step > 0 ? half[axis] : -half[axis];
    const float near = (-side - from) / step;
    if (near > enter) {
      enter = near;
      face = axis;
    }
    leave = std::min(leave, (side - from) / step);
  }
  if (enter < 0 || enter > leave || enter > length) return false;
  distance = enter;
  normal.setZero();
  normal[face] = ray.direction[face] > 0 ? -1.0f : 1.0f;
  return true;
}

// An upright capsule; with no height between its ends, a sphere.
bool HitsCapsule(float radius, float halfHeight, const UnitRay& ray, float length, float& distance,
                 btVector3& normal) {
  const auto nearestOnAxis = [&](const btVector3& point) {
    return btVector3(0, std::clamp(point.y(), -halfHeight, halfHeight), 0);
  };
  if (ray.origin.distance2(nearestOnAxis(ray.origin)) < radius * radius) return false;

  const auto enters = [&](double distanceToMiddle, double squaredMiss, double squaredSpeed) {
    const double under = radius * double(radius) - squaredMiss;
    return under < 0 ? -1.0 : distanceToMiddle - std::sqrt(under / squaredSpeed);
  };
  const double x = ray.origin.x(), y = ray.origin.y(), z = ray.origin.z();
  const double dx = ray.direction.x(), dy = ray.direction.y(), dz = ray.direction.z();
  // First the endless cylinder around the axis, then the ball at the end that the ray passes.
  double enter = -1;
  const double across = dx * dx + dz * dz;
  double end = dy > 0 ? -halfHeight : halfHeight;
  if (across > 1e-12) {
    const double middle = -(x * dx + z * dz) / across;
    const double missX = x + middle * dx, missZ = z + middle * dz;
    const double wall = enters(middle, missX * missX + missZ * missZ, across);
    const double height = y + wall * dy;
    if (wall >= 0 && std::abs(height) <= halfHeight)
      enter = wall;
    else if (wall >= 0)
      end = height > 0 ? halfHeight : -halfHeight;
    else if (std::abs(y) > halfHeight)
      end = y > 0 ? halfHeight : -halfHeight;
  }
  if (enter < 0) {
    const double middle = -(x * dx + (y - end) * dy + z * dz);
    const double missX = x + middle * dx, missY = y - end + middle * dy, missZ = z + middle * dz;
    enter = enters(middle, missX * missX + missY * missY + missZ * missZ, 1);
  }
  if (enter < 0 || enter > length) return false;
  distance = static_cast<float>(enter);
  const btVector3 point = ray.At(distance);
  normal = (point - nearestOnAxis(point)).safeNormalize();
  return true;
}

bool HitsMesh(btScaledBvhTriangleMeshShape& mesh, const UnitRay& ray, float length, float& distance,
              btVector3& normal) {
  struct Nearest final : btTriangleRaycastCallback {
    using btTriangleRaycastCallback::btTriangleRaycastCallback;
    btScalar reportHit(const btVector3& struckNormal, btScalar fraction, int, int) override {
      normal = struckNormal;
      return fraction;
    }
    btVector3 normal;
  };
  const btVector3 scale = mesh.getLocalScaling();
  const btVector3 from = ray.origin / scale, to = ray.At(length) / scale;
  Nearest nearest(from, to, btTriangleRaycastCallback::kF_FilterBackfaces);
  mesh.getChildShape()->performRaycast(&nearest, from, to);
  if (nearest.m_hitFraction >= 1) return false;
  distance = nearest.m_hitFraction * length;
  normal = (nearest.normal / scale).normalized();
  return true;
}

bool Hits(btCollisionShape& shape, const UnitRay& ray, float length, float& distance, btVector3& normal) {
  switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE:
      return HitsBox(static_cast<const btBoxShape&>(shape), ray, length, distance, normal);
    case SPHERE_SHAPE_PROXYTYPE:
      return HitsCapsule(static_cast<const btSphereShape&>(shape).getRadius(), 0, ray, length, distance,
                         normal);
    case CAPSULE_SHAPE_PROXYTYPE: {
      const auto& capsule = static_cast<const btCapsuleShape&>(shape);
      return HitsCapsule(capsule.getRadius(), capsule.getHalfHeight(), ray, length, distance, normal);
    }
    default:
      return HitsMesh(static_cast<btScaledBvhTriangleMeshShape&>(shape), ray, length, distance, normal);
  }
}

// --- solids against single shapes

// A sphere or a box where a query has it.
struct Solid {
  const btConvexShape& shape;
  btTransform pose;
};

// Lowers the contact's distance to that between the solid and a convex shape: negative where they overlap.
void Approach(const Solid& solid, const btConvexShape& shape, const btTransform& pose, Contact& contact) {
  btVoronoiSimplexSolver simplex;
  btGjkEpaPenetrationDepthSolver depth;
  btGjkPairDetector detector(&solid.shape, &shape, &simplex, &depth);
  btGjkPairDetector::ClosestPointInput input;
  input.m_transformA = solid.pose;
  input.m_transformB = pose;
  btPointCollector closest;
  detector.getClosestPoints(input, closest, nullptr);
  if (!closest.m_hasResult || closest.m_distance >= contact.distance) return;
  contact.distance = closest.m_distance;
  contact.point = closest.m_pointInWorld;
  contact.normal = closest.m_normalOnBInWorld;
}

bool Touches(const Solid& solid, btCollisionShape& shape, const btTransform& pose, Contact& contact) {
  if (shape.isConvex()) {
    Approach(solid, static_cast<const btConvexShape&>(shape), pose, contact);
    return contact.distance <= 0;
  }
  struct EachTriangle final : btTriangleCallback {
    EachTriangle(const Solid& with, const btTransform& at, Contact& nearest)
        : solid(with), pose(at), contact(nearest) {}
    void processTriangle(btVector3* corners, int, int) override {
      btTriangleShape triangle(corners[0], corners[1], corners[2]);
      triangle.setMargin(0);
      Approach(solid, triangle, pose, contact);
    }
    const Solid& solid;
    const btTransform& pose;
    Contact& contact;
  } eachTriangle(solid, pose, contact);
  btVector3 low, high;
  solid.shape.getAabb(pose.inverseTimes(solid.pose), low, high);
  static_cast<btConcaveShape&>(shape).processAllTriangles(&eachTriangle, low, high);
  return contact.distance <= 0;
}

bool Strikes(const Solid& solid, const btVector3& path, btCollisionShape& shape, const btTransform& pose,
             Contact& contact) {
  btTransform end = solid.pose;
  end.getOrigin() += path;
  btCollisionWorld::ClosestConvexResultCallback nearest(solid.pose.getOrigin(), end.getOrigin());
  btCollisionObject unused;
  btCollisionWorld::objectQuerySingle(&solid.shape, solid.pose, end, &unused, &shape, pose, nearest, 0);
  if (!nearest.hasHit()) return false;
  contact.distance = nearest.m_closestHitFraction * path.length();
  contact.point = nearest.m_hitPointWorld;
  contact.normal = nearest.m_hitNormalWorld;
  return true;
}

}  // namespace

struct Physics::State {
  btDbvt tree;
  std::vector<PhysicsBody*> changed;
  int lastNumber = 0;
  // For each layer, those that it does not meet.
  std::array<std::bitset<Layers::Count>, Layers::Count> apart;
  // Reused by every query.
  std::vector<const btDbvtNode*> path;
  std::vector<Contact> contacts;

  void Enter(PhysicsBody& body) {
    body.number = ++lastNumber;
    Changed(body);
  }

  void Leave(PhysicsBody& body) {
    if (body.leaf) tree.remove(std::exchange(body.leaf, nullptr));
    if (std::exchange(body.changed, false)) std::erase(changed, &body);
  }

  void Changed(PhysicsBody& body) {
    if (!std::exchange(body.changed, true)) changed.push_back(&body);
  }

  void CatchUp() {
    for (PhysicsBody* body : changed) {
      body->changed = false;
      try {
        Place(*body);
      } catch (...) {
        types::Log::CurrentException(body->collider.object().name());
      }
    }
    changed.clear();
  }

  void Place(PhysicsBody& body) {
    const SceneObject& object = body.collider.object();
    const types::Vector3 scale = object.LossyScale();
    if (std::exchange(body.reshaped, false) || !(scale == body.scale)) {
      if (body.leaf) tree.remove(std::exchange(body.leaf, nullptr));
      body.scale = scale;
      body.shape = nullptr;
      body.shape = body.collider.MakeShape(scale);
    }
    if (!body.shape) return;
    body.pose =
        btTransform(ToBullet(object.rotation()), ToBullet(object.TransformPoint(body.collider.Middle())));
    btVector3 low, high;
    body.shape->getAabb(body.pose, low, high);
    btDbvtVolume volume = btDbvtVolume::FromMM(low, high);
    volume.Expand(btVector3(VolumeMargin, VolumeMargin, VolumeMargin));
    if (body.leaf)
      tree.update(body.leaf, volume);
    else
      body.leaf = tree.insert(volume, &body);
  }

  // Visits the bodies that a box with these half extents may meet on its way. The visitor gives the length
  // that is left to search; what lies exactly at its end is still visited, so that the order of the visits
  // never matters.
  template <class Visit>
  void Search(const UnitRay& ray, const btVector3& halfExtents, float length, const Filter& filter,
              Visit visit) {
    if (!tree.m_root) return;
    path.assign(1, tree.m_root);
    while (!path.empty()) {
      const btDbvtNode* node = path.back();
      path.pop_back();
      if (!MayMeet(node->volume, ray, halfExtents, length)) continue;
      if (node->isinternal()) {
        path.push_back(node->childs[0]);
        path.push_back(node->childs[1]);
        continue;
      }
      PhysicsBody& body = *static_cast<PhysicsBody*>(node->data);
      if (filter.Takes(body.collider)) length = visit(body);
    }
  }

  // The length, or less where nothing lies that far away.
  float Reach(const btVector3& from, const btVector3& halfExtents, float length) const {
    if (!tree.m_root) return 0;
    const btDbvtVolume& all = tree.m_root->volume;
    const btVector3 farthest = (from - all.Center()).absolute() + all.Extents() + halfExtents;
    return std::min(length, farthest.length());
  }

  Contact Cast(const UnitRay& ray, float distance, const Filter& filter) {
    CatchUp();
    const btVector3 point(0, 0, 0);
    const float length = Reach(ray.origin, point, distance);
    Contact nearest;
    nearest.distance = length;
    Search(ray, point, length, filter, [&](PhysicsBody& body) {
      const btMatrix3x3& turned = body.pose.getBasis();
      const UnitRay local{(ray.origin - body.pose.getOrigin()) * turned, ray.direction * turned};
      Contact contact;
      contact.body = &body;
      if (Hits(*body.shape, local, length, contact.distance, contact.normal) && contact < nearest)
        nearest = contact;
      return nearest.distance;
    });
    if (nearest.body) {
      nearest.normal = nearest.body->pose.getBasis() * nearest.normal;
      nearest.point = ray.At(nearest.distance);
    }
    return nearest;
  }

  // Leaves everything that the solid meets in `contacts`, nearest first.
  void Cast(const Solid& solid, const btVector3& direction, float distance, const Filter& filter) {
    CatchUp();
    contacts.clear();
    btVector3 low, high;
    solid.shape.getAabb(solid.pose, low, high);
    const btVector3 halfExtents = (high - low) / 2;
    const btVector3 from = solid.pose.getOrigin();
    const float length = Reach(from, halfExtents, distance);
    Search({from, direction}, halfExtents, length, filter, [&](PhysicsBody& body) {
      Contact contact;
      contact.body = &body;
      if (Touches(solid, *body.shape, body.pose, contact)) {
        contact.distance = 0;
        contacts.push_back(contact);
      } else if (Strikes(solid, direction * length, *body.shape, body.pose, contact)) {
        contacts.push_back(contact);
      }
      return length;
    });
    std::ranges::sort(contacts, std::less<>());
  }

  std::optional<RaycastHit> NearestContact() const {
    if (contacts.empty()) return std::nullopt;
    return ToHit(contacts.front());
  }
};

Physics::Physics(Device&) : state_(std::make_shared<State>()) {}
Physics::~Physics() = default;

Physics& Device::physics() { return Part<Physics>(); }

void Physics::SetLayersMeet(int layer, int other, bool meet) {
  Layers::RequireIndex(layer);
  Layers::RequireIndex(other);
  state_->apart[layer][other] = !meet;
  state_->apart[other][layer] = !meet;
}

int Physics::LayersThatMeet(int layer) const {
  Layers::RequireIndex(layer);
  return static_cast<int>((~state_->apart[layer]).to_ulong());
}

std::optional<RaycastHit> Physics::Raycast(const types::Ray& ray, float distance, int layers,
                                           Triggers triggers) {
  const Contact nearest = state_->Cast({ToBullet(ray.origin), Direction(ray)}, distance, {layers, triggers});
  if (!nearest.body) return std::nullopt;
  return ToHit(nearest);
}

std::optional<RaycastHit> Physics::SphereCast(const types::Ray& ray, float radius, float distance, int layers,
                                              Triggers triggers) {
  const btSphereShape sphere(radius);
  state_->Cast(Solid{sphere, At(ray.origin)}, Direction(ray), distance, {layers, triggers});
  return state_->NearestContact();
}

std::optional<RaycastHit> Physics::BoxCast(const types::Ray& ray, const types::Vector3& halfExtents,
                                           const types::Quaternion& rotation, float distance, int layers,
                                           Triggers triggers) {
  const btBoxShape box(ToBullet(halfExtents));
  const btTransform pose(ToBullet(rotation), ToBullet(ray.origin));
  state_->Cast(Solid{box, pose}, Direction(ray), distance, {layers, triggers});
  return state_->NearestContact();
}

int Physics::SphereCastAll(const types::Ray& ray, float radius, std::span<RaycastHit> hits, float distance,
                           int layers, Triggers triggers) {
  const btSphereShape sphere(radius);
  state_->Cast(Solid{sphere, At(ray.origin)}, Direction(ray), distance, {layers, triggers});
  const std::size_t count = std::min(hits.size(), state_->contacts.size());
  std::transform(state_->contacts.begin(), state_->contacts.begin() + count, hits.begin(), ToHit);
  return static_cast<int>(count);
}

int Physics::OverlapSphere(const types::Vector3& center, float radius, std::span<Handle<Collider>> colliders,
                           int layers, Triggers triggers) {
  state_->CatchUp();
  std::vector<Contact>& contacts = state_->contacts;
  contacts.clear();
  const btSphereShape sphere(radius);
  const Solid solid{sphere, At(center)};
  state_->Search({ToBullet(center), {0, 0, 0}}, {radius, radius, radius}, 0, {layers, triggers},
                 [&](PhysicsBody& body) {
                   Contact contact;
                   contact.body = &body;
                   if (Touches(solid, *body.shape, body.pose, contact)) contacts.push_back(contact);
                   return 0.0f;
                 });
  std::ranges::sort(contacts, std::less<>());
  const std::size_t count = std::min(colliders.size(), contacts.size());
  for (std::size_t i = 0; i < count; ++i) colliders[i] = &contacts[i].body->collider;
  return static_cast<int>(count);
}

Collider::Collider() : body_(std::make_unique<PhysicsBody>(*this)) {}

Collider::~Collider() { OnDisabled(); }

void Collider::OnEnabled() {
  body_->world = Device::Current().physics().state_;
  body_->world->Enter(*body_);
}

void Collider::OnDisabled() {
  if (auto world = std::exchange(body_->world, nullptr)) world->Leave(*body_);
}

void Collider::OnPoseChanged() {
  if (body_->world) body_->world->Changed(*body_);
}

void Collider::ShapeChanged() {
  body_->reshaped = true;
  OnPoseChanged();
}

}  // namespace engine
