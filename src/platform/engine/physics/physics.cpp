/*
 * Turns the public queries into calls on a shared PhysicsWorld, and its contacts back into hits or
 * handles. On the way in, directions are brought to length 1 and a sphere becomes a capsule whose
 * ends are the same; on the way out, a list is cut to the caller's buffer. Apart from the queries,
 * a hook on Moment::Simulation steps the world's trigger tracker.
 */
#include "engine/physics/physics.h"

#include <algorithm>

#include "engine/device/device.h"
#include "engine/physics/physics_world.h"

namespace engine {
namespace {

using geometry::FromBullet;
using geometry::ToBullet;

// A point of a cast is its origin plus direction times distance, so distances are in metres only
// if the direction has length 1.
btVector3 Direction(const types::Ray& ray) { return ToBullet(ray.direction.Normalized()); }

geometry::Capsule Sphere(const types::Vector3& center, float radius) {
  return {ToBullet(center), ToBullet(center), radius};
}

RaycastHit ToHit(const Contact& contact) {
  return {FromBullet(contact.point), FromBullet(contact.normal), contact.distance, &contact.body->collider};
}

std::optional<RaycastHit> ToHit(const std::optional<Contact>& contact) {
  return contact ? std::optional(ToHit(*contact)) : std::nullopt;
}

template <class T, class Convert>
int Fill(std::span<T> buffer, std::span<const Contact> contacts, Convert convert) {
  // Contacts come sorted, so a short buffer keeps the first ones: of 5 contacts a buffer of 3
  // takes 3, and 3 is returned. An empty buffer gives 0.
  const std::size_t count = std::min(buffer.size(), contacts.size());
  std::ranges::transform(contacts.first(count), buffer.begin(), convert);
  return static_cast<int>(count);
}

}  // namespace

Physics::Physics(Device& device)
    : world_(std::make_shared<PhysicsWorld>()),
      simulation_(device.frame().On(Moment::Simulation, [this] { world_->tracker().Step(*world_); })) {}

// Bodies share in owning the world, so it can outlive this object; its tracker is cleared here and
// not left to the world's own end.
Physics::~Physics() { world_->tracker().Clear(); }

Physics& Device::physics() { return Part<Physics>(); }

void Physics::SetLayersMeet(int layer, int other, bool meet) {
  // The world uses both numbers to index an array and to shift a bit, without a check of its own.
  Layers::RequireIndex(layer);
  Layers::RequireIndex(other);
  world_->SetLayersMeet(layer, other, meet);
}

int Physics::LayersThatMeet(int layer) const {
  Layers::RequireIndex(layer);
  return world_->LayersThatMeet(layer);
}

std::optional<RaycastHit> Physics::Raycast(const types::Ray& ray, float distance, int layers,
                                           Triggers triggers) {
  return ToHit(world_->CastRay({ToBullet(ray.origin), Direction(ray)}, distance, {layers, triggers}));
}

std::optional<RaycastHit> Physics::SphereCast(const types::Ray& ray, float radius, float distance, int layers,
                                              Triggers triggers) {
  return ToHit(world_->CastCapsule(Sphere(ray.origin, radius), Direction(ray), distance,
                                   geometry::AtStart::Strikes, {layers, triggers}));
}

std::optional<RaycastHit> Physics::BoxCast(const types::Ray& ray, const types::Vector3& halfExtents,
                                           const types::Quaternion& rotation, float distance, int layers,
                                           Triggers triggers) {
  const geometry::Box box{btTransform(ToBullet(rotation), ToBullet(ray.origin)), ToBullet(halfExtents)};
  return ToHit(world_->CastBox(box, Direction(ray), distance, {layers, triggers}));
}

int Physics::SphereCastAll(const types::Ray& ray, float radius, std::span<RaycastHit> hits, float distance,
                           int layers, Triggers triggers) {
  // The contacts lie in a list that the world fills anew for its next query of this kind, so they
  // are converted at once. The lambda is needed because the bare name ToHit stands for two
  // functions.
  return Fill(
      hits,
      world_->CastCapsuleThroughAll(Sphere(ray.origin, radius), Direction(ray), distance, {layers, triggers}),
      [](const Contact& contact) { return ToHit(contact); });
}

int Physics::OverlapSphere(const types::Vector3& center, float radius, std::span<Handle<Collider>> colliders,
                           int layers, Triggers triggers) {
  return Fill(colliders, world_->Touching(Sphere(center, radius), {layers, triggers}),
              [](const Contact& contact) { return Handle<Collider>(&contact.body->collider); });
}

}  // namespace engine
