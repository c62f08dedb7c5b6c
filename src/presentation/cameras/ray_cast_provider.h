/*
 * Declares the provider of ray casts, which combines the engine's physics with the player entity
 * and the player's camera. It stores no results and no camera: the queries that need the player or
 * the camera fetch them anew through the two references, so a change of either is seen at the next
 * call.
 */
#pragma once

#include "core/utils/scene/ray_casts.h"
#include "inject/service.h"

class GameContext;

namespace Game::Models::Camera {
// A forward declaration is enough for a reference member; the source file includes the full type.
struct IPlayerCameraHolder;
}

namespace Game::Utils::Raycast::Impl {

class RayCastProvider final : public Implements<IRayCastProvider> {
 public:
  INJECT(RayCastProvider(GameContext& game, Models::Camera::IPlayerCameraHolder& playerCameraHolder));

  types::Vector3 GetMapPositionByRayCast(float x, float z) override;
  types::Vector3 GetMapPositionByLayerAndTag(float x, float z, bool& isGround) override;
  bool IsPlayerStayOnFloorLayer() override;
  LookHit GetHitPoint(int layerMask) override;
  std::optional<ObjectHit> GetHitObject(const types::Vector3& shotDirection, int layerMask,
                                        float distance) override;
  std::optional<engine::RaycastHit> Raycast(const types::Ray& ray, float distance, int layerMask,
                                            engine::Triggers triggers) override;
  std::optional<engine::RaycastHit> SphereCast(const types::Ray& ray, float radius, float distance,
                                               int layerMask, engine::Triggers triggers) override;
  int OverlapSphereNonAlloc(const types::Vector3& center, float radius,
                            std::span<engine::Handle<engine::Collider>> colliders, int layerMask,
                            engine::Triggers triggers) override;
  int SphereCastNonAlloc(const types::Ray& ray, float radius, std::span<engine::RaycastHit> hits,
                         float distance, int layerMask, engine::Triggers triggers) override;

 private:
  // Neither is owned; both must outlive the provider.
  GameContext& game_;
  Models::Camera::IPlayerCameraHolder& playerCameraHolder_;
};

}  // namespace Game::Utils::Raycast::Impl
