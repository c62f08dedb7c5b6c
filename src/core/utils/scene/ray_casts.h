#pragma once

#include <optional>
#include <span>

#include "core/utils/scene/layers.h"
#include "engine/physics/physics.h"

namespace Game::Utils::Raycast {

// What the player looks at.
struct LookHit {
  types::Vector3 point;
  types::Vector3 normal;
  float distance = 0;
  // The identity of the view that was struck, or -1.
  int objectHash = -1;
};

struct ObjectHit {
  engine::RaycastHit hit;
  int objectHash = -1;
};

// Asks the physics of the scene. Masks have one bit for each layer; see layers.h.
struct IRayCastProvider {
  virtual ~IRayCastProvider() = default;

  // The ground at x and z; at height 0 where there is none.
  virtual types::Vector3 GetMapPositionByRayCast(float x, float z) = 0;
  // The sand at x and z, if that is what lies on top there; otherwise a point at height 0 and false.
  virtual types::Vector3 GetMapPositionByLayerAndTag(float x, float z, bool& isGround) = 0;
  virtual bool IsPlayerStayOnFloorLayer() = 0;
  // Up to 50 metres ahead of the player's camera. Where nothing is struck the point is zero.
  virtual LookHit GetHitPoint(int layerMask) = 0;
  // Along a direction in the space of the player's camera.
  virtual std::optional<ObjectHit> GetHitObject(const types::Vector3& shotDirection, int layerMask,
                                                float distance) = 0;

  // --- as the engine's own queries of these names
  virtual std::optional<engine::RaycastHit> Raycast(const types::Ray& ray, float distance, int layerMask,
                                                    engine::Triggers triggers) = 0;
  virtual std::optional<engine::RaycastHit> SphereCast(const types::Ray& ray, float radius, float distance,
                                                       int layerMask, engine::Triggers triggers) = 0;
  virtual int OverlapSphereNonAlloc(const types::Vector3& center, float radius,
                                    std::span<engine::Handle<engine::Collider>> colliders, int layerMask,
                                    engine::Triggers triggers) = 0;
  virtual int SphereCastNonAlloc(const types::Ray& ray, float radius, std::span<engine::RaycastHit> hits,
                                 float distance, int layerMask, engine::Triggers triggers) = 0;
};

// Whether something is built on that piece of ground or above it, so that nothing else can come there.
inline bool IsBuiltOver(IRayCastProvider& rayCasts, const types::Vector3& ground, float radius) {
  // In metres, for the tallest tree.
  constexpr float Height = 6;
  const types::Ray down{ground + types::Vector3::Up * Height, -types::Vector3::Up};
  return rayCasts.SphereCast(down, radius, Height, ::Utils::LayerMasks::Floor(), engine::Triggers::Ignored)
      .has_value();
}

}  // namespace Game::Utils::Raycast
