/*
 * Answers questions about the scene by casting shapes into its physics. The map queries cast
 * straight down from a fixed height, the look queries cast from the player's camera, and the
 * remaining ones pass the caller's arguments on to the engine. GetHitPoint builds on GetHitObject,
 * which reports a missing camera just like a miss.
 */
#include "presentation/cameras/ray_cast_provider.h"

#include "core/utils/scene/layers.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/position_component.h"
#include "presentation/camera_holders.h"
#include "presentation/object_hash.h"

namespace Game::Utils::Raycast::Impl {
namespace {

using engine::Triggers;
using types::Vector3;

// From height 10 a ray of length 50 reaches down to -40; ground above 10 or below -40 is not
// found.
constexpr float StartRayCastY = 10;
constexpr float RayCastDistance = 50;
constexpr float PlayerUpOffset = 0.5f;
constexpr const char* SAND_TAG = "Sand";

constexpr Vector3 Down{0, -1, 0};

engine::Physics& Scene() { return engine::Device::Current().physics(); }

// An object without an IObjectHash view gives -1, so that value means a hit on something unlinked.
int HashOf(const engine::RaycastHit& hit) {
  const auto* view = hit.object().Get<::Ecs::Views::Linkable::IObjectHash>();
  return view ? view->Hash() : -1;
}

}  // namespace

RayCastProvider::RayCastProvider(GameContext& game, Models::Camera::IPlayerCameraHolder& playerCameraHolder)
    : game_(game), playerCameraHolder_(playerCameraHolder) {}

// A miss yields height 0, which the caller cannot tell from ground that lies at 0.
Vector3 RayCastProvider::GetMapPositionByRayCast(float x, float z) {
  const auto hit = Scene().Raycast({{x, StartRayCastY, z}, Down}, RayCastDistance,
                                   ::Utils::LayerMasks::Ground(), Triggers::Ignored);
  return {x, hit ? hit->point.y : 0, z};
}

Vector3 RayCastProvider::GetMapPositionByLayerAndTag(float x, float z, bool& isGround) {
  const auto hit = Scene().BoxCast({{x, StartRayCastY, z}, Down}, {0.5f, 0.5f, 0.5f}, types::Quaternion{},
                                   RayCastDistance);
  // The cast has no layer mask, so whatever it meets first decides. Tagged ground hit at 2.5 gives
  // true and height 2.5; another object lying above it gives false and height 0.
  isGround =
      hit && hit->object().layer() == ::Utils::Layers::GroundLayer() && hit->object().tag() == SAND_TAG;
  return {x, isGround ? hit->point.y : 0, z};
}

bool RayCastProvider::IsPlayerStayOnFloorLayer() {
  const GameEntity* player = game_.playerEntity();
  if (!player) return false;
  // Raised by 0.5, the sphere of radius 0.4 starts with its lowest point 0.1 above the player's
  // position, clear of a floor at that height. It then looks 20 down, so a player in mid-air over
  // a floor counts as well.
  const Vector3 start = player->position().Value + Vector3{0, PlayerUpOffset, 0};
  return Scene().SphereCast({start, Down}, 0.4f, 20, ::Utils::LayerMasks::Floor()).has_value();
}

LookHit RayCastProvider::GetHitPoint(int layerMask) {
  const auto ahead = GetHitObject({0, 0, 1}, layerMask, RayCastDistance);
  // With nothing ahead the distance is the full range of 50, so callers can use it as a number
  // without testing for a hit.
  if (!ahead) return {{}, {}, RayCastDistance};
  return {ahead->hit.point, ahead->hit.normal, ahead->hit.distance, ahead->objectHash};
}

std::optional<ObjectHit> RayCastProvider::GetHitObject(const Vector3& shotDirection, int layerMask,
                                                       float distance) {
  const engine::Camera* camera = playerCameraHolder_.GetCamera();
  if (!camera) return std::nullopt;
  // The direction is in the camera's own space: {0, 0, 1} is straight ahead wherever the camera
  // points.
  const types::Ray ray{camera->object().position(), camera->object().TransformDirection(shotDirection)};
  const auto hit = Scene().Raycast(ray, distance, layerMask, Triggers::Ignored);
  if (!hit) return std::nullopt;
  return ObjectHit{*hit, HashOf(*hit)};
}

std::optional<engine::RaycastHit> RayCastProvider::Raycast(const types::Ray& ray, float distance,
                                                           int layerMask, Triggers triggers) {
  return Scene().Raycast(ray, distance, layerMask, triggers);
}

std::optional<engine::RaycastHit> RayCastProvider::SphereCast(const types::Ray& ray, float radius,
                                                              float distance, int layerMask,
                                                              Triggers triggers) {
  return Scene().SphereCast(ray, radius, distance, layerMask, triggers);
}

// The hits go into the caller's span, so its size limits how many can be reported.
int RayCastProvider::OverlapSphereNonAlloc(const Vector3& center, float radius,
                                           std::span<engine::Handle<engine::Collider>> colliders,
                                           int layerMask, Triggers triggers) {
  return Scene().OverlapSphere(center, radius, colliders, layerMask, triggers);
}

int RayCastProvider::SphereCastNonAlloc(const types::Ray& ray, float radius,
                                        std::span<engine::RaycastHit> hits, float distance, int layerMask,
                                        Triggers triggers) {
  return Scene().SphereCastAll(ray, radius, hits, distance, layerMask, triggers);
}

}  // namespace Game::Utils::Raycast::Impl
